#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "laser": the party shoots a beam over the board. It breaks all panels that it hits, but for some kinds.
// Without a place of its own the player aims.
class LaserSkillNode : public EnchantSkillNodeBase {
public:
    LaserSkillNode() : EnchantSkillNodeBase("LaserSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle
