/*
 * Gives each target one status for every pair of panel type and colour, then sends the enhance
 * effect message and a message that sums up the whole skill. "val" is a factor around 1: below it
 * the skill weakens panels, otherwise it strengthens them. invoke handles both directions alike,
 * and only the description refuses combinations that a category must not use.
 */
#include "Classes/Battle/Common/Skill/Board/Mark/EnhanceBlockSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

void EnhanceBlockSkillNode::invoke(CharacterNode* performer) {
    const auto types = getSerialSkillParams("block_type");
    auto colors = getSerialSkillParams("color");
    // Only the first entry is tested, after the check that there is one. "all_color" replaces the
    // whole list, so colours listed after it are dropped, and hearts count as a colour here.
    if (!colors.empty() && colors[0] == "all_color") {
        colors = {"block_red", "block_green", "block_blue", "block_yellow", "block_heart"};
    }
    const std::string option = text("enhance_type", "strong");
    const float factor = real("val");
    const auto targets = findTargets(performer);
    for (NodeBase* target : targets) {
        // Two targets, one type and "all_color" make 2 x 1 x 5 = 10 statuses. If types or colours
        // are empty no status is given, but the messages below are still sent.
        for (const std::string& type : types) {
            for (const std::string& color : colors) {
                // The callback holds references to the loop variables, so it must run before this
                // pass of the loop ends.
                giveStatus(performer, target, [&](Model& status) {
                    status.SetValue("turn", whole("turn", 1));
                    status.SetValue("block_type", type);
                    status.SetValue("color", color);
                    status.SetValue("option", option);
                    status.SetValue("val", factor);
                    status.SetValue("calc", text("calc", "overwriteEnhance"));
                });
            }
        }
    }
    sendEnhanceEffectMessage(performer, targets);

    auto* message = new Message(MessageType::EnhanceBlock);
    message->SetValue("targets", targets);
    message->SetValue(MessageParameter::Animation, getAnimationId(""));
    message->SetValue("block_type", types);
    // This is the list after the replacement above, so it holds the five colour names and not a
    // leading "all_color".
    message->SetValue("color", colors);
    message->SetValue("option", option);
    message->SetValue("val", factor);
    GetManager()->PostMessage(message);
}

EnhanceBlockSkillNode::Parameters EnhanceBlockSkillNode::getParameters() const {
    using namespace SkillDescription;
    using Define = SkillParameterDefine;
    // color02 to color05 share this word list. color01 has its own, and the first colour is also
    // the one that invoke compares with "all_color".
    const auto color = [](const char* key) {
        return SelectableParameter(key, false, Define::getBlockColorParam(false));
    };
    return parameters(
        SelectableParameter("target", true, Define::withoutNeighbors(Define::getUnitTargetParam()), true),
        IntegerParameter("turn", true, -1), SelectableParameter("block_type", true, {"normal"}),
        SelectableParameter("color01", true, Define::getMultiColorParam()), color("color02"),
        color("color03"), color("color04"), color("color05"), FloatParameter("val", true, 0));
}

std::string EnhanceBlockSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    if (category == SkillCategory::Crash) throw Encode::unsupportedCrashSkill;
    // 0.8 counts as weaker, 1.5 as stronger. Exactly 1 also falls on the stronger side.
    const bool isWeaker = real("val") < 1;
    const std::string target = text("target"),
                      colors = Encode::encodeBlockColor(getSerialSkillParams("color"), "", "&");
    // The enemy text names turns and colours but not the target. It can say either direction, and
    // "myself" is refused.
    if (category == SkillCategory::Enemy) {
        if (target == "myself") throw std::string("エラー: エネミースキルでは、myselfは設定できない");
        return Encode::encodeTurn(whole("turn"), false) + colors + "パネルを" +
               (isWeaker ? "弱体化" : "強化");
    }
    // Only categories other than Enemy and Crash get here, and for them a factor below 1 is an
    // error, thrown as a std::string.
    if (isWeaker) throw std::string("エラー: ユニットスキルでは、パネル弱体化はさせない");
    return Encode::encodeTurn(whole("turn"), true) + Encode::encodeCommonTargetDescription(target) + "の" +
           colors + "パネル強化";
}

}  // namespace Battle
