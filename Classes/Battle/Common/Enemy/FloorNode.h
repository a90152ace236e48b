#pragma once

#include "Classes/Battle/Common/Enemy/EnemyNode.h"

namespace Battle {

// One floor of a stage, with its enemies.
class FloorNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "FloorNode";
    FloorNode() : NodeBase(kTypeName) {}

    int getIndex() const { return GetModel()->GetValue<int>("floor_index"); }
    bool isBossFloor() const { return GetModel()->GetValue<int>("is_boss_floor") != 0; }
    std::vector<EnemyNode*> getEnemies() const { return GetChildren<EnemyNode>(); }
    bool isEnemyAllDead() const;
    bool isCurrentStateHpEmptyEnemy() const;  // at least one has emptied the gauge of its form
};

}  // namespace Battle
