#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "drop_virus": new panels may come down infected.
class DropVirusSkillNode : public EnchantSkillNodeBase {
public:
    DropVirusSkillNode() : EnchantSkillNodeBase("DropVirusSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle
