#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

namespace Battle {

// The statuses that shape the board, beside the party's hit points.
class PuzzleSkillsLayer : public engine::Layer {
public:
    static PuzzleSkillsLayer* create() { return engine::make<PuzzleSkillsLayer>(); }
    virtual void reloadData() {}
};

}  // namespace Battle
