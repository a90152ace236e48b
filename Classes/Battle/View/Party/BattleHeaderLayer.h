#pragma once

#include "platform/engine/node/Layer.h"

namespace Battle {

// At the top: points, finds, and in raids the turns left.
class BattleHeaderLayer : public engine::Layer {
public:
    virtual void updateRaidTurnLabel() {}
};

}  // namespace Battle
