#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

namespace Battle {

// What an enemy leaves behind.
class DropNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "DropNode";
    DropNode() : NodeBase(kTypeName) {}
};

}  // namespace Battle
