/*
 * Walks the visible nodes of the running scene each frame and raises one registered rate to what
 * the emitters with live particles need. The walk stops once the maximum is reached, as
 * FrameRateManager would cut off more anyway.
 */
#include "libs/Quorvane/View/FrameRate/FrameRateNodeManager.h"

#include "libs/Quorvane/View/FrameRate/FrameRateManager.h"
#include "platform/engine/effect/ParticleSystem.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

namespace Quorvane {

FrameRateNodeManager::FrameRateNodeManager() {
    FrameRateManager::getInstance()->add(&needed);
}

FrameRateNodeManager::~FrameRateNodeManager() {
    enableFrameRateAdjustments(false);
}

void FrameRateNodeManager::enableFrameRateAdjustments(bool on) {
    engine::Scheduler* scheduler = engine::Director::getInstance()->getScheduler();
    if (on)
        scheduler->scheduleUpdate(this, 0, false);
    else
        scheduler->unscheduleUpdate(this);
}

void FrameRateNodeManager::update(float) {
    needed.setInvalid();
    if (const engine::Node* scene = engine::Director::getInstance()->getRunningScene()) walkNodes(scene);
}

void FrameRateNodeManager::walkNodes(const engine::Node* node) {
    inspect(node);
    for (const engine::Node* child : node->getChildren()) {
        // Tested before each child, so that the outer levels of the recursion end as well. An
        // invisible child is skipped with its whole branch.
        if (hasReachedMaximum()) return;
        if (child->isVisible()) walkNodes(child);
    }
}

void FrameRateNodeManager::inspect(const engine::Node* node) {
    auto* emitter = dynamic_cast<const engine::ParticleSystem*>(node);
    if (!emitter || emitter->getParticleCount() == 0) return;
    // One frame for each new particle: 40 a second ask for 40 frames per second.
    needed.increaseTo(FrameRate::withFramesPerSecond(emitter->getEmissionRate()));
    if (emitter->getEmitterMode() == 0)
        needed.increaseTo(FrameRate::bestForMovement(emitter->getSpeed(), emitter->getSpeed(), 1));
    else
        needed.increaseTo(FrameRateManager::getInstance()->getMaximumFrameRate());
}

bool FrameRateNodeManager::hasReachedMaximum() const {
    // An invalid rate compares as faster than the maximum and would end the walk at the first
    // child, hence the first test.
    return needed.isValid() && needed >= FrameRateManager::getInstance()->getMaximumFrameRate();
}

}  // namespace Quorvane
