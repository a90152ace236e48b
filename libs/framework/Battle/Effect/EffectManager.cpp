/*
 * Effects pass through two lists: StartEffect only queues them, and Update starts the queue, then
 * updates all that run and drops those that are over. An effect therefore gets its first Update in
 * the same call that starts it.
 */
#include "libs/framework/Battle/Effect/EffectManager.h"

#include "libs/framework/Battle/Effect/EffectNode.h"
#include "platform/engine/node/Node.h"

#include <algorithm>

namespace Drelm::Framework::Battle::Effect {

EffectManager* EffectManager::manager = nullptr;

EffectManager* EffectManager::GetInstance() {
    if (!manager) manager = new EffectManager;
    return manager;
}

EffectManager::EffectManager() = default;
EffectManager::~EffectManager() = default;

void EffectManager::StartEffect(EffectNode* effect, engine::Node* target, engine::Vec2 position) {
    awaiting.push_back({target, position, std::unique_ptr<EffectNode>(effect)});
}

void EffectManager::Update(float seconds) {
    StartAwaitingEffects();
    UpdateEffects(seconds);
}

void EffectManager::StartAwaitingEffects() {
    // Those that a callback hands over meanwhile start at the next update.
    for (Entry& next : std::exchange(awaiting, {})) {
        next.effect->Start(next.target, next.position);
        // One that ended inside Start is deleted here with the emptied queue.
        if (next.effect->IsRunning()) running.push_back(std::move(next));
    }
}

void EffectManager::UpdateEffects(float seconds) {
    // A callback may start effects during this loop, since that only touches the queue.
    for (Entry& entry : running) entry.effect->Update(seconds);
    auto isOver = [](const Entry& entry) { return !entry.effect->IsRunning(); };
    running.erase(std::remove_if(running.begin(), running.end(), isOver), running.end());
}

}  // namespace Drelm::Framework::Battle::Effect
