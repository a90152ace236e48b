#pragma once

#include "platform/engine/node/Layer.h"

namespace Battle {

// The stage above the board, with the enemies.
class BattleLayer : public engine::Layer {};

}  // namespace Battle
