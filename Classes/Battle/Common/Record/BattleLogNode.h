#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

namespace Battle {

// One entry of the battle's log.
class BattleLogNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "BattleLogNode";
    BattleLogNode() : NodeBase(kTypeName) {}
};

}  // namespace Battle
