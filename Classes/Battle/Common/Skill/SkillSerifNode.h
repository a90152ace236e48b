#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/Battle/Node/NodeBase.h"

namespace Battle {

// A line that a unit speaks with its skill.
class SkillSerifNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "SkillSerifNode";
    SkillSerifNode() : NodeBase(kTypeName) {}

    std::string getSerifId() const { return GetModel() ? GetModel()->GetValue<std::string>("serifId") : ""; }
};

}  // namespace Battle
