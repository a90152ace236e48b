/*
 * Declares the killer skill that goes by unit type; it supplies the test and the texts, while
 * target choice and damage are inherited.
 */
#pragma once

#include "Classes/Battle/Common/Skill/Attack/AntiDamageSkillNodeBase.h"

namespace Battle {

// "damage_anti_type": strong against a type of units.
class AntiUnitTypeDamageSkillNode : public AntiDamageSkillNodeBase {
public:
    AntiUnitTypeDamageSkillNode() : AntiDamageSkillNodeBase("AntiUnitTypeDamageSkillNode") {}

    bool isKillerTarget(CharacterNode* target) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle
