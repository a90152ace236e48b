#pragma once

#include "platform/engine/base/Geometry.h"
#include "platform/engine/base/RefPtr.h"

#include <memory>
#include <vector>

namespace engine {
class Node;
}

namespace Drelm::Framework::Battle::Effect {

class EffectNode;

// Starts and updates effects, and deletes them when they are over. One for the process; somebody must call
// its Update each frame.
class EffectManager {
public:
    static EffectManager* GetInstance();
    EffectManager();
    virtual ~EffectManager();

    // At the next Update. The target is kept until the effect is over.
    void StartEffect(EffectNode* effect, engine::Node* target, engine::Vec2 position);
    void Update(float seconds);

private:
    struct Entry {
        engine::RefPtr<engine::Node> target;
        engine::Vec2 position;
        std::unique_ptr<EffectNode> effect;  // goes before its target
    };
    void StartAwaitingEffects();
    void UpdateEffects(float seconds);

    static EffectManager* manager;
    std::vector<Entry> awaiting, running;
};

}  // namespace Drelm::Framework::Battle::Effect
