#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "damage_barrier": walls that take the hits on units, until they break.
class DamageBarrierSkillNode : public EnchantSkillNodeBase {
public:
    DamageBarrierSkillNode() : EnchantSkillNodeBase("DamageBarrierSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle
