#include "Classes/Battle/Common/Skill/Board/LaserSkillNode.h"

#include "Classes/Battle/Common/Skill/Board/Change/ChangeBlockSkillNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

void LaserSkillNode::invoke(CharacterNode* performer) {
    const auto animations = getSerialSkillParams("animation");
    giveStatus(performer, PartyNode::ofBattle(), [&](Model& status) {
        status.SetValue("option", text("type"));
        status.SetValue("val", real("size"));
        status.SetValue("rate", real("angle"));
        status.SetValue("x", real("x", -1));
        status.SetValue("y", real("y", -1));
        std::string joined;
        for (const std::string& name : animations) joined += (joined.empty() ? "" : ",") + name;
        status.SetValue("animation", joined);
    });
    auto* message = new Message(MessageType::InvokeLaser);
    message->SetValue(MessageParameter::Invoker, performer);
    message->SetValue("ignore_block_list",
                      ChangeBlockSkillNode::getIgnoreBlocks(getSerialSkillParams("ignore")));
    publishMessage(message);
}

LaserSkillNode::Parameters LaserSkillNode::getParameters() const {
    using namespace SkillDescription;
    const auto ignore = [](const char* key) {
        return SelectableParameter(key, false, SkillParameterDefine::getIgnoreBlockParam(false));
    };
    const auto animation = [](const char* key) {
        return SelectableParameter(
            key, false, {"laser", "ice_laser", "nirra_laser", "tovra_laser", "sebra_laser", "holt_laser"});
    };
    return parameters(SelectableParameter("type", true, {"vertical", "horizontal", "cross"}),
                      IntegerParameter("angle", true, 0, 360), IntegerParameter("size", true, 130),
                      IntegerParameter("x", true, 0), IntegerParameter("y", true, 0), ignore("ignore01"),
                      ignore("ignore02"), ignore("ignore03"), ignore("ignore04"), ignore("ignore05"),
                      ignore("ignore06"), ignore("ignore07"), ignore("ignore08"), ignore("ignore09"),
                      animation("animation01"), animation("animation02"));
}

std::string LaserSkillNode::getDescription(SkillCategory category) const {
    SkillDescriptionEncode::allowOnly(SkillCategory::Unit, category);
    const int size = whole("size");
    const std::string type = text("type"), angle = text("angle");
    const bool isStraight = whole("angle") % 180 == 0;
    std::string description = size <= 130 ? "小" : size >= 600 ? "特大" : size >= 400 ? "大" : "";
    description += "レーザー";
    if (type == "cross") return description + (angle == "0" ? "(十字型)" : "(X型)");
    if (type == "vertical" && isStraight) return description + "(縦)";
    if (type == "horizontal" && isStraight) return description + "(横)";
    return description + (angle == "0" ? "" : "(斜め)");
}

}  // namespace Battle
