/*
 * Publishes one message that asks the board to hand over crash panels, and describes the
 * parameters and the text of that effect. invoke gathers the numbers and gets the animation
 * through a virtual method, so a derived class can choose another one without repeating the rest.
 * The text depends only on "index", the choice of the new owner.
 */
#include "Classes/Battle/Common/Skill/Board/Change/ChangeCrashPanelSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

// Ignores both arguments here; the colour is passed for the sake of overrides.
std::string ChangeCrashPanelSkillNode::getAttributeAnimationId(std::string, BlockAttribute) {
    return getAnimationId("");
}

void ChangeCrashPanelSkillNode::invoke(CharacterNode* performer) {
    constexpr int kSmallest = 6;
    auto* message = new Message(MessageType::ChangeCrashPanel);
    message->SetValue(MessageParameter::Invoker, performer);
    message->SetValue("index", whole("index"));
    // If val is missing, the panels get 6, the lowest value that getParameters admits.
    message->SetValue("val", whole("val", kSmallest));
    // The flag changes its name on the way: "take_over" is sent as "condition_logic".
    message->SetValue("condition_logic", whole("take_over"));
    message->SetValue("count", whole("count"));
    message->SetValue(
        MessageParameter::Animation,
        getAttributeAnimationId("", performer ? performer->getAttribute() : BlockAttribute::None));
    publishMessage(message);
}

ChangeCrashPanelSkillNode::Parameters ChangeCrashPanelSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(
        SelectableParameter("index", false, {"0", "1", "2"}), IntegerParameter("val", false, 6, 46),
        SelectableParameter("take_over", false, {"0", "1"}), IntegerParameter("count", false, 0),
        SelectableParameter("animation", false, {"change_block"}));
}

std::string ChangeCrashPanelSkillNode::getDescription(SkillCategory category) const {
    SkillDescriptionEncode::allowOnly(SkillCategory::Unit, category);
    // A missing index reads as "0", the leading unit. Anything but "0" and "1" is described as a
    // random unit.
    const std::string owner = text("index", "0");
    return "CPを" +
           std::string(owner == "0"   ? "先頭ユニット"
                       : owner == "1" ? "発動者"
                                      : "ランダムユニット") +
           "のCPに変換";
}

}  // namespace Battle
