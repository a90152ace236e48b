#pragma once

#include "Classes/Battle/Common/Skill/SkillModelBase.h"

namespace Battle {

// The active skill of a unit.
class UnitSkillModelBase : public SkillModelBase {
public:
    static constexpr const char* kTypeName = "UnitSkillModelBase";
    UnitSkillModelBase() : SkillModelBase(kTypeName) {}
    void InitModelParams() override;
};

}  // namespace Battle
