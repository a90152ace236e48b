#pragma once

#include "libs/framework/Battle/Node/NodeBase.h"

namespace Drelm::Framework::Battle::Node {

// The plainest status. The game's statuses have a base of their own.
class StatusNode : public NodeBase {
public:
    explicit StatusNode(const char* type) : NodeBase(type) {}
};

}  // namespace Drelm::Framework::Battle::Node
