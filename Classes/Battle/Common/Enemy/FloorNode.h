#pragma once

#include "Classes/Battle/Common/Enemy/EnemyNode.h"

namespace Battle {

// One floor of a stage, with its enemies.
class FloorNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "FloorNode";
    FloorNode() : NodeBase(kTypeName) {}

    int getIndex() const { return GetModel()->GetValue<int>("floor_index"); }
    std::vector<EnemyNode*> getEnemies() const { return GetChildren<EnemyNode>(); }
};

}  // namespace Battle
