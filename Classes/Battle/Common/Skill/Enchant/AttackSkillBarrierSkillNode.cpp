/*
 * Lets an enemy put up a barrier against attack skills, limited by color, tribe, type or a list of
 * conditions. The name of the effect picks the text key through chooseTargetKey, and invoke, the
 * parameters and the description all go by that key, so a new kind of barrier has to start there.
 * If the performer isn't an enemy, invoke does nothing.
 */
#include "Classes/Battle/Common/Skill/Enchant/AttackSkillBarrierSkillNode.h"

#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

// Names without a case of their own, "barrier_attack_skill_common" among them, end at
// "barrier_target".
const char* AttackSkillBarrierSkillNode::chooseTargetKey(const std::string& effect) {
    if (effect == "barrier_attack_skill_color") return "color";
    if (effect == "barrier_attack_skill_tribe") return "tribe";
    return effect == "barrier_attack_skill_type" ? "type" : "barrier_target";
}

void AttackSkillBarrierSkillNode::invoke(CharacterNode* performer) {
    if (!dynamic_cast<EnemyNode*>(performer)) return;
    const std::string effect = getEffectName();
    const bool isList = effect == "barrier_attack_skill_common";
    // One target at a time, so that each gets its own message right after its status.
    for (NodeBase* target : aim(text("target"))) {
        give({target}, [&](Model& status) {
            status.SetValue("val", real("val"));
            status.SetValue("option", text("option"));
            // The common barrier stores its text as "invoke_condition", the others store one word
            // as "target".
            status.SetValue(isList ? "invoke_condition" : "target", text(chooseTargetKey(effect)));
        });
        sendEffectMessage(MessageType::EnemyToEnemyEnhance, target);
    }
}

AttackSkillBarrierSkillNode::Parameters AttackSkillBarrierSkillNode::getParameters() const {
    using namespace SkillDescription;
    using Define = SkillParameterDefine;
    Parameters list =
        parameters(SelectableParameter("target", true, SkillParameterDefine::getEnemyTargetParam(), true),
                   SelectableParameter("option", true, {"guard", "invalid", "reflect"}));
    const std::string key = chooseTargetKey(getEffectName());
    // "barrier_target" isn't one word out of a fixed choice, so no selectable parameter is offered
    // for it.
    if (key != "barrier_target") {
        const Define::Words words = key == "color"   ? Define::Words{"red", "blue", "green", "yellow", "all"}
                                    : key == "tribe" ? Define::getTribeParam()
                                                     : Define::getTypeParam();
        list.push_back(std::make_unique<SelectableParameter>(key.c_str(), true, words));
    }
    for (auto& more : parameters(IntegerParameter("turn", true, -1), FloatParameter("val", true, 0),
                                 SelectableParameter("animation", true, {"crash_panel_reduce04_unit02"}))) {
        // The parameters are held by unique pointers and can only be moved into the list.
        list.push_back(std::move(more));
    }
    return list;
}

std::string AttackSkillBarrierSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    Encode::allowOnly(SkillCategory::Enemy, category);
    const std::string key = chooseTargetKey(getEffectName());
    // Leaves before the key is read if the text lacks it or if the barrier is the common one.
    if (!has(key.c_str()) || key == "barrier_target") return "";
    const std::string turn = Encode::encodeTurn(whole("turn"), false);
    const std::string guard =
        "直接ダメージを" + Encode::encodeAttackSkillBarrierOption(real("val"), text("option"));
    if (key == "color") return turn + "スキルによる" + Encode::encodeUnitAttribute(text("color")) + guard;
    return turn +
           (key == "tribe" ? Encode::encodeUnitTribe(text("tribe")) : Encode::encodeUnitType(text("type"))) +
           "ユニットのスキルによる" + guard;
}

}  // namespace Battle
