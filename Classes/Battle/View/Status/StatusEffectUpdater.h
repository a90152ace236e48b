#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "platform/engine/Names.h"
#include "platform/engine/base/Geometry.h"
#include "platform/engine/base/Ref.h"

#include <vector>

namespace Battle {

// Plays the animations of the statuses on a unit or enemy, over its layer. Has none yet.
class StatusEffectUpdater : public engine::Ref {
public:
    StatusEffectUpdater(engine::Node* parent, engine::Vec2 position) : parent(parent), position(position) {}

    void addNode(NodeBase* node) { nodes.push_back(node); }
    virtual void updateStatus() {}
    virtual void setEffectVisible(bool on) { isVisible = on; }

protected:
    engine::Node* parent;  // it owns this
    engine::Vec2 position;
    std::vector<NodeBase*> nodes;
    bool isVisible = true;
};

}  // namespace Battle
