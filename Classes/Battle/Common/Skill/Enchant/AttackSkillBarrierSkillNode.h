#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "barrier_attack_skill_color", "_tribe", "_type", "_common": an enemy guards others, or itself, against the
// skills of some units.
class AttackSkillBarrierSkillNode : public EnchantSkillNodeBase {
public:
    AttackSkillBarrierSkillNode() : EnchantSkillNodeBase("AttackSkillBarrierSkillNode") {}

    void invoke(CharacterNode* performer) override;
    // The key that names these units
    static const char* chooseTargetKey(const std::string& effect);
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle
