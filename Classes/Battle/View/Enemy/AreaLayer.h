#pragma once

#include "libs/framework/Battle/State.h"
#include "platform/engine/node/Layer.h"

namespace engine {
class ParticleSystem;
}

namespace Battle {

class AreaNode;
class FloorLayer;
class FloorNode;

// Where the enemies stand: those of the current floor.
class AreaLayer : public engine::Layer, public Drelm::Framework::Battle::IStateDelegate {
public:
    static AreaLayer* create(AreaNode* area);  // null: no enemies will come

    FloorLayer* getFloorLayer() const { return floorLayer; }  // null before the first floor
    // Behind the enemies while a board skill acts.
    engine::ParticleSystem* getAttackBackParticle() const { return attackBackParticle; }
    void beginAppearEnemy();
    void setNextEnemy(FloorNode* floor);
    void onEndPartyAttack();
    bool init(AreaNode* area);

private:
    AreaNode* areaNode = nullptr;
    FloorLayer* floorLayer = nullptr;  // children
    engine::ParticleSystem* attackBackParticle = nullptr;
};

}  // namespace Battle
