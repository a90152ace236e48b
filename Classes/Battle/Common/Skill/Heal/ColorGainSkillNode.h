#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "color_gain": for some turns, panels of one colour that break heal the enemies.
class ColorGainSkillNode : public EnchantSkillNodeBase {
public:
    ColorGainSkillNode() : EnchantSkillNodeBase("ColorGainSkillNode") {}

    void invoke(CharacterNode* performer) override;
    std::string getAnimationId(std::string usual) override;  // the colour's
    std::string getTargetPanelColor() const { return text("block_color"); }

    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
    std::string describeGroup(const std::vector<SkillFactorNode*>& group,
                              SkillCategory category) const override;
    // For the colours of several such effects
    std::string getCompositeSkillsDescription(const std::vector<std::string>& colors,
                                              SkillCategory category) const;

private:
    std::string describe(const std::string& colors) const;
};

}  // namespace Battle
