#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

namespace Battle {

// A fighter: a unit or an enemy. Its skills and statuses are its children.
class CharacterNode : public NodeBase {
protected:
    using NodeBase::NodeBase;
};

}  // namespace Battle
