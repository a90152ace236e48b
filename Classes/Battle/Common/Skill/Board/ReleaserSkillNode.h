#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "releaser": all protected panels are free again. With "enemy" as its target no more of them come down,
// either.
class ReleaserSkillNode : public EnchantSkillNodeBase {
public:
    ReleaserSkillNode() : EnchantSkillNodeBase("ReleaserSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle
