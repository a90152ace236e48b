/*
 * Runs every heal along one path: a leaf calculates the points, a crash or a fever may adjust
 * them, and the leaf hands them out. Abilities leave this path, as they only give the performer a
 * status that heals later.
 */
#include "Classes/Battle/Common/Skill/Heal/HealSkillBaseNode.h"

#include "Classes/Battle/Common/Damage/DamageCalculator.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void HealSkillBaseNode::invoke(CharacterNode* performer) {
    onExecuteCureFixed(performer, onCalcSkillHealValue(performer));
}

void HealSkillBaseNode::invokeCrash(CharacterNode* performer, int panels) {
    onExecuteCureFixed(performer, onCrashAdjustHealValue(onCalcSkillHealValue(performer), panels));
}

// The number of panels isn't used: a fever counts players and units.
void HealSkillBaseNode::invokeFever(CharacterNode* performer, int, int players, int units) {
    onExecuteCureFixed(performer, onFeverAdjustHealValue(onCalcSkillHealValue(performer), players, units));
}

void HealSkillBaseNode::invokeAbility(CharacterNode* performer) {
    // The points are worked out now and stored in the status, hence "fix". A leaf that wants
    // another option overrides this.
    giveInstantHeal(performer, static_cast<float>(onCalcSkillHealValue(performer)), "fix");
}

void HealSkillBaseNode::giveInstantHeal(CharacterNode* performer, float val, const char* option) {
    giveStatus(performer, performer, [&](Model& status) {
        status.SetValue("effect", "instant_heal");
        status.SetValue("val", val);
        status.SetValue("option", option);
    });
}

long long HealSkillBaseNode::onCrashAdjustHealValue(long long points, int panels) {
    return DamageCalculator::adjustToCrash(points, panels);
}

long long HealSkillBaseNode::onFeverAdjustHealValue(long long points, int players, int units) {
    // Outside the fever state the points stay as they are, even when the call came through
    // invokeFever.
    const bool isFever = BattleManager::getInstance()->getDamageController()->isFeverState();
    return isFever ? DamageCalculator::adjustToFever(points, players, units) : points;
}

DamageInfo HealSkillBaseNode::recordOf(CharacterNode* performer, CharacterNode* target, long long points) {
    DamageInfo record;
    record.invoker = performer;
    record.target = target;
    // These are the points offered; what an enemy really regained is summed up by the callers.
    record.value = points;
    record.animationId = getAnimationId("");
    return record;
}

}  // namespace Battle
