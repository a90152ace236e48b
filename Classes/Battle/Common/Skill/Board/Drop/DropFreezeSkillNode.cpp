#include "Classes/Battle/Common/Skill/Board/Drop/DropFreezeSkillNode.h"

#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

using std::string;

void DropFreezeSkillNode::invoke(CharacterNode* performer) {
    giveStatus(performer, PuzzleNode::getInstance(), [this](Model& status) {
        status.SetValue("block_type", text("block_type"));
        status.SetValue("color", text("block_color"));
        status.SetValue("count", whole("frozen_count", 1));
        status.SetValue("rate", real("rate"));
        status.SetValue("animation", getAnimationId(""));
    });
    sendPartyEnhanceEffectMessage(performer);
}

DropFreezeSkillNode::Parameters DropFreezeSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(
        IntegerParameter("turn", true, -1),
        SelectableParameter("block_type", true,
                            {"block_all", "crash", "crack_bomb", "time_bomb", "fix_time_bomb", "jammer",
                             "color_break", "normal", "damage", "magnet"}),
        SelectableParameter("block_color", false, SkillParameterDefine::getBlockColorParam(false)),
        IntegerParameter("frozen_count", false, 1, 1), FloatParameter("rate", true, 0.01f, 1),
        SelectableParameter("animation", false, {"drop_protect"}));
}

string DropFreezeSkillNode::getDescription(SkillCategory category) const {
    SkillDescriptionEncode::allowOnly(SkillCategory::Enemy, category);
    return getCompositeSkillsDescription({getTargetPanelParameters()}, category);
}

string DropFreezeSkillNode::describeGroup(const std::vector<SkillFactorNode*>& group,
                                          SkillCategory category) const {
    SkillDescriptionEncode::allowOnly(SkillCategory::Enemy, category);
    ColorsAndTypes panels;
    for (SkillFactorNode* effect : group) {
        if (auto* freeze = dynamic_cast<DropFreezeSkillNode*>(effect)) {
            panels.push_back(freeze->getTargetPanelParameters());
        }
    }
    return getCompositeSkillsDescription(panels, category);
}

std::pair<string, string> DropFreezeSkillNode::getTargetPanelParameters() const {
    const string type = text("block_type");
    if (type == "time_bomb") throw string("エラー:割合ダメージの時限式ダメージパネルが指定されています");
    if (type == "damage" && text("damage_type") != "fix") {
        throw string("エラー:割合ダメージのダメージパネルが指定されています");
    }
    return {text("block_color"), type};
}

string DropFreezeSkillNode::getCompositeSkillsDescription(const ColorsAndTypes& panels,
                                                          SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    Encode::allowOnly(SkillCategory::Enemy, category);
    for (const auto& panel : panels) {
        if (panel.second == "magnet") throw string("エラー: マグネットパネルは利用不可");
    }
    return Encode::encodeTurn(whole("turn"), false) + Encode::encodeInvokeRate(real("rate")) +
           Encode::encodeCompositeBlock(panels) + "パネルがプロテクト状態でドロップ";
}

}  // namespace Battle
