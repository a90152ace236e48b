#include "Classes/Battle/Common/Skill/Heal/ColorGainSkillNode.h"

#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "libs/Quorvane/Text/StringUtil.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

std::string ColorGainSkillNode::getAnimationId(std::string usual) {
    const auto parts = Quorvane::StringUtil::split(getTargetPanelColor(), "_");
    const std::string color = parts.empty() || parts.size() > 2 ? "" : parts.back();
    return color.empty() ? usual : "color_gain_" + color;
}

void ColorGainSkillNode::invoke(CharacterNode* performer) {
    if (!dynamic_cast<EnemyNode*>(performer)) return;
    const auto targets = TargetingStrategy::findSkillTargets(performer, "enemy_all", false, false, false);
    for (NodeBase* target : targets) {
        giveStatus(performer, target, [this](Model& status) {
            status.SetValue("effect", getEffectName());
            status.SetValue("target", "enemy_all");
            status.SetValue("turn", whole("turn"));
            status.SetValue("val", real("val"));
            status.SetValue("color", getTargetPanelColor());
            status.SetValue("animation", getAnimationId(""));
        });
    }
    sendEffectMessage(MessageType::EnemyColorGain, targets);
}

ColorGainSkillNode::Parameters ColorGainSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(
        IntegerParameter("turn", true, -1), FloatParameter("val", true, 0.01f),
        SelectableParameter("block_color", true, SkillParameterDefine::getBlockColorParam(false)));
}

std::string ColorGainSkillNode::getDescription(SkillCategory category) const {
    SkillDescriptionEncode::allowOnly(SkillCategory::Enemy, category);
    const std::string color = getTargetPanelColor();
    if (color == "block_heart") throw std::string("エラー: ハートパネルは利用不可");
    return describe(SkillDescriptionEncode::encodeBlockColor(color, ""));
}

std::string ColorGainSkillNode::describeGroup(const std::vector<SkillFactorNode*>& group,
                                              SkillCategory category) const {
    std::vector<std::string> colors;
    for (const SkillFactorNode* effect : group) colors.push_back(effect->text("block_color"));
    return getCompositeSkillsDescription(colors, category);
}

std::string ColorGainSkillNode::getCompositeSkillsDescription(const std::vector<std::string>& colors,
                                                              SkillCategory category) const {
    SkillDescriptionEncode::allowOnly(SkillCategory::Enemy, category);
    if (std::find(colors.begin(), colors.end(), "block_heart") != colors.end()) {
        throw std::string("エラー: ハートパネルは利用不可");
    }
    return describe(SkillDescriptionEncode::encodeColorGainCompositeTargetBlock(colors));
}

std::string ColorGainSkillNode::describe(const std::string& colors) const {
    return SkillDescriptionEncode::encodeTurn(whole("turn"), false) + colors + "パネルカラーゲイン(" +
           SkillDescriptionEncode::encodeColorGainValue(real("val")) + ")";
}

}  // namespace Battle
