#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

namespace Battle {

// A skill of a unit or an enemy. Its effects are its children.
class SkillNodeBase : public NodeBase {
protected:
    using NodeBase::NodeBase;
};

}  // namespace Battle
