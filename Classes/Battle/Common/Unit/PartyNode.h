#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

namespace Battle {

// The party. Its units are its children.
class PartyNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "PartyNode";
    PartyNode() : NodeBase(kTypeName) {}
};

}  // namespace Battle
