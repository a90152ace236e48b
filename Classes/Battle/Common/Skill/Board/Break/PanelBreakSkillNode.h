#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "panel_break": these units can break special panels: by a tap, in a chain, or both.
class PanelBreakSkillNode : public EnchantSkillNodeBase {
public:
    PanelBreakSkillNode() : EnchantSkillNodeBase("PanelBreakSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle
