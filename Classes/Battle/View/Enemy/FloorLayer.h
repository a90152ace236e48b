#pragma once

#include "platform/engine/node/Layer.h"

#include <vector>

namespace Battle {

class EnemyLayer;
class FloorNode;

// The enemies of a floor.
class FloorLayer : public engine::Layer {
public:
    static FloorLayer* create(FloorNode* floor);

    FloorNode* getFloorNode() const { return floorNode; }
    const std::vector<EnemyLayer*>& getEnemyLayers() const { return enemyLayers; }
    virtual bool isAllHiddenLayer() const;  // also when there are none
    virtual void onContinuePlayBossBattleBgm() {}

private:
    FloorNode* floorNode = nullptr;
    std::vector<EnemyLayer*> enemyLayers;  // children
};

}  // namespace Battle
