#pragma once

#include "libs/framework/Battle/State.h"
#include "platform/engine/node/Layer.h"

namespace Battle {

class AreaNode;
class FloorLayer;
class FloorNode;

// Where the enemies stand.
class AreaLayer : public engine::Layer, public Drelm::Framework::Battle::IStateDelegate {
public:
    static AreaLayer* create(AreaNode* area);

    FloorLayer* getFloorLayer() const { return floorLayer; }  // null before the first floor
    void beginAppearEnemy();
    void setNextEnemy(FloorNode* floor);

private:
    AreaNode* areaNode = nullptr;
    FloorLayer* floorLayer = nullptr;  // a child
};

}  // namespace Battle
