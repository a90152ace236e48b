#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "platform/engine/Names.h"

#include <string>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}

namespace Battle {

class CharacterNode;
class StatusNodeBase;

struct StatusRowInfo {
    std::string iconName, description;
    int turn = 0;        // left; below 0: without end
    int statusType = 0;  // 0: helps, 1: harms
};

// The statuses that a pop-up lists, two beside each other. Those that look the same are one, the longest.
class StatusGrid {
public:
    enum Invoker { Party = 1, Enemies = 2 };

    static StatusGrid ofFighter(const CharacterNode& fighter, bool withBoard);
    static StatusGrid ofField(CharacterNode& fighter, Invoker invoker,
                              bool withBoard);  // those that reach it

    const std::vector<StatusRowInfo>& getRows() const { return rows; }
    const std::string& getFieldName() const { return fieldName; }  // the last one's
    std::string getFieldTitle() const;                             // a key of "BattleScene"

    // `side`: whose parts of the shared layouts are shown, "Player" or "Enemy".
    Node* create(float width, float leastHeight, const std::string& side) const;

private:
    bool add(StatusNodeBase& status);  // false: it isn't listed

    std::vector<StatusRowInfo> rows;
    std::string fieldName;
};

}  // namespace Battle
