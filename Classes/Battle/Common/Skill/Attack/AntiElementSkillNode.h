#pragma once

#include "Classes/Battle/Common/Skill/Attack/AntiDamageSkillNodeBase.h"

namespace Battle {

// "damage_anti_color": strong against a colour. The blow has its performer's.
class AntiElementSkillNode : public AntiDamageSkillNodeBase {
public:
    AntiElementSkillNode() : AntiDamageSkillNodeBase("AntiElementSkillNode") {}

    bool isKillerTarget(CharacterNode* target) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;

protected:
    int findAttackColor(CharacterNode* performer) const override { return colorOf(performer); }
};

}  // namespace Battle
