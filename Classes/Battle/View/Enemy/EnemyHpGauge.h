#pragma once

#include "platform/engine/node/Layer.h"

namespace Battle {

// An enemy's hit points.
class EnemyHpGauge : public engine::Layer {
public:
    // Down to what the enemy has now; 0 seconds: at once.
    virtual void startDecreaseDamageAnimation(float seconds) {}
};

}  // namespace Battle
