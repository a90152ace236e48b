/*
 * Carries a skill's blow from its trigger to its animation. The plain, crash and fever triggers
 * all go through attack(), which finds the targets and passes on a function that calculates the
 * strength and then adjusts it for the trigger. onExecuteDamageFixed has the damage controller
 * turn this into damage records, and strike enters them against the side opposing the performer
 * and then shows them. The steps are separate methods so that a subclass can replace one and keep
 * the rest. An ability takes another way and gives its performer a status instead.
 */
#include "Classes/Battle/Common/Skill/Attack/AttackSkillBaseNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageCalculator.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Skill/TargetingStrategy.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>

namespace Battle {

// --- How it is set off

void AttackSkillBaseNode::attack(CharacterNode* performer,
                                 const std::function<long long(long long)>& adjust) {
    // Targets are settled before any strength is calculated. The function is run later by the
    // damage code, so it holds its own copy of adjust; within it, calculation always precedes
    // adjustment, which subclasses that keep strengths in members rely on.
    onExecuteDamageFixed(performer, onSearchAttackTarget(performer),
                         [this, adjust](CharacterNode* attacker, CharacterNode*) {
                             return adjust(onCalcSkillAttackValue(attacker));
                         });
}

void AttackSkillBaseNode::invoke(CharacterNode* performer) {
    attack(performer, [](long long value) { return value; });
}

void AttackSkillBaseNode::invokeCrash(CharacterNode* performer, int panels) {
    attack(performer, [=](long long value) { return onCrashAdjustAttackValue(value, panels); });
}

void AttackSkillBaseNode::invokeFever(CharacterNode* performer, int panels, int players, int units) {
    attack(performer,
           [=](long long value) { return onFeverAdjustAttackValue(value, panels, players, units); });
}

void AttackSkillBaseNode::invokeAbility(CharacterNode* performer) {
    // Doesn't strike here: the performer is both giver and receiver of a status whose effect is
    // set to "instant_attack".
    giveStatus(performer, performer, [](Model& status) { status.SetValue("effect", "instant_attack"); });
}

// --- The steps of a blow

AttackSkillBaseNode::Targets AttackSkillBaseNode::onSearchAttackTarget(CharacterNode* performer) {
    // The flag is true for a performer that isn't an enemy, null included.
    return findTargetList(!strikesParty(performer));
}

AttackSkillBaseNode::Targets AttackSkillBaseNode::findCharacters(CharacterNode* performer,
                                                                 bool considerProvocation,
                                                                 bool addDefeatedWhenEmpty) const {
    Targets found;
    for (NodeBase* node : TargetingStrategy::findSkillTargets(performer, text("target"), considerProvocation,
                                                              addDefeatedWhenEmpty, false)) {
        // Nodes that aren't characters are dropped and the order of the others is kept, so the
        // result can be empty even if targets were found.
        if (auto* character = dynamic_cast<CharacterNode*>(node)) found.push_back(character);
    }
    return found;
}

long long AttackSkillBaseNode::onCalcSkillAttackValue(CharacterNode* performer) {
    // Without a performer the attack counts as 0 and the calculation still runs.
    return Arithmetic::skillAttack(performer ? performer->getAttack() : 0, real("val"), getLevelupValue());
}

void AttackSkillBaseNode::onExecuteDamageFixed(CharacterNode* performer, Targets targets,
                                               AttackFunction attack) {
    // Unlike the killer skills' version, this one goes ahead with an empty target list or colour 0
    // and leaves both to the controller.
    strike(performer, damageController().doMinusTargetDefense(performer, std::move(targets),
                                                              std::move(attack), findAttackColor(performer)));
}

// The side is chosen by the performer alone, not by the records, so these must hold targets of
// that side. isPlain switches off several of the controller's options at once.
void AttackSkillBaseNode::strike(CharacterNode* performer, DamageList records, bool isPlain) {
    if (strikesParty(performer)) {
        damageController().AddSkillDamageToParty(records, true, !isPlain, true, "normal", false);
    } else {
        damageController().AddSkillDamageToEnemy(records, true, !isPlain, !isPlain);
    }
    playSkillEffectAnimation(performer, records, text("target"));
}

long long AttackSkillBaseNode::onCrashAdjustAttackValue(long long value, int panels) {
    return DamageCalculator::adjustToCrash(value, panels);
}

long long AttackSkillBaseNode::onFeverAdjustAttackValue(long long value, int panels, int players, int units) {
    // Only the fever bonus depends on the fever state. The panels count either way: outside fever,
    // 100 with 5 panels still becomes 500.
    if (damageController().isFeverState()) value = DamageCalculator::adjustToFever(value, players, units);
    return Arithmetic::multiply(value, panels);
}

DamageController& AttackSkillBaseNode::damageController() {
    // Fetched anew on each call and not kept; it needs a battle manager that has a controller.
    return *BattleManager::getInstance()->getDamageController();
}

int AttackSkillBaseNode::colorOf(const CharacterNode* performer) {
    return performer ? static_cast<int>(performer->getAttribute()) : 0;
}

int AttackSkillBaseNode::findAttackColor(CharacterNode* performer) const {
    const int own = findAttribute();
    // 0 stands for no colour of its own, and the performer's is used then.
    return own != 0 ? own : colorOf(performer);
}

bool AttackSkillBaseNode::strikesParty(CharacterNode* performer) const {
    // A null performer gives false and is thus treated like the party's side.
    return dynamic_cast<EnemyNode*>(performer);
}

// --- How it is shown

int AttackSkillBaseNode::getSkillColor(const std::string& word) {
    // The position is the colour number, "red" being 1 and "pink" 5, so the order has to agree
    // with the attribute numbers from colorOf, which getAnimationId uses in their place. Unknown
    // words give 0, like "none".
    static constexpr const char* kColors[] = {"none", "red", "green", "blue", "yellow", "pink"};
    const auto* found = std::find(std::begin(kColors), std::end(kColors), word);
    return found == std::end(kColors) ? 0 : static_cast<int>(found - kColors);
}

std::string AttackSkillBaseNode::getAnimationId(std::string usual) {
    const std::string own = SkillFactorNode::getAnimationId("");
    // The skill's own animation comes first. Without one, a performer that isn't a unit gets the
    // usual id, and a unit gets one chosen by colour and rarity.
    if (!own.empty()) return own;
    const auto* unit = dynamic_cast<UnitNode*>(findPerformer());
    if (!unit) return usual;
    const int color = getSkillColor(text("color"));
    return EffectResourceManager::getInstance()->getSingleAttackSkillAnimationId(
        color != 0 ? color : colorOf(unit), unit->getRarity());
}

void AttackSkillBaseNode::playSkillEffectAnimation(CharacterNode* performer, DamageList& records,
                                                   std::string target) {
    const bool hasExtra = std::any_of(records.begin(), records.end(),
                                      [](const DamageInfo& record) { return record.hasExtraDamage; });
    const bool isAbility = getSkillKindType() == StatusNodeBase::Ability;
    // Being an ability outweighs extra damage: an ability with extra damage waits 0.2, not 0.3.
    // Without either there is no delay.
    playSkillEffectAnimation(performer, records, std::move(target), isAbility ? 0.2f : hasExtra ? 0.3f : 0);
}

void AttackSkillBaseNode::playSkillEffectAnimation(CharacterNode* performer, DamageList& records,
                                                   std::string target, float delay) {
    const std::string id = getAnimationId("");
    // Written into the caller's records, and before the branch, because both ways below pass the
    // records on. For an enemy without an animation of its own the id is empty.
    for (DamageInfo& record : records) record.animationId = id;
    if (dynamic_cast<EnemyNode*>(performer)) {
        // Only this message is heard while enemies use their skills.
        return damageController().entrySimpleEnemyAttackEffect(records, std::move(target));
    }
    auto* message = new Message(MessageType::SkillEffectAnimation);
    message->SetValue(MessageParameter::DamageInfos, records);
    if (delay > 0) {
        publishMessage(message, delay);
    } else {
        publishMessage(message);
    }
}

}  // namespace Battle
