#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <string>
#include <vector>

struct BurstBlockInfo;

namespace Battle {

// Shows what happens in the battle, over the board and the enemies.
class BattleEffectLayer : public engine::Layer {
public:
    // Explosions on the board, with shots that fly at the party; a target of -1 is the whole party.
    virtual void startExplosionTimeBombShot(Vec2 worldPosition, int target) {}
    virtual void startExplosionPoisonShot(Vec2 worldPosition, int target) {}
    virtual void startExplosionBombBlockAnimation(Vec2 worldPosition, int unitIndex) {}  // a crash panel

    // Something waits to be shown. The board's skills wait for it.
    virtual bool isEffectRunning() const { return false; }
    // An effect of this name over the board. Both functions are called, also for an unknown name: at its hit,
    // and at its end.
    virtual void showBlockChangeEffect(const std::string& name, std::function<void()> onHit,
                                       std::function<void()> onEnd) {
        if (onHit) onHit();
        if (onEnd) onEnd();
    }
    // Panels whose time is up hit the party. The damage is only shown.
    virtual void explosionTimeBombBlock(int damage, const std::vector<BurstBlockInfo>& bombs,
                                        std::function<void()> onEnd) {
        if (onEnd) onEnd();
    }
};

}  // namespace Battle
