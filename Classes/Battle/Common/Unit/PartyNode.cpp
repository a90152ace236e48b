#include "Classes/Battle/Common/Unit/PartyNode.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

namespace Battle {

PartyNode* PartyNode::ofBattle() {
    BattleNode* battle = BattleNode::getInstance();
    return battle ? battle->getPartyNode() : nullptr;
}

UnitNode* PartyNode::currentUnit() {
    PartyNode* party = ofBattle();
    return party ? party->getCurrent() : nullptr;
}

long long PartyNode::getCurrentHp() const {
    return GetModel()->GetValue<long long>("hp");
}

UnitNode* PartyNode::getCurrent() const {
    return GetModel() ? getUnitAtIndex(GetModel()->GetValue<int>("current")) : nullptr;
}

std::vector<UnitNode*> PartyNode::getUnitList() const {
    return GetChildren<UnitNode>();
}

std::vector<UnitNode*> PartyNode::getMineUnitList() const {
    return getUnitList();
}

UnitNode* PartyNode::getUnitAtIndex(int index) const {
    for (NodeBase* child : children()) {
        auto* unit = dynamic_cast<UnitNode*>(child);
        if (unit && unit->getIndex() == index) return unit;
    }
    return nullptr;
}

int PartyNode::getUnitIndexByViewIndex(int viewIndex) const {
    for (UnitNode* unit : getUnitList()) {
        if (unit->viewIndex == viewIndex) return unit->getIndex();
    }
    return 0;
}

int PartyNode::getActiveBaseUnitId() const {
    UnitNode* unit = getCurrent();
    return unit ? unit->getBaseUnitId() : 0;
}

}  // namespace Battle
