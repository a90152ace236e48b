#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

namespace Battle {

// A floor of the stage. Its enemies are its children.
class FloorNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "FloorNode";
    FloorNode() : NodeBase(kTypeName) {}
};

}  // namespace Battle
