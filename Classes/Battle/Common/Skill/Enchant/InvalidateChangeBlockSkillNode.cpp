/*
 * Forbids panels from turning into certain kinds, by giving each target one status per forbidden
 * kind. The kinds come from the numbered block_type texts, and a single word may stand for several
 * of them. The schema and the description use the same block_type texts as invoke().
 */
#include "Classes/Battle/Common/Skill/Enchant/InvalidateChangeBlockSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void InvalidateChangeBlockSkillNode::invoke(CharacterNode* performer) {
    const Nodes targets = aim(text("target"));
    for (NodeBase* target : targets) {
        for (const std::string& word : getSerialSkillParams("block_type")) {
            // Each word is spread into the block names it stands for, because a status holds a
            // single block_type. Two words of two names each give every target four statuses.
            for (const std::string& name : BlockUtility::getBlockTypeNameList(word)) {
                give({target}, [&](Model& status) { status.SetValue("block_type", name); });
            }
        }
    }
    // Sent once after the loops, however many statuses were given, and also when there was no
    // target.
    sendEnhanceEffectMessage(performer, targets);
}

InvalidateChangeBlockSkillNode::Parameters InvalidateChangeBlockSkillNode::getParameters() const {
    using namespace SkillDescription;
    // The first kind is required and up to three more may follow;
    // getSerialSkillParams("block_type") gathers them under their common stem.
    return parameters(
        SelectableParameter(
            "target", true,
            SkillParameterDefine::without(SkillParameterDefine::getUnitTargetParam(), {"myself"}), true),
        IntegerParameter("turn", true, -1),
        SelectableParameter("block_type01", true, SkillParameterDefine::getIgnoreBlockParam(true)),
        SelectableParameter("block_type02", false, SkillParameterDefine::getIgnoreBlockParam(false)),
        SelectableParameter("block_type03", false, SkillParameterDefine::getIgnoreBlockParam(false)),
        SelectableParameter("block_type04", false, SkillParameterDefine::getIgnoreBlockParam(false)),
        SelectableParameter("animation", true, {"panel_conversion_off"}));
}

std::string InvalidateChangeBlockSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    // Has to come first: this text is worded for enemy skills alone.
    Encode::allowOnly(SkillCategory::Enemy, category);
    return Encode::encodeTurn(whole("turn"), false) +
           Encode::encodeBlockType(getSerialSkillParams("block_type")) + "パネルへの変換禁止";
}

}  // namespace Battle
