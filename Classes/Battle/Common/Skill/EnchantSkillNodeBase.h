#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// An effect that puts a status on somebody.
class EnchantSkillNodeBase : public SkillFactorNode {
public:
    explicit EnchantSkillNodeBase(const char* type = "EnchantSkillNodeBase") : SkillFactorNode(type) {}
};

}  // namespace Battle
