#pragma once

#include "Classes/Battle/Common/Skill/SkillNodeBase.h"

namespace Battle {

// A skill of an enemy.
class EnemySkillNodeBase : public SkillNodeBase {
public:
    static constexpr const char* kTypeName = "EnemySkillNodeBase";
    EnemySkillNodeBase() : SkillNodeBase(kTypeName) {}
};

}  // namespace Battle
