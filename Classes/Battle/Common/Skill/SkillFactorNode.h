#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

namespace Battle {

// An effect of a skill. This one does nothing.
class SkillFactorNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "SkillFactorNode";
    explicit SkillFactorNode(const char* type = kTypeName) : NodeBase(type) {}
};

}  // namespace Battle
