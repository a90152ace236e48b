#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockAttribute.h"
#include "platform/engine/Names.h"

namespace Drelm::Framework::UI {
class UILayer;
}

namespace Battle {

// On the board: a fixed panel that each tap through it charges. When it is full it fires a skill of its own.
class ChargePanelStatusNode : public StatusNodeBase {
public:
    static constexpr const char* kTypeName = "ChargePanelStatusNode";
    ChargePanelStatusNode() : StatusNodeBase(kTypeName) {}

    void addChainCount(int count);  // and the board hears of it
    float getChargedRate() const;   // 1 and more: full
    void discharge();               // its skill begins, and it charges anew
    BlockAttribute getAttribute() const;
    bool isEnemyPanel() const { return number("invoker_type") == 2; }
    int getGenerateNumber() const { return generateNumber; }  // which panel is whose

    // The panel's looks, with the pictures of its colour and side; sets the size.
    Drelm::Framework::UI::UILayer* getPanelNode();
    Size getPanelSize() const { return panelSize; }
    Vec2 getRequestedPosition() const { return {real("x"), real("y")}; }
    Vec2 getPanelPosition() const { return panelPosition; }
    void setPanelPosition(Vec2 position) { panelPosition = position; }
    void checkOverrideStatus(NodeBase* target, bool override) override;  // there is one at each place
    std::string getIconName() const override { return ""; }

private:
    NodeBase* makeSkillUser();  // null without such a skill

    static inline int generateCounter = 0;
    int generateNumber = generateCounter++;
    Size panelSize;
    Vec2 panelPosition;
};

}  // namespace Battle
