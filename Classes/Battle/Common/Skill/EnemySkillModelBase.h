#pragma once

#include "Classes/Battle/Common/Skill/SkillModelBase.h"

namespace Battle {

// A skill of an enemy, with the rules by which the enemy chooses it: the values are those of its record in
// the master data.
class EnemySkillModelBase : public SkillModelBase {
public:
    static constexpr const char* kTypeName = "EnemySkillModelBase";
    EnemySkillModelBase() : SkillModelBase(kTypeName) {}
    void InitModelParams() override;
};

}  // namespace Battle
