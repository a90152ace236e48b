#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

namespace Battle {

// A status of the node that is its parent.
class StatusNodeBase : public NodeBase {
public:
    static constexpr const char* kTypeName = "StatusNodeBase";
    explicit StatusNodeBase(const char* type = kTypeName) : NodeBase(type) {}
};

}  // namespace Battle
