#pragma once

#include "platform/engine/node/Layer.h"

namespace Battle {

// What falls or drifts over the whole stage.
class BackgroundEffectLayer : public engine::Layer {};

}  // namespace Battle
