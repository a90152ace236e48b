/*
 * Publishes a request to the board to change the size of bombs, and supplies the ranges and the
 * Japanese texts for that effect. The node touches no panel itself: invoke packs two whole numbers
 * into a message, and the same "val" that goes to the board also decides the wording.
 */
#include "Classes/Battle/Common/Skill/Board/Change/BombPanelScalingSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

void BombPanelScalingSkillNode::invoke(CharacterNode*) {
    auto* message = new Message(MessageType::BombPanelScaling);
    // The amount travels under "create", not "val", so a reader of the message has to ask for that
    // key.
    message->SetValue("count", whole("count"));
    message->SetValue("create", whole("val"));
    publishMessage(message);
}

BombPanelScalingSkillNode::Parameters BombPanelScalingSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(IntegerParameter("count", true, -1), IntegerParameter("val", true, -46, 46),
                      SelectableParameter("animation", true, {"change_block"}));
}

std::string BombPanelScalingSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    if (category == SkillCategory::Crash) throw Encode::unsupportedCrashSkill;
    const int change = whole("val");
    if (category == SkillCategory::Unit)
        return "ボムを" + Encode::encodeUnitBlockScalingValue(change) + "強化";
    // Zero gets the shrinking text, since only a positive change counts as growth.
    return change > 0 ? "ボムパネル強化" : "ボムパネル縮小";
}

}  // namespace Battle
