/*
 * Deals damage and then rolls, target by target, whether a status stays behind.
 * onExecuteDamageFixed leads the way: it settles the colour, books the damage with the controller
 * for the party or the enemies, has afflict give the statuses, and then sends the animation and
 * the status message. strikesParty picks the side in each of these steps, so that damage, status
 * and display agree. The rest describes the effect's parameters and puts it into words.
 */
#include "Classes/Battle/Common/Skill/Attack/AbnormalDamageSkillNode.h"

#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Hindrance/HackingStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/SleepStatusNode.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {
namespace {

// What a virus takes its share of
float virusBasis(const CharacterNode& target, CharacterNode* performer) {
    // For a unit the basis is an even part of the party's maximum HP: 10000 HP and 5 units give
    // 2000. For other targets, or without a party, it is the performer's attack, or 0 without a
    // performer. The unit list must not be empty, as its size is the divisor.
    const PartyNode* party = PartyNode::ofBattle();
    if (!dynamic_cast<const UnitNode*>(&target) || !party) {
        return performer ? static_cast<float>(performer->getAttack()) : 0;
    }
    return static_cast<float>(party->getMaxHp()) / static_cast<float>(party->getUnitList().size());
}

// Only sleep and hacking are refused to somebody who has them. For any other word the answer is
// false, so the status is given again on top.
bool isHeldAlready(const CharacterNode& target, const std::string& status) {
    if (status == "sleep") return !target.GetChildren<SleepStatusNode>().empty();
    return status == "hacking" && !target.GetChildren<HackingStatusNode>().empty();
}

}  // namespace

AbnormalDamageSkillNode::Targets AbnormalDamageSkillNode::onSearchAttackTarget(CharacterNode* performer) {
    return findCharacters(performer, true, false);
}

int AbnormalDamageSkillNode::findAttackColor(CharacterNode* performer) const {
    // The effect's own colour goes before the performer's. The blow and its animation both ask
    // here, so they cannot differ.
    return has("color") ? findAttribute() : colorOf(performer);
}

void AbnormalDamageSkillNode::onExecuteDamageFixed(CharacterNode* performer, Targets targets,
                                                   AttackFunction attack) {
    const int color = findAttackColor(performer);
    // Colour 0 means that there is none to strike with. Leaving here also skips the statuses and
    // their draws.
    if (targets.empty() || color == 0) return;
    // The targets are passed on without a move, since afflict needs them again below.
    DamageList records =
        damageController().doMinusTargetDefense(performer, targets, std::move(attack), color);
    const bool isEnemy = strikesParty(performer);
    if (isEnemy) {
        damageController().AddSkillDamageToParty(records, true, true, true, "normal", false);
    } else {
        damageController().AddSkillDamageToEnemy(records, true, true, true);
    }
    // Only those who really got the status come back, and only they are named in the message. The
    // animation plays for all damage records.
    const std::vector<NodeBase*> afflicted = afflict(performer, targets);
    playAttackSkillEffectAnimation(performer, records, text("target"));
    sendEffectMessage(isEnemy ? MessageType::EnemyToUnitEnhance : MessageType::DummyEnchantEffect, afflicted,
                      isEnemy ? 1 : 0);
}

// The chance is a whole percentage, 100 without "rate". With "rate" 0.29 it is 29, so a roll of 28
// succeeds and one of 29 fails.
std::vector<NodeBase*> AbnormalDamageSkillNode::afflict(CharacterNode* performer, const Targets& targets) {
    // In single precision, so that 0.29 is 29 percent
    const int chance = has("rate") ? static_cast<int>(real("rate") * 100.0f) : 100;
    const std::string status = text("status");
    std::vector<NodeBase*> afflicted;
    for (CharacterNode* target : targets) {
        // Everybody costs one draw, whatever comes of it.
        const int roll = RandomGenerator::getInstance(RandomKey::Battle)->getRandomInt(100);
        // The roll is compared first, but both tests stand after the draw. Somebody already asleep
        // therefore does not shift the rolls of those behind.
        if (roll >= chance || isHeldAlready(*target, status)) continue;
        giveStatus(performer, target, [&](Model& model) { fillStatus(model, performer, target); });
        afflicted.push_back(target);
    }
    return afflicted;
}

void AbnormalDamageSkillNode::fillStatus(Model& status, CharacterNode* performer, CharacterNode* target) {
    const std::string word = text("status");
    const float strength = real("val_abnormal");
    status.SetValue("turn", whole("turn"));
    status.SetValue("animation", getAnimationId(""));
    // These four are no effects of their own but strengthenings turned downwards, so the word goes
    // into "status" and the strength is negated: "attack" with 0.3 gives a "val" of -0.3,
    // calculated as "mul" unless "calc" says otherwise.
    if (word == "attack" || word == "defense" || word == "heal" || word == "action") {
        status.SetValue("effect", strikesParty(performer) ? "enemy_enhance" : "enhance");
        status.SetValue("status", word);
        status.SetValue("val", -strength);
        status.SetValue("calc", text("calc", "mul"));
        return;
    }
    // From here on the word itself is the effect. Sleep, for instance, gets no value, only its
    // turns and animation.
    status.SetValue("effect", word);
    if (word == "virus") {
        // Basis and share are stored apart, not multiplied: for the unit above with a strength of
        // 0.1, "val" is 2000 and "rate" 0.1. The basis is fixed at this moment, so "val" does not
        // follow a later change of the maximum HP.
        status.SetValue("val", virusBasis(*target, performer));
        status.SetValue("rate", strength);
    } else if (word == "time_limit") {
        status.SetValue("val", strength);
    }
}

void AbnormalDamageSkillNode::playAttackSkillEffectAnimation(CharacterNode* performer, DamageList& records,
                                                             std::string target) {
    if (strikesParty(performer)) {
        // For blows against the party the controller makes the animation from the target word, and
        // no message is published here.
        return damageController().entrySimpleEnemyAttackEffect(records, std::move(target));
    }
    const std::string id = EffectResourceManager::getInstance()->getSingleAttackSkillAnimationId(
        findAttackColor(performer), performer ? performer->getRarity() : 0);
    // The id is written into the caller's records, and has to be there before they go into the
    // message.
    for (DamageInfo& record : records) record.animationId = id;
    auto* message = new Message(MessageType::AbnormalDamageEffect);
    message->SetValue(MessageParameter::DamageInfos, records);
    publishMessage(message);
}

void AbnormalDamageSkillNode::sendEffectMessage(int messageType, std::vector<NodeBase*> targets,
                                                float delay) {
    showOn(targets, messageType, text("status"), "", delay);
}

AbnormalDamageSkillNode::Parameters AbnormalDamageSkillNode::getParameters() const {
    using namespace SkillDescription;
    using Define = SkillParameterDefine;
    // "rate" is a share from 0 to 1, not a percentage; afflict multiplies it by 100.
    return parameters(
        SelectableParameter("target", true, Define::onlyOthers(Define::getUnitTargetParam()), true),
        SelectableParameter("color", false, Define::getColorParam(false, false)),
        FloatParameter("val", true, 0), SelectableParameter("status", true, Define::getAbnormalStateParam()),
        IntegerParameter("turn", true, -1), FloatParameter("rate", false, 0, 1),
        FloatParameter("val_abnormal", false, 0), SelectableParameter("calc", false, {"add", "mul"}),
        SelectableParameter("animation", false,
                            {"enemy_virus",
                             "sleep01",
                             "sleep02",
                             "sleep03",
                             "sleep04",
                             "hungup01",
                             "hungup02",
                             "hungup03",
                             "hungup04",
                             "enemy_dark",
                             "degrade_unit_all_heal",
                             "enemy_tap_down",
                             "enemy_time_limit",
                             "attack_break01",
                             "attack_break02",
                             "attack_break03",
                             "attack_break04",
                             "guard_break01",
                             "guard_break02",
                             "guard_break03",
                             "guard_break04"}));
}

std::string AbnormalDamageSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    // What is thrown is a std::string and no std::exception, so a handler has to catch that type.
    if (category == SkillCategory::Crash) throw std::string("エラー: 未実装");
    Encode::allowOnly(SkillCategory::Enemy, category);
    std::string phrase;
    if (has("rate")) phrase += Encode::encodeInvokeRate(real("rate"));
    phrase += Encode::encodeTurn(whole("turn"), false);
    // Only a virus has its strength put into words. For the other statuses "val_abnormal" works
    // without being mentioned.
    if (has("val_abnormal") && text("status") == "virus") {
        phrase += Encode::encodeEnemyVirusVal(real("val_abnormal"));
    }
    return phrase + Encode::encodeAbnormalState(text("status")) + "を与える攻撃";
}

}  // namespace Battle
