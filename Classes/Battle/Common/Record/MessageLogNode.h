#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

namespace Battle {

// A line that the player can read again.
class MessageLogNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "MessageLogNode";
    MessageLogNode() : NodeBase(kTypeName) {}
};

}  // namespace Battle
