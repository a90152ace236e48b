#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

namespace Battle {

// All that the dead enemies have left behind.
class DropAggregateNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "DropAggregateNode";
    DropAggregateNode() : NodeBase(kTypeName) {}
};

}  // namespace Battle
