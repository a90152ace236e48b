#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "set_background": another background, for as long as its status lasts.
class SetBackgroundSkillNode : public EnchantSkillNodeBase {
public:
    SetBackgroundSkillNode() : EnchantSkillNodeBase("SetBackgroundSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle
