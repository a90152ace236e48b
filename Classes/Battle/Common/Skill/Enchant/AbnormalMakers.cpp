/*
 * Carries out the skills that hinder others: sleep, hacking, skill bind, fever lock, poison and
 * viruses. The usual path is to roll the chance, aim, drop the targets that were missed, give the
 * status and send a message for the display. Who performs the skill decides the targets, the
 * message and what a miss does: a unit's miss often still sends a dummy effect to the enemy, an
 * enemy's miss can end in silence. Poison and the fever lock don't roll at all.
 */
#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/Enchant/EnchantSkillNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Hindrance/HackingStatusNode.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

// "rate" decides, in whole percents: once for the skill, or with "calc_type" "target_one" for each target.
class EnchantSkillNode::Chance {
public:
    // A "rate" of 0.25 becomes 25 percent, and a roll below 25 hits.
    explicit Chance(const EnchantSkillNode& skill)
        : isForEach(skill.text("calc_type") == "target_one"),
          percent(Arithmetic::truncate<int>(skill.preciseReal("rate") * 100)) {}

    // Draws a random number only when one roll counts for the whole skill, and draws anew on each
    // call, so ask once per use. With "target_one" it returns false and leaves the decision to
    // sieve; a maker that supports both modes needs both calls.
    bool fails() const { return !isForEach && !hits(); }
    void sieve(Nodes& targets) const {
        if (!isForEach) return;
        targets.erase(std::remove_if(targets.begin(), targets.end(), [this](NodeBase*) { return !hits(); }),
                      targets.end());
    }

private:
    bool hits() const { return RandomGenerator::getInstance(RandomKey::Battle)->getRandomInt(100) < percent; }

    bool isForEach;
    int percent;
};

namespace {

void keep(Model&) {}

}  // namespace

// Takes its own copy of the targets, because sieve shortens it. The roll for the whole skill is
// the caller's task, as this method only sieves.
void EnchantSkillNode::giveByChance(Nodes targets, int messageTypeForUnits, bool isByUnit) {
    if (targets.empty()) {
        if (isByUnit) sendDummyEffectToEnemy();
        return;
    }
    // The kind is read from the first target before the sieve, which may leave none. The list is
    // taken to be of one kind; if it starts with neither a unit nor an enemy, nothing happens.
    const bool isOnUnits = dynamic_cast<UnitNode*>(targets.front());
    if (!isOnUnits && !dynamic_cast<EnemyNode*>(targets.front())) return;
    Chance(*this).sieve(targets);
    give(targets, keep);
    if (isOnUnits) {
        sendEffectMessage(messageTypeForUnits, targets);
    } else if (targets.empty()) {
        sendDummyEffectToEnemy();
    } else {
        sendEffectMessage(MessageType::DummyEnchantEffect, targets);
    }
}

void EnchantSkillNode::makeSleep() {
    CharacterNode* performer = findPerformer();
    // Without a performer the cast gives null and the enemy's version runs.
    dynamic_cast<UnitNode*>(performer) ? makePartySleep(performer) : makeEnemySleep(performer);
}

void EnchantSkillNode::makeHacking() {
    CharacterNode* performer = findPerformer();
    dynamic_cast<UnitNode*>(performer) ? makePartyHacking(performer) : makeEnemyHacking(performer);
}

void EnchantSkillNode::makePartySleep(CharacterNode*) {
    if (Chance(*this).fails()) return sendDummyEffectToEnemy();
    giveByChance(aim(text("target")), MessageType::SkillPointCharge, true);
}

void EnchantSkillNode::makeEnemySleep(CharacterNode*) {
    const Chance chance(*this);
    if (chance.fails()) return;
    Nodes targets = aim(text("target", "unit_all"));
    chance.sieve(targets);
    give(targets, keep);
    sendEffectMessage(MessageType::EnemyToUnitEnhance, targets);
}

void EnchantSkillNode::makeEnemyHacking(CharacterNode* performer) {
    const Chance chance(*this);
    if (chance.fails()) return;
    // The "target" text isn't read here: the choice is made from the whole party.
    Nodes targets =
        getSelectableTargets<UnitNode, HackingStatusNode>(PartyNode::ofBattle()->getUnitList(), performer);
    chance.sieve(targets);
    give(targets, keep);
    sendEffectMessage(MessageType::EnemyHacking, targets);
}

void EnchantSkillNode::makeHungup() {
    const bool isByUnit = dynamic_cast<UnitNode*>(findPerformer());
    if (!Chance(*this).fails()) {
        giveByChance(aim(text("target")), MessageType::EnemyToUnitEnhance, isByUnit);
    } else if (isByUnit) {
        sendDummyEffectToEnemy();
    }
}

void EnchantSkillNode::makeHungupFever() {
    // The party node itself is the one target, not its units.
    give({PartyNode::ofBattle()}, keep);
    auto* message = new Message(MessageType::HungUpFever);
    message->SetValue(MessageParameter::Invoker, findPerformer());
    message->SetValue(MessageParameter::Animation, getAnimationId(""));
    publishMessage(message);
}

// --- Viruses and poison

void EnchantSkillNode::makePoison() {
    // Only the first node found gets the poison. "rate" is a value of the status here and not a
    // chance.
    Nodes targets = aim("unit_viewindex_1");
    if (!targets.empty()) {
        give({targets.front()}, [&](Model& model) {
            model.SetValue("turn", -1);
            model.SetValue("val", real("val"));
            model.SetValue("rate", real("rate"));
        });
    }
    sendEffectMessage(MessageType::EnemyToUnitEnhance, targets);
}

void EnchantSkillNode::makeVirus() {
    CharacterNode* performer = findPerformer();
    const bool isByUnit = dynamic_cast<UnitNode*>(performer), isOnField = getEffectName() == "field_virus";
    const Chance chance(*this);
    if (chance.fails()) {
        if (isByUnit) sendDummyEffectToEnemy();
        return;
    }
    Nodes targets = aim(isOnField ? "field" : isByUnit ? text("target") : text("target", "unit_all"));
    if (targets.empty() && isByUnit && !isOnField) return sendDummyEffectToEnemy();

    // A fixed virus stores "val" with rate 1; otherwise the base is stored and "val" becomes its
    // rate. For an enemy's virus on units the base is an average share of the party's health:
    // 10000 with 4 units gives 2500. For units and for the field it is the performer's attack, or
    // 0 without a performer.
    const bool isFix = text("damage_type") == "fix";
    float base = 0;  // of which the text names a share
    if (isByUnit || isOnField) {
        if (performer && !isFix) base = static_cast<float>(performer->getAttack());
    } else {
        const PartyNode* party = PartyNode::ofBattle();
        base = static_cast<float>(party->getMaxHp()) / static_cast<float>(party->getUnitList().size());
    }
    // The field is no target to be missed, so with "target_one" a field virus is given without a
    // roll.
    if (!isOnField) chance.sieve(targets);
    give(targets, [&](Model& model) {
        model.SetValue("val", isFix ? real("val") : base);
        model.SetValue("rate", isFix ? 1 : real("val"));
        if (!isOnField) return;
        model.SetValue("target", text("target"));
        model.SetValue("name", text("name"));
    });
    int message = isByUnit ? MessageType::DummyEnchantEffect : MessageType::EnemyToUnitEnhance;
    if (isOnField) message = MessageType::FieldEnchant;
    sendEffectMessage(message, targets);
}

void EnchantSkillNode::makeVirusCompiler() {
    if (!findPerformer()) return;
    const Nodes targets = aim(text("target"));
    give(targets, [&](Model& model) { model.SetValue("val", real("val", 1)); });
    sendEffectMessage(MessageType::SkillPointCharge, targets);
}

}  // namespace Battle
