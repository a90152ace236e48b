/*
 * Gives each target a status that holds "count", then sends the enhance effect message and a
 * message with the targets and the animation. The target list is fetched once and used for all
 * three, so they agree on who is hit. The count travels in the statuses alone, not in the message.
 * The description is for enemy skills.
 */
#include "Classes/Battle/Common/Skill/Board/Mark/InvalidateCrashPanelSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

void InvalidateCrashPanelSkillNode::invoke(CharacterNode* performer) {
    const auto targets = findTargets(performer);
    for (NodeBase* target : targets) {
        // The callback reads "count" from this node through the captured pointer, so the node must
        // still exist when it runs.
        giveStatus(performer, target, [this](Model& status) { status.SetValue("count", whole("count")); });
    }
    sendEnhanceEffectMessage(performer, targets);
    auto* message = new Message(MessageType::InvalidateCrashPanel);
    message->SetValue(MessageParameter::Target, targets);
    message->SetValue(MessageParameter::Animation, getAnimationId(""));
    publishMessage(message);
}

InvalidateCrashPanelSkillNode::Parameters InvalidateCrashPanelSkillNode::getParameters() const {
    using namespace SkillDescription;
    using Define = SkillParameterDefine;
    // "myself" is taken out of the unit words, so it is not among the choices for this skill.
    return parameters(
        SelectableParameter("target", true, Define::without(Define::getUnitTargetParam(), {"myself"}), true),
        IntegerParameter("turn", true, -1), IntegerParameter("count", true, 0),
        SelectableParameter("animation", true, {"enemy_dis_crashPanel"}));
}

std::string InvalidateCrashPanelSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    Encode::allowOnly(SkillCategory::Enemy, category);
    // The order is turns, units, "ユニットの", count phrase, "無効". encodeInvalidateCrashPanelCount
    // words the count, so the number is not written here.
    return Encode::encodeTurn(whole("turn"), false) + Encode::encodeUnitTarget(text("target")) +
           "ユニットの" + Encode::encodeInvalidateCrashPanelCount(whole("count")) + "無効";
}

}  // namespace Battle
