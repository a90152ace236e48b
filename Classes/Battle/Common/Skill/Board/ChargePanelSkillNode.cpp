#include "Classes/Battle/Common/Skill/Board/ChargePanelSkillNode.h"

#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

void ChargePanelSkillNode::invoke(CharacterNode* performer) {
    giveStatus(performer, PuzzleNode::getInstance(), [this](Model& status) {
        status.SetValue("turn", whole("turn", 1));
        status.SetValue("x", real("x", -1));
        status.SetValue("y", real("y", -1));
        status.SetValue("color", text("color"));
        status.SetValue("val", real("val"));
        status.SetValue("option", text("skill_id"));
    });
    auto* message = new Message(MessageType::ChargePanel);
    message->SetValue(MessageParameter::Invoker, performer);
    message->SetValue("color", text("color"));
    message->SetValue(MessageParameter::Animation, dynamic_cast<EnemyNode*>(performer) ? "enemy" : "normal");
    message->SetValue("show_animation", text("show_animation") != "false");
    publishMessage(message);
}

ChargePanelSkillNode::Parameters ChargePanelSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(IntegerParameter("turn", true, -1), FloatParameter("val", true, 0),
                      SelectableParameter("color", true, {"red", "blue", "green", "yellow", "heal"}),
                      FloatParameter("x", true, 100), FloatParameter("y", true, 100),
                      StringParameter("skill_id", true));
}

std::string ChargePanelSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    if (category == SkillCategory::Crash) throw Encode::unsupportedCrashSkill;
    return Encode::encodeTurn(whole("turn"), true) +
           Encode::encodeChargeBlockColor(text("color"), "チャージ") + "パネル配置";
}

}  // namespace Battle
