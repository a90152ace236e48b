/*
 * Changes the battle's background in two steps: a status on the party holds the picture's id, the
 * way of switching and the duration, then a message announces the change. The parameters declared
 * here are the ones that invoke and getDescription read back by name, so a renamed one has to
 * change in both places.
 */
#include "Classes/Battle/Common/Skill/Stage/SetBackgroundSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void SetBackgroundSkillNode::invoke(CharacterNode*) {
    give({PartyNode::ofBattle()}, [this](Model& status) {
        status.SetValue("val", real("duration"));
        status.SetValue("option", text("switching_mode"));
        status.SetValue("index", whole("background_id"));
    });
    // The message gets no data here, so the status must be in place before it is published.
    publishMessage(new Message(MessageType::ChangeBackground));
}

SetBackgroundSkillNode::Parameters SetBackgroundSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(
        SelectableParameter("turn", true, {"-1"}), IntegerParameter("background_id", true, 1),
        SelectableParameter("switching_mode", true,
                            {"none", "cross_fade", "go_back", "go_front", "move_left", "move_right"}),
        IntegerParameter("duration", true, 0));
}

std::string SetBackgroundSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    // Refused before any text is built: crash skills can't have this effect.
    if (category == SkillCategory::Crash) throw Encode::unsupportedCrashSkill;
    // With a "background_id" of 3, the words after the turns read "背景をID:3に変更する".
    return Encode::encodeTurn(whole("turn"), false) + "背景をID:" + text("background_id") + "に変更する";
}

}  // namespace Battle
