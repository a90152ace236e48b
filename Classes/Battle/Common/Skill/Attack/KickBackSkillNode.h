#pragma once

#include "Classes/Battle/Common/Skill/Attack/AttackSkillBaseNode.h"

namespace Battle {

// "damage_anger": the fewer hit points its side has left, the harder the blow. "val1" counts above 80
// percent, "val5" up to 20.
class KickBackSkillNode : public AttackSkillBaseNode {
public:
    explicit KickBackSkillNode(const char* type = "KickBackSkillNode") : AttackSkillBaseNode(type) {}

    long long onCalcSkillAttackValue(CharacterNode* performer) override { return findDamage(performer); }
    virtual long long findDamage(CharacterNode* performer);
    void onExecuteDamageFixed(CharacterNode* performer, Targets targets, AttackFunction attack) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;

protected:
    int findAttackColor(CharacterNode*) const override { return findAttribute(); }
};

}  // namespace Battle
