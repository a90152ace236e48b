#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

#include <vector>

namespace Battle {

class UnitNode;

// The party: its children are the units and what acts on all of them.
class PartyNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "PartyNode";
    PartyNode() : NodeBase(kTypeName) {}

    // The party of the battle that goes on, and its unit in front; null without one.
    static PartyNode* ofBattle();
    static UnitNode* currentUnit();

    long long getCurrentHp() const;
    bool isAlive() const { return getCurrentHp() > 0; }
    UnitNode* getCurrent() const;  // whose turn it is
    std::vector<UnitNode*> getUnitList() const;
    std::vector<UnitNode*> getMineUnitList() const;  // this player's
    UnitNode* getUnitAtIndex(int index) const;       // from 1; null without one
    int getUnitIndexByViewIndex(int viewIndex) const;
    int getActiveBaseUnitId() const;

    void prepareFever() {}                  // statuses may change whose fever it is
    int getFeverType() const { return 0; }  // 1: the collaboration's
    UnitNode* getFeverOwner() const { return nullptr; }
};

}  // namespace Battle
