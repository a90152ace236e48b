#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

namespace Battle {

// Counts what happens in the battle.
class StatisticNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "StatisticNode";
    StatisticNode() : NodeBase(kTypeName) {}

    void calcFailedScore() {}   // of a battle that is given up
    void decideTurnResult() {}  // closes the turn's figures
};

}  // namespace Battle
