/*
 * Heals by a ratio, by a fixed amount or beyond the maximum, as the method given at construction
 * says. onCalcSkillHealValue turns "val" into points, and onExecuteCureFixed chooses who gets
 * them: the named targets first, else the enemy that performs, else the party. Party heals are
 * handed to the DamageController, whereas enemies are healed directly. In each case a Heal message
 * from healMessage tells the display.
 */
#include "Classes/Battle/Common/Skill/Heal/HealSkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/TargetingStrategy.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

// Fixed and over heals take "val" as whole points. A ratio multiplies the maximum hit points of an
// enemy or the heal figure of a unit: 500 with a val of 1.5 gives 750, before the level-up. A
// performer that is neither, or null, leaves the figure at 0.
long long HealSkillNode::onCalcSkillHealValue(CharacterNode* performer) {
    double points = whole("val");
    if (method == Ratio) {
        long long figure = 0;
        if (auto* enemy = dynamic_cast<EnemyNode*>(performer)) figure = enemy->getMaxHp();
        if (auto* unit = dynamic_cast<UnitNode*>(performer)) figure = unit->getHeal();
        points = real("val") * static_cast<float>(figure);
    }
    // Nothing below 0 gets out, so a heal can't turn into damage.
    return std::max(0LL, Arithmetic::levelUp(points, getLevelupValue()));
}

void HealSkillNode::onExecuteCureFixed(CharacterNode* performer, long long points) {
    // A target takes precedence over the method: this path doesn't look at Over.
    if (has("target")) return healTargets(performer, points);
    if (auto* enemy = dynamic_cast<EnemyNode*>(performer)) {
        const long long actual = enemy->heal(points);
        Message* message = healMessage("heal_enemy", points);
        message->SetValue(MessageParameter::DamageInfos,
                          std::vector<DamageInfo>{recordOf(performer, enemy, points)});
        // The message carries both numbers: Heal is what was offered, this is what heal returned.
        message->SetValue(MessageParameter::EnemyHealActual, actual);
        message->SetValue("index", getIndex(enemy));
        return publishMessage(message);
    }
    DamageController& damage = *BattleManager::getInstance()->getDamageController();
    // The two calls must stay apart, since only Over may go beyond the maximum.
    if (method == Over) {
        damage.AddOverHealToParty(points);
    } else {
        damage.AddStaticHealToParty(points);
    }
    Message* message = healMessage(method == Over ? "overheal_party" : "heal_party", points);
    // The cast gives null for a performer that isn't a unit, and the parameter is then set to
    // null.
    message->SetValue(MessageParameter::Invoker, dynamic_cast<UnitNode*>(performer));
    publishMessage(message);
}

void HealSkillNode::healTargets(CharacterNode* performer, long long points) {
    std::vector<DamageInfo> records;
    long long actual = 0;
    for (NodeBase* target :
         TargetingStrategy::findSkillTargets(performer, text("target"), false, false, false)) {
        // Enemies are gathered for one message after the loop. With 500 points, two enemies that
        // regain 500 and 200 get records of 500 each and a sum of 700.
        if (auto* enemy = dynamic_cast<EnemyNode*>(target)) {
            actual = Arithmetic::add(actual, enemy->heal(points));
            records.push_back(recordOf(performer, enemy, points));
            continue;
        }
        // Any target that isn't an enemy stands for the whole party, as hit points are restored to
        // the party and not to a unit. Each such target adds the points again and sends its own
        // message.
        BattleManager::getInstance()->getDamageController()->AddStaticHealToParty(points);
        Message* message = healMessage("heal_party", points);
        if (auto* unit = dynamic_cast<UnitNode*>(performer))
            message->SetValue(MessageParameter::Invoker, unit);
        publishMessage(message);
    }
    // When only the party was healed, its messages are already out and no enemy message follows.
    if (records.empty()) return;
    Message* message = healMessage("heal_enemy", points);
    message->SetValue(MessageParameter::DamageInfos, std::move(records));
    message->SetValue(MessageParameter::EnemyHealActual, actual);
    publishMessage(message);
}

// The caller adds what is special to its case and then has to publish the message.
Message* HealSkillNode::healMessage(const char* type, long long points) {
    auto* message = new Message(MessageType::Heal);
    message->SetValue(MessageParameter::Heal, points);
    message->SetValue(MessageParameter::Animation, getAnimationId(""));
    message->SetValue(MessageParameter::Type, type);
    return message;
}

void HealSkillNode::invokeAbility(CharacterNode* performer) {
    // Unlike the base class, this passes the raw "val" with the name of its method, so a ratio
    // stays a ratio in the status. No level-up is applied here.
    giveInstantHeal(performer, real("val"), method == Ratio ? "ratio" : method == Over ? "over" : "fix");
}

int HealSkillNode::getIndex(EnemyNode* enemy) {
    const auto enemies = currentEnemies();
    const auto found = std::find(enemies.begin(), enemies.end(), enemy);
    return found == enemies.end() ? -1 : static_cast<int>(found - enemies.begin());
}

HealSkillNode::Parameters HealSkillNode::getParameters() const {
    using namespace SkillDescription;
    const std::vector<std::string> kAnimations = {
        "heal01",        "heal02",        "heal03",        "heal04",        "heal01_unit01",
        "heal02_unit01", "heal03_unit01", "heal04_unit01", "over_heal_noa", "over_heal"};
    Parameters list =
        parameters(FloatParameter("val", true, 0), SelectableParameter("animation", true, kAnimations));
    // Only the fixed heal declares a target, so the other methods normally take the paths for the
    // performer and the party.
    if (method == Fix)
        list.push_back(std::make_unique<SelectableParameter>(
            "target", false, std::vector<std::string>{"unit_one", "enemy_one", "enemy_all"}));
    return list;
}

std::string HealSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    const float val = real("val");
    // Enemy skills are refused before any text is made, whatever the method.
    if (category == SkillCategory::Enemy) throw Encode::unsupportedEnemySkill;
    if (method == Ratio) {
        const bool isCrash = category == SkillCategory::Crash;
        return "HP" + (isCrash ? Encode::encodeCrashHealRatioVal(val) : Encode::encodeUnitHealRatioVal(val)) +
               "回復";
    }
    const std::string points = Quorvane::Number::toString(val, "%g");
    if (method == Fix) return "HP" + points + "回復";
    // An over heal can be described only as a unit's skill.
    Encode::allowOnly(SkillCategory::Unit, category);
    return "オーバーヒール(" + points + "回復)";
}

}  // namespace Battle
