#pragma once

#include "Classes/Battle/Common/Skill/SkillModelBase.h"

namespace Battle {

// A skill that works by itself while its conditions hold: of a unit, a weapon, a leader ...
class AbilitySkillModelBase : public SkillModelBase {
public:
    static constexpr const char* kTypeName = "AbilitySkillModelBase";
    explicit AbilitySkillModelBase(const char* type = kTypeName) : SkillModelBase(type) {}
    void InitModelParams() override;
};

}  // namespace Battle
