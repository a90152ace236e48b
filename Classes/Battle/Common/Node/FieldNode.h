#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

namespace Battle {

// The ground on which both sides stand: the statuses that act on all of it are its children.
class FieldNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "FieldNode";
    FieldNode() : NodeBase(kTypeName) {}
};

}  // namespace Battle
