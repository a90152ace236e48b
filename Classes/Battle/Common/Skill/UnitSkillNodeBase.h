#pragma once

#include "Classes/Battle/Common/Skill/SkillNodeBase.h"

namespace Battle {

// The active skill of a unit.
class UnitSkillNodeBase : public SkillNodeBase {
public:
    static constexpr const char* kTypeName = "UnitSkillNodeBase";
    UnitSkillNodeBase() : SkillNodeBase(kTypeName) {}
};

}  // namespace Battle
