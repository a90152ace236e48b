#pragma once

#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "platform/engine/node/Layer.h"

namespace Battle {

// The balloon that praises a chain.
class ChainBonusLayer : public engine::Layer {
public:
    virtual void showColorBonus(BlockAttribute attribute) {}
    virtual void reservationExitBonus(float seconds) {}  // until it leaves
};

}  // namespace Battle
