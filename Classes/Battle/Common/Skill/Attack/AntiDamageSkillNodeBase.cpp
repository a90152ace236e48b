/*
 * Deals a blow of two strengths, one for killer targets and one for the rest. The inherited
 * attack() first gets the targets from onSearchAttackTarget, then gives onExecuteDamageFixed a
 * function that calculates and adjusts the strengths. That function leaves its results in
 * effectiveDamage and normalDamage, not in its return value; a judge copies them out and asks the
 * leaf's isKillerTarget which kind the target is. The calculation has to come before the crash or
 * fever adjustment, since that changes both members in place. The remaining methods build the
 * schema and phrase that several leaves share.
 */
#include "Classes/Battle/Common/Skill/Attack/AntiDamageSkillNodeBase.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Status/Hindrance/ProvocationStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/models/Battle/RandomGenerator.h"

#include <algorithm>
#include <iterator>

namespace Battle {
namespace {

using Targets = AttackSkillBaseNode::Targets;

int draw(RandomKey stream, int count) {
    return RandomGenerator::getInstance(stream)->getRandomInt(count);
}

// Null for an empty list, so no number is drawn for it. The drawn number is used directly as an
// index and has to lie between 0 and size - 1.
CharacterNode* drawOne(const Targets& candidates) {
    if (candidates.empty()) return nullptr;
    return candidates[static_cast<std::size_t>(draw(RandomKey::Battle, static_cast<int>(candidates.size())))];
}

// The first one whose provocation succeeds
CharacterNode* findProvoker(const Targets& candidates) {
    // Candidates are tried in list order, and only those with an active provocation use up a
    // random number. These draws come from the Board stream, while drawOne uses the Battle stream.
    for (CharacterNode* candidate : candidates) {
        const auto provocations = activeStatuses<ProvocationStatusNode>(candidate);
        if (provocations.empty()) continue;
        // Only the candidate's first active provocation counts. With a rate of 30, a draw of 29
        // succeeds and a draw of 30 fails.
        if (static_cast<int>(provocations.front()->getRate()) > draw(RandomKey::Board, 100)) return candidate;
    }
    return nullptr;
}

}  // namespace

// --- Whom it strikes

Targets AntiDamageSkillNodeBase::onSearchAttackTarget(CharacterNode* performer) {
    const std::string target = text("target");
    if (target == "unit_one" || target == "enemy_one") {
        // A null answer isn't the end: the search goes on below with the general targeting, for
        // example when an enemy's skill says "enemy_one".
        if (CharacterNode* one = getOneTarget(performer, target)) return {one};
    }
    return findCharacters(performer, true, true);
}

CharacterNode* AntiDamageSkillNodeBase::getOneTarget(CharacterNode* performer, std::string target) {
    Targets candidates;
    // Decides which side the candidates come from. A null performer counts as not being an enemy
    // and so looks among the enemies.
    if (strikesParty(performer)) {
        const PartyNode* party = PartyNode::ofBattle();
        if (target != "unit_one" || !party) return nullptr;
        const auto units = party->getUnitList();
        candidates.assign(units.begin(), units.end());
    } else {
        if (target != "enemy_one") return nullptr;
        // A chosen enemy comes before everything else: neither provocation nor the killer
        // preference is looked at.
        if (EnemyNode* chosen = chosenEnemy()) return chosen;
        const auto enemies = currentEnemies();
        std::copy_if(enemies.begin(), enemies.end(), std::back_inserter(candidates),
                     [](CharacterNode* enemy) { return static_cast<EnemyNode*>(enemy)->isAlive(); });
        if (candidates.empty()) {  // one that still lies there
            auto found = std::find_if(enemies.begin(), enemies.end(),
                                      [](const EnemyNode* enemy) { return !enemy->isSoulEnemyLayer(); });
            return found == enemies.end() ? nullptr : *found;
        }
    }
    // Provocation outranks the killer preference, so a provoker is struck even if it is no killer
    // target.
    if (CharacterNode* provoker = findProvoker(candidates)) return provoker;
    Targets killerTargets;
    std::copy_if(candidates.begin(), candidates.end(), std::back_inserter(killerTargets),
                 [this](CharacterNode* candidate) { return isKillerTarget(candidate); });
    // With 5 candidates of whom 2 are killer targets, the draw is between those 2. With none, it
    // is between all 5.
    return drawOne(killerTargets.empty() ? candidates : killerTargets);
}

// --- How hard

long long AntiDamageSkillNodeBase::findDamage(std::string key, CharacterNode* performer) {
    // A missing performer or a key that isn't given counts as strength 0.
    if (!performer || !has(key.c_str())) return 0;
    return Arithmetic::skillAttack(performer->getAttack(), real(key.c_str()), getLevelupValue());
}

long long AntiDamageSkillNodeBase::onCalcSkillAttackValue(CharacterNode* performer) {
    // Starts both strengths afresh on each call, which drops what an earlier crash or fever
    // adjustment left in them.
    effectiveDamage = findEffectiveDamage(performer);
    normalDamage = findNormalDamage(performer);
    return 0;
}

long long AntiDamageSkillNodeBase::onCrashAdjustAttackValue(long long value, int panels) {
    // The qualified call runs the base's formula on each strength in turn; an unqualified one
    // would come back to this override without end.
    for (long long* damage : {&effectiveDamage, &normalDamage}) {
        *damage = AttackSkillBaseNode::onCrashAdjustAttackValue(*damage, panels);
    }
    return value;
}

long long AntiDamageSkillNodeBase::onFeverAdjustAttackValue(long long value, int panels, int players,
                                                            int units) {
    // Outside fever both strengths stay as calculated, and the number of panels plays no part.
    if (!damageController().isFeverState()) return value;
    for (long long* damage : {&effectiveDamage, &normalDamage}) {
        *damage = AttackSkillBaseNode::onFeverAdjustAttackValue(*damage, panels, players, units);
    }
    return value;
}

// --- The blow

int AntiDamageSkillNodeBase::findAttackColor(CharacterNode* performer) const {
    // A given colour wins even if it comes out as 0, and onExecuteDamageFixed then does nothing.
    // The base would fall back to the performer's colour instead.
    return has("color") ? findAttribute() : colorOf(performer);
}

void AntiDamageSkillNodeBase::onExecuteDamageFixed(CharacterNode* performer, Targets targets,
                                                   AttackFunction attack) {
    const int color = findAttackColor(performer);
    if (targets.empty() || color == 0) return;
    auto judge = [this, attack = std::move(attack)](CharacterNode* attacker, CharacterNode* target,
                                                    long long& effective, long long& normal) {
        // Has to run before the two copies, because it is what brings the members up to date. Its
        // return value is dropped.
        attack(attacker, target);
        effective = effectiveDamage;
        normal = normalDamage;
        return isKillerTarget(target);
    };
    DamageList records = damageController().doAntiTarget(performer, std::move(targets), judge, color);
    // The hook sees the finished records before they are dealt, as strike takes them over right
    // after.
    beforeBlow(records);
    strike(performer, std::move(records));
}

// --- For the check of skill texts

AntiDamageSkillNodeBase::Parameters AntiDamageSkillNodeBase::killerParameters(
    const char* key, std::vector<std::string> words) {
    using namespace SkillDescription;
    // All four target words are listed although not each category may use them: describeKiller
    // turns the enemy words away in skills that are neither unit nor crash skills.
    return parameters(SelectableParameter("target", true, {"unit_one", "unit_all", "enemy_one", "enemy_all"}),
                      SelectableParameter(key, true, std::move(words)), FloatParameter("val1", true, 0),
                      FloatParameter("val2", true, 0),
                      SelectableParameter("animation", false, SkillParameterDefine::getDamageSkillEffect()));
}

std::string AntiDamageSkillNodeBase::describeKiller(
    SkillCategory category, const char* key, std::string (*name)(const std::string&),
    std::pair<std::string, std::string> (*grades)(float, float)) const {
    using Encode = SkillDescriptionEncode;
    const std::string target = text("target");
    const float killer = real("val1"), usual = real("val2");
    if (category == SkillCategory::Unit) throw Encode::unsupportedUnitSkill;
    // Crash skills return here, so the checks of strengths and target below don't apply to them.
    if (category == SkillCategory::Crash) {
        const auto [strong, weak] = grades(killer, usual);
        return Encode::encodeEnemyTarget(target) + "に" + weak + "ダメージ " + name(text(key)) + "に効果" +
               strong;
    }
    // Equal strengths pass; 1.5 for killer targets against 2.0 for others is an error. Errors are
    // thrown as std::string, so a handler for std::exception wouldn't catch them.
    if (killer < usual) {
        throw std::string(
            "エラー: Killer対象ユニットへのダメージ係数が、対象外ユニットへのダメージ係数より小さい");
    }
    if (target != "unit_one" && target != "unit_all") {
        throw std::string("エラー: エネミースキルでは、targetにエネミーは設定不可");
    }
    return name(text(key)) + "のユニットにキラー" + (target == "unit_all" ? "全体攻撃" : "攻撃");
}

}  // namespace Battle
