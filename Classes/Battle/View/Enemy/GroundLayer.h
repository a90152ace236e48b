#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

namespace Battle {

// The ground under the enemies, and the walk to the next floor.
class GroundLayer : public engine::Layer {
public:
    virtual void setBattleFieldDiskPos(Vec2 position) {}
    virtual void setTelopPos(Vec2 position) {}
    virtual void setParticlesPos(Vec2 position) {}
    virtual Node* getBattleFieldDisk() const { return nullptr; }
};

}  // namespace Battle
