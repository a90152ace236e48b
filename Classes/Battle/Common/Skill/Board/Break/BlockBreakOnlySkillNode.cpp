/*
 * Asks for panels of the listed colours to be removed, with no damage, healing or status tied to
 * them. Unlike the effects that scale with a count, it sends one message from invoke() and is
 * done, so it keeps no state between calls.
 */
#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakOnlySkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>

namespace Battle {

void BlockBreakOnlySkillNode::invoke(CharacterNode*) {
    auto colors = getSerialSkillParams("color");
    // "block_all" swallows every other colour, wherever it stands in the list.
    if (std::find(colors.begin(), colors.end(), "block_all") != colors.end()) colors = {"block_all"};
    // Empty words are taken out so that the receiver gets only real entries; the list itself may
    // end up empty.
    colors.erase(std::remove(colors.begin(), colors.end(), ""), colors.end());
    auto* message = new Message(MessageType::BlockBreakOnly);
    message->SetValue("count", whole("count"));
    message->SetValue("color_list", colors);
    publishMessage(message);
}

BlockBreakOnlySkillNode::Parameters BlockBreakOnlySkillNode::getParameters() const {
    using namespace SkillDescription;
    auto colors = SkillParameterDefine::getBlockColorParam(false);
    auto first = colors;
    // "block_all" is offered for the first key alone, hence the copy; the other three keep the
    // plain colours.
    first.emplace_back("block_all");
    return parameters(IntegerParameter("count", true, 1), SelectableParameter("color01", true, first),
                      SelectableParameter("color02", false, colors),
                      SelectableParameter("color03", false, colors),
                      SelectableParameter("color04", false, colors));
}

std::string BlockBreakOnlySkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    if (category == SkillCategory::Crash) throw Encode::unsupportedCrashSkill;
    return Encode::encodeBlockColor(getSerialSkillParams("color"), "", "") + "パネルを" +
           (category == SkillCategory::Unit ? "全て除去" : "破壊");
}

}  // namespace Battle
