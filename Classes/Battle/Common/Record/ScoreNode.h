#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

namespace Battle {

// The points of one floor.
class ScoreNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "ScoreNode";
    ScoreNode() : NodeBase(kTypeName) {}
};

}  // namespace Battle
