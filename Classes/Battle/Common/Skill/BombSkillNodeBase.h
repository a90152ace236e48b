#pragma once

#include "Classes/Battle/Common/Skill/SkillNodeBase.h"

namespace Battle {

// The skill that a unit's crash panel lets off.
class BombSkillNodeBase : public SkillNodeBase {
public:
    static constexpr const char* kTypeName = "BombSkillNodeBase";
    BombSkillNodeBase() : SkillNodeBase(kTypeName) {}
};

}  // namespace Battle
