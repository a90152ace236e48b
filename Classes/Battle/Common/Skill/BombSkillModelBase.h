#pragma once

#include "Classes/Battle/Common/Skill/SkillModelBase.h"

namespace Battle {

// The skill that a unit's crash panel lets off.
class BombSkillModelBase : public SkillModelBase {
public:
    static constexpr const char* kTypeName = "BombSkillModelBase";
    BombSkillModelBase() : SkillModelBase(kTypeName) {}
};

}  // namespace Battle
