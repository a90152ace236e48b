#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

namespace Battle {

// The stage being played. Its floors are its children.
class AreaNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "AreaNode";
    AreaNode() : NodeBase(kTypeName) {}
};

}  // namespace Battle
