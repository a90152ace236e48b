#include "Classes/Battle/Common/Unit/PartyNode.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

#include <algorithm>
#include <cmath>

namespace Battle {

PartyNode* PartyNode::ofBattle() {
    BattleNode* battle = BattleNode::getInstance();
    return battle ? battle->getPartyNode() : nullptr;
}

UnitNode* PartyNode::currentUnit() {
    PartyNode* party = ofBattle();
    return party ? party->getCurrent() : nullptr;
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

long long PartyNode::getRootHp() const {
    long long sum = 0;
    for (UnitNode* unit : getUnitList()) sum += unit->getRootHp();
    return sum;
}

long long PartyNode::getMaxHp() const {
    long long sum = 0;
    for (UnitNode* unit : getUnitList()) sum += unit->getMaxHp();
    return sum;
}

void PartyNode::setCurrentHp(long long points) {
    GetModel()->SetValue("hp", std::min(points, getMaxHp()));
}

void PartyNode::setHealHp(long long points) {
    setCurrentHp(getCurrentHp() + points);
}

void PartyNode::setOverHealed(long long points) {
    GetModel()->SetValue("hp", std::min(getCurrentHp() + points, getOverHealMaxHp()));
}

void PartyNode::damaged(long long points) {
    setCurrentHp(std::max(0LL, getCurrentHp() - points));
}

void PartyNode::rateDamaged(float rate) {
    damaged(static_cast<long long>(std::ceil(static_cast<float>(getMaxHp()) * rate)));
}

int PartyNode::getActiveBaseUnitId() const {
    UnitNode* unit = getCurrent();
    return unit ? unit->getBaseUnitId() : 0;
}

}  // namespace Battle
