#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "attack_command": the targets join in the party's attacks, with a share of their strength.
class AllAttackCommandSkillNode : public EnchantSkillNodeBase {
public:
    explicit AllAttackCommandSkillNode(const char* type = "AllAttackCommandSkillNode")
        : EnchantSkillNodeBase(type) {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

// "enhance_attack_command": its status also strengthens the unit in front.
class EnhanceAllAttackCommandSkillNode : public AllAttackCommandSkillNode {
public:
    EnhanceAllAttackCommandSkillNode() : AllAttackCommandSkillNode("EnhanceAllAttackCommandSkillNode") {}
};

}  // namespace Battle
