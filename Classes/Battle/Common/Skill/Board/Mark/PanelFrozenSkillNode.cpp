/*
 * Publishes one message that says which panels to protect, how many, and how many breaks the
 * protection takes; it gives no status and looks up no units. The panels are named by "target"
 * alone or by "target" with "color", and invoke and the description both have to handle these two
 * forms. The rule about which targets may have a colour is checked in the description, not in
 * invoke.
 */
#include "Classes/Battle/Common/Skill/Board/Mark/PanelFrozenSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>
#include <iterator>

namespace Battle {

// The performer has no name because nothing in the message depends on who uses the skill.
void PanelFrozenSkillNode::invoke(CharacterNode*) {
    const std::string target = text("target"), color = text("color");
    auto* message = new Message(MessageType::PanelFrozen);
    // With target "normal" and color "block_red" the type comes from both words. With target
    // "block_red" alone it comes from that word.
    message->SetValue(MessageParameter::Target, has("color") ? BlockUtility::getBlockType(target, color)
                                                             : BlockUtility::getBlockType(target));
    // The attribute follows the same choice: the colour word if there is one, otherwise the
    // target, which may itself be a colour.
    message->SetValue("attribute", BlockUtility::getBlockAttribute(has("color") ? color : target));
    message->SetValue("count", whole("count"));
    message->SetValue("break_count", whole("break_count", 1));
    message->SetValue(MessageParameter::Animation, getAnimationId(""));
    publishMessage(message);
}

PanelFrozenSkillNode::Parameters PanelFrozenSkillNode::getParameters() const {
    using namespace SkillDescription;
    using Define = SkillParameterDefine;
    auto targets = Define::getBlockColorParam(true);
    // A target can be a colour, a panel type or one of the nega-pos words, so the three lists are
    // joined into one.
    for (const auto& words : {Define::getBlockTypeParam(false), Define::getNegaPosParam()}) {
        targets.insert(targets.end(), words.begin(), words.end());
    }
    return parameters(SelectableParameter("target", true, targets),
                      SelectableParameter("color", false, Define::getBlockColorParam(false)),
                      IntegerParameter("count", true, -1), SelectableParameter("break_count", false, {"1"}));
}

std::string PanelFrozenSkillNode::getDescription(SkillCategory category) const {
    SkillDescriptionEncode::allowOnly(SkillCategory::Enemy, category);
    return getEnemyTargetDescription() + getEnemyTailDescription();
}

std::string PanelFrozenSkillNode::getEnemyTargetDescription() const {
    // Only these types can be combined with "color". A new type that has colours must be added
    // here, or its description throws.
    static const char* const kColored[] = {"crack_bomb", "time_bomb", "color_break",
                                           "normal",     "damage",    "color_jammer"};
    const std::string target = text("target"), color = text("color");
    // target is a std::string, so the search compares text and not pointers. Target "block_red"
    // with color "block_blue" throws, while an empty colour passes with any target.
    if (!color.empty() && std::find(std::begin(kColored), std::end(kColored), target) == std::end(kColored)) {
        throw std::string(
            "エラー: "
            "colorを指定出来るのはtargetがボム, 時限式, カラーブレイク, "
            "ダメージ、属性パネル、カラーお邪魔の場合");
    }
    // Targets with a wording of their own are tried first. An empty result means there is none,
    // and the general block text is used.
    const std::string named = SkillDescriptionEncode::encodePanelFreezeTargetColor(target);
    return named.empty() ? SkillDescriptionEncode::encodeBlock(color, target, 0) : named;
}

}  // namespace Battle
