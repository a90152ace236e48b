#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

// A line that a unit speaks with its skill.
class SkillSerifModel : public Model {
public:
    static constexpr const char* kTypeName = "SkillSerifModel";
    SkillSerifModel() : Model(kTypeName) {}
    void InitModelParams() override;
};

}  // namespace Battle
