/*
 * Declares the killer skill that goes by tribe; it supplies the test and the texts, while target
 * choice and damage are inherited.
 */
#pragma once

#include "Classes/Battle/Common/Skill/Attack/AntiDamageSkillNodeBase.h"

namespace Battle {

// "damage_anti_tribe": strong against a tribe.
class AntiUnitTribeDamageSkillNode : public AntiDamageSkillNodeBase {
public:
    AntiUnitTribeDamageSkillNode() : AntiDamageSkillNodeBase("AntiUnitTribeDamageSkillNode") {}

    bool isKillerTarget(CharacterNode* target) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle
