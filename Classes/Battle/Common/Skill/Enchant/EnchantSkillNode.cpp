/*
 * Turns the effect word of a skill into a call of the maker that puts the matching status on its
 * targets. Strengthening and weakening words share makeEnhance(), the weakening ones by way of
 * makeWeaker(), and most others go through a table. The makers are virtual, so a derived node can
 * keep this choice and replace what happens. They take their values from the skill's own model,
 * which makeWeaker() uses to hand over a negative amount.
 */
#include "Classes/Battle/Common/Skill/Enchant/EnchantSkillNode.h"

#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Hindrance/ChargeStatusNode.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/Battle/Model/Model.h"

#include <map>

namespace Battle {

void EnchantSkillNode::invoke(CharacterNode*) {
    // Built once, at the first call. Calling through a pointer to a virtual member still reaches
    // the override of a derived class. A word that is neither here nor in the branches below does
    // nothing.
    static const std::map<std::string, void (EnchantSkillNode::*)()> kMakers = {
        {"reduction", &EnchantSkillNode::makeBarrier},
        {"field_reduction", &EnchantSkillNode::makeBarrier},
        {"field_reduction_ostrel", &EnchantSkillNode::makeBarrier},
        {"regenerate", &EnchantSkillNode::makeRegenerate},
        {"field_regenerate", &EnchantSkillNode::makeRegenerate},
        {"sleep", &EnchantSkillNode::makeSleep},
        {"hacking", &EnchantSkillNode::makeHacking},
        {"hungup", &EnchantSkillNode::makeHungup},
        {"hungup_fever", &EnchantSkillNode::makeHungupFever},
        {"virus", &EnchantSkillNode::makeVirus},
        {"field_virus", &EnchantSkillNode::makeVirus},
        {"poison", &EnchantSkillNode::makePoison},
        {"virus_compiler", &EnchantSkillNode::makeVirusCompiler},
        {"change_panel_ratio", &EnchantSkillNode::makeChangePanelRatio},
        {"extra_damage", &EnchantSkillNode::makeExtraDamage},
    };
    const std::string word = getEffectName();
    if (word == "enhance_unit" || word == "field_enhance" || word == "enhance_enemy") {
        makeEnhance(text("status"));
    } else if (word == "degrade_unit") {
        makeWeaker(text("status"));
    } else if (word == "attack_break") {
        makeWeaker("attack");
    } else if (word == "guard_break") {
        makeWeaker("defense");
    } else if (word == "freq_turn") {
        // Any option other than "delay", a missing one included, hurries.
        text("option") == "delay" ? makeDelay() : makeHurry();
    } else if (auto maker = kMakers.find(word); maker != kMakers.end()) {
        (this->*maker->second)();
    }
}

// The text says how much is lost.
void EnchantSkillNode::makeWeaker(const std::string& status) {
    if (!has("val")) return makeEnhance(status);
    const float value = real("val");
    // makeEnhance() reads "val" back from the model, so the sign is turned there for the length of
    // the call: 0.3 goes in as -0.3. It must be put back afterwards, or the next invocation would
    // turn it again and strengthen the target.
    GetModel()->SetValue("val", std::to_string(-value));
    makeEnhance(status);
    GetModel()->SetValue("val", std::to_string(value));
}

// Refuses just one case, "charge" while the performer still has an active charge.
bool EnchantSkillNode::canInvokeSkill(CharacterNode* performer) {
    return getEffectName() != "charge" || !hasActiveStatus<ChargeStatusNode>(performer);
}

void EnchantSkillNode::sendDummyEffectToEnemy() {
    DamageInfo record;
    record.invoker = findPerformer();
    record.animationId = "BATTLE_DUMMY_EFFECT";
    std::vector<DamageInfo> records;
    for (NodeBase* target :
         TargetingStrategy::findSkillTargets(record.invoker, "enemy_all", false, true, false)) {
        // The one record is reused: invoker and animation stay, and each pass changes the target
        // before storing a copy.
        record.target = dynamic_cast<CharacterNode*>(target);
        records.push_back(record);
    }
    auto* message = new Message(MessageType::DummyEnchantEffect);
    message->SetValue(MessageParameter::Effect, getEffectName());
    message->SetValue(MessageParameter::Status, text("status"));
    message->SetValue(MessageParameter::DamageInfos, std::move(records));
    publishMessage(message);
}

}  // namespace Battle
