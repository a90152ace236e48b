#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "status_panel": panels of some kinds and colours strengthen or weaken their units' friends when the units
// break them.
class StatusPanelSkillNode : public EnchantSkillNodeBase {
public:
    StatusPanelSkillNode() : EnchantSkillNodeBase("StatusPanelSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;

private:
    std::string getBlockTargetDescription() const;
};

}  // namespace Battle
