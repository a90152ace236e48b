#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

namespace Battle {

// Shows what happens in the battle, over the board and the enemies.
class BattleEffectLayer : public engine::Layer {
public:
    // Explosions on the board, with shots that fly at the party; a target of -1 is the whole party.
    virtual void startExplosionTimeBombShot(Vec2 worldPosition, int target) {}
    virtual void startExplosionPoisonShot(Vec2 worldPosition, int target) {}
};

}  // namespace Battle
