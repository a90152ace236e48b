#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

namespace Battle {

// The board as the rules see it.
class PuzzleNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "PuzzleNode";
    PuzzleNode() : NodeBase(kTypeName) {}
};

}  // namespace Battle
