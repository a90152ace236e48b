/*
 * A layer that is both the target of its effects and the listener of their callback, and passes
 * its frame time to the effect manager.
 */
#pragma once

#include "libs/framework/Battle/Effect/EffectNode.h"
#include "platform/engine/node/Layer.h"

namespace engine {
class Scene;
}

namespace Drelm::Framework::Battle::Effect {

// A sequence of effects to look at.
class EffectTestScene : public engine::Layer, public CallbackEffectListener {
public:
    static engine::Scene* scene();
    bool init() override;
    void update(float seconds) override;
    void OnEffectCallback(CallbackEffect* effect) override;
};

}  // namespace Drelm::Framework::Battle::Effect
