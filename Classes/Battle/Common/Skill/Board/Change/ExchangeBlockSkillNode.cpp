/*
 * Publishes the list of kinds to be exchanged as one message, and describes its parameters and
 * text. The numbered "block" keys feed both: the board gets the whole list in order, while the
 * text names just its two ends.
 */
#include "Classes/Battle/Common/Skill/Board/Change/ExchangeBlockSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>

namespace Battle {

void ExchangeBlockSkillNode::invoke(CharacterNode* performer) {
    auto* message = new Message(MessageType::ExchangeBlock);
    message->SetValue(MessageParameter::Invoker, performer);
    message->SetValue("block_list", getSerialSkillParams("block"));
    publishMessage(message);
}

ExchangeBlockSkillNode::Parameters ExchangeBlockSkillNode::getParameters() const {
    using namespace SkillDescription;
    auto kinds = SkillParameterDefine::getBlockColorParam(false);
    kinds.emplace_back("jammer");
    // The same choice of colours and jammer is offered under each key. Two kinds are required, as
    // an exchange needs at least a pair.
    const auto kind = [&](const char* key, bool required) {
        return SelectableParameter(key, required, kinds);
    };
    return parameters(kind("block01", true), kind("block02", true), kind("block03", false),
                      kind("block04", false), kind("block05", false), kind("block06", false));
}

std::string ExchangeBlockSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    if (category == SkillCategory::Crash) throw Encode::unsupportedCrashSkill;
    const auto kinds = getSerialSkillParams("block");
    // front and back below must not be called on an empty list.
    if (kinds.empty()) return "";
    const auto phrase = [colors = SkillParameterDefine::getBlockColorParam(false)](const std::string& kind) {
        // Any word that is not a colour is shown as a jammer, which holds because getParameters
        // adds no other word.
        const bool isColor = std::find(colors.begin(), colors.end(), kind) != colors.end();
        return isColor ? Encode::encodeBlock(kind, "normal", 0) : Encode::encodeBlock("", "jammer", 0);
    };
    // For three kinds only the first and the third appear; with two this is the whole exchange.
    return phrase(kinds.front()) + "パネルと" + phrase(kinds.back()) + "パネルを" +
           (category == SkillCategory::Unit ? "交換" : "入れ替え");
}

}  // namespace Battle
