/*
 * Publishes a request to the board to change the size of panels, which the texts call CP or C
 * panels, and supplies the ranges and wording. invoke passes two numbers on and needs no
 * performer, so the effect is the same whoever uses it.
 */
#include "Classes/Battle/Common/Skill/Board/Change/PanelScalingSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

void PanelScalingSkillNode::invoke(CharacterNode*) {
    auto* message = new Message(MessageType::PanelScaling);
    message->SetValue("count", whole("count"));
    // As in the message for bombs, the amount goes under "create".
    message->SetValue("create", whole("val"));
    publishMessage(message);
}

PanelScalingSkillNode::Parameters PanelScalingSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(IntegerParameter("count", true, -1), IntegerParameter("val", true, -46, 46),
                      SelectableParameter("animation", true, {"change_block"}));
}

std::string PanelScalingSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    if (category == SkillCategory::Crash) throw Encode::unsupportedCrashSkill;
    const int change = whole("val");
    if (category == SkillCategory::Unit) return "CP" + Encode::encodeUnitBlockScalingValue(change) + "強化";
    // Only the plus sign is written by hand, as to_string brings the minus: 5 gives "+5" and -3
    // gives "-3". Zero takes the shrinking text.
    return std::string(change > 0 ? "Cパネル強化(サイズ:+" : "Cパネル縮小(サイズ:") + std::to_string(change) +
           ")";
}

}  // namespace Battle
