#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "panel_max": the board holds more panels, or fewer.
class ChangePanelMaxSkillNode : public EnchantSkillNodeBase {
public:
    ChangePanelMaxSkillNode() : EnchantSkillNodeBase("ChangePanelMaxSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle
