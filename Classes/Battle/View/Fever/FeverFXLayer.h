#pragma once

#include "platform/engine/node/Layer.h"

namespace Battle {

// Over everything while the fever lasts: the time left, and what the taps broke.
class FeverFXLayer : public engine::Layer {
public:
    // After each tap: the panels that attack, and those that heal.
    virtual void setBlockBreackCount(float attack, float heal) {}
};

}  // namespace Battle
