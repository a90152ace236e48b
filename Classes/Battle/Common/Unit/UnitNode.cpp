#include "Classes/Battle/Common/Unit/UnitNode.h"

#include "Classes/Battle/Common/Skill/BombSkillNodeBase.h"
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/Battle/Common/Status/ExtraTapStatusNode.h"
#include "Classes/Battle/Common/Status/TapTimeLimitStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"

namespace Battle {

long long UnitNode::getHeal() {
    long long value = getEnhancedVal(getHealBase() + getHealPlus() + getHealBuffByPotential(), "heal");
    int limit = getHealPointLimitValue();
    return limit > 0 ? std::min<long long>(value, limit) : value;
}

bool UnitNode::isAttackerUnit() const {
    return PartyNode::currentUnit() == this;
}

int UnitNode::getMaxTapCount() const {
    int count = number("max_tap_count");
    for (auto* extra : activeStatuses<ExtraTapStatusNode>(this)) count += extra->getAdditionalTapCount();
    return std::clamp(count, 1, 5);
}

void UnitNode::setTapCount(int count) {
    GetModel()->SetValue("current_tap_count", std::min(count, 5));
}

int UnitNode::getTimeLimitCount() const {
    auto limits = GetChildren<TapTimeLimitStatusNode>();
    return limits.empty() ? -1 : limits.front()->getTimeLimit();
}

void UnitNode::setSkillPoint(int value, bool floorAtZero) {
    int point = std::min(std::max(value, floorAtZero ? 0 : -999), number("max_skill_point"));
    GetModel()->SetValue("skill_point", point);
}

void UnitNode::addSkillPoint(int amount, bool floorAtZero) {
    setSkillPoint(number("skill_point") + amount, floorAtZero);
}

void UnitNode::resetSkillPoint() {
    setSkillPoint(0, false);
}

bool UnitNode::isSkillTurnDelay() {
    return true;
}

void UnitNode::invokeSkill() {
    auto skills = GetChildren<UnitSkillNodeBase>();
    if (!skills.empty()) skills.back()->invoke(this);
}

void UnitNode::invokeCrashSkill(int count) {
    auto skills = GetChildren<BombSkillNodeBase>();
    if (!skills.empty()) skills.back()->invokeCrash(this, count);
}

void UnitNode::invokeFeverSkill(int panels, int players, int units) {
    auto skills = GetChildren<BombSkillNodeBase>();
    if (!skills.empty()) skills.back()->invokeFever(this, panels, players, units);
}

}  // namespace Battle
