#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "charge_panel": lays a panel on the board that, once it has gathered "val" panels of its colour, sets off
// the skill "skill_id".
class ChargePanelSkillNode : public EnchantSkillNodeBase {
public:
    ChargePanelSkillNode() : EnchantSkillNodeBase("ChargePanelSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle
