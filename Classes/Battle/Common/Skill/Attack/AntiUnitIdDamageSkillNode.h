/*
 * Declares the killer skill that tells its targets by unit id or base id; only the test, the ids
 * and the texts are its own.
 */
#pragma once

#include "Classes/Battle/Common/Skill/Attack/AntiDamageSkillNodeBase.h"

namespace Battle {

// "damage_anti_id": strong against one unit, or all of its evolutions.
class AntiUnitIdDamageSkillNode : public AntiDamageSkillNodeBase {
public:
    AntiUnitIdDamageSkillNode() : AntiDamageSkillNodeBase("AntiUnitIdDamageSkillNode") {}

    bool isKillerTarget(CharacterNode* target) override;

    // Both ids can be overridden; an override has to keep 0 for "not given", as isKillerTarget
    // skips an id of 0.
    virtual int getTargetUnitId() const { return whole("target_unit_id"); }
    virtual int getTargetBaseId() const { return whole("target_base_id"); }
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle
