#pragma once

#include "Classes/Battle/Common/Skill/Heal/HealSkillBaseNode.h"

namespace Battle {

class EnemyNode;

// "heal_ratio", "heal_fix", "over_heal": heals the party, or those whom "target" names. An enemy heals
// itself.
class HealSkillNode : public HealSkillBaseNode {
public:
    enum HealMethod {
        Ratio = 0,  // a multiple of how well the unit heals
        Fix = 1,
        Over = 2,  // also beyond the maximum
    };
    explicit HealSkillNode(HealMethod method) : HealSkillBaseNode("HealSkillNode"), method(method) {}

    void invokeAbility(CharacterNode* performer) override;
    long long onCalcSkillHealValue(CharacterNode* performer) override;
    void onExecuteCureFixed(CharacterNode* performer, long long points) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;

    static int getIndex(EnemyNode* enemy);  // its place on the floor, from 0; -1 when it isn't there

private:
    void healTargets(CharacterNode* performer, long long points);
    Message* healMessage(const char* type, long long points);

    HealMethod method;
};

}  // namespace Battle
