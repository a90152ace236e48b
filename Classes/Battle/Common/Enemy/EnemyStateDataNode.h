#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/Battle/Node/NodeBase.h"

namespace Battle {

// A form of an enemy. Its skills are its children.
class EnemyStateDataNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "EnemyStateDataNode";
    EnemyStateDataNode() : NodeBase(kTypeName) {}

    long long getHp() const { return GetModel()->GetValue<long long>("hp"); }
};

}  // namespace Battle
