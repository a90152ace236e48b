#pragma once

#include "Classes/Battle/Common/Skill/SkillNodeBase.h"

namespace Battle {

// A skill that works by itself while its conditions hold.
class AbilitySkillNodeBase : public SkillNodeBase {
public:
    static constexpr const char* kTypeName = "AbilitySkillNodeBase";
    AbilitySkillNodeBase() : SkillNodeBase(kTypeName) {}
};

}  // namespace Battle
