#pragma once

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// "nothing", and every word that isn't known: such a text shows up when it is described.
class DoNothingSkillNode : public SkillFactorNode {
public:
    DoNothingSkillNode() : SkillFactorNode("DoNothingSkillNode") {}

    std::string getDescription(SkillCategory category) const override {
        SkillDescriptionEncode::allowOnly(SkillCategory::Enemy, category);
        return "";
    }
};

}  // namespace Battle
