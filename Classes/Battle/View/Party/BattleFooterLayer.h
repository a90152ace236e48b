#pragma once

#include "platform/engine/node/Layer.h"

namespace Battle {

// Below the board: the taps left and the fever gauge.
class BattleFooterLayer : public engine::Layer {
public:
    // The finger lies on a chain of so many panels; 0: too few to make a crash panel.
    virtual void onStartCrackPreview(int count) {}
    virtual void onEndCrackPreview() {}
};

}  // namespace Battle
