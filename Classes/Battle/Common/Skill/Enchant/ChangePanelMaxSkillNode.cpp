/*
 * Gives the aimed targets a status with the change in the panel limit, then reports it twice: once
 * as an enhance message and once as a ChangePanelMax message. The second carries the performer,
 * the targets, the change and the animation, so a receiver can act on it without looking up the
 * status. The description tells only the direction of the change.
 */
#include "Classes/Battle/Common/Skill/Enchant/ChangePanelMaxSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void ChangePanelMaxSkillNode::invoke(CharacterNode* performer) {
    // Converted once, so that the status and the message hold the same value in the same type,
    // float.
    const auto change = static_cast<float>(whole("val"));
    const Nodes targets = aim(text("target"));
    give(targets, [&](Model& status) { status.SetValue("val", change); });
    sendEnhanceEffectMessage(performer, targets);
    // Built after give has run, so the statuses are handed out before this message is published.
    auto* message = new Message(MessageType::ChangePanelMax);
    message->SetValue(MessageParameter::Invoker, performer);
    message->SetValue("targets", targets);
    message->SetValue("val", change);
    message->SetValue(MessageParameter::Animation, getAnimationId(""));
    publishMessage(message);
}

ChangePanelMaxSkillNode::Parameters ChangePanelMaxSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(IntegerParameter("turn", true, -1), IntegerParameter("val", true, 0),
                      SelectableParameter("animation", false, {"block_incidence04"}));
}

std::string ChangePanelMaxSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    if (category == SkillCategory::Crash) throw Encode::unsupportedCrashSkill;
    // Only the sign shows in the text: 3 reads as UP, while -2 and also 0 read as DOWN.
    return Encode::encodeTurn(whole("turn"), category == SkillCategory::Unit) +
           (whole("val") <= 0 ? "パネル上限DOWN" : "パネル上限UP");
}

}  // namespace Battle
