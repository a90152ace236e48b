/*
 * Effects mark themselves as running in Start and as over in End, and their owner polls IsRunning.
 * The two composites start their parts and pass updates down, so they can be nested. The others
 * end by elapsed time or, for the callback, within Start.
 */
#include "libs/framework/Battle/Effect/EffectNode.h"

#include "platform/engine/effect/ParticleSystem.h"

#include <algorithm>

namespace Drelm::Framework::Battle::Effect {

void EffectNode::Start(engine::Node* newTarget, engine::Vec2 newPosition) {
    target = newTarget;
    position = newPosition;
    running = true;
}

SequentialEffect::~SequentialEffect() {
    for (EffectNode* effect : effects) delete effect;
}

void SequentialEffect::Start(engine::Node* target, engine::Vec2 position) {
    EffectNode::Start(target, position);
    // StartAt needs a first element, so an empty sequence is over at once.
    if (effects.empty()) {
        End();
    } else {
        StartAt(0);
    }
}

void SequentialEffect::StartAt(int index) {
    current = index;
    effects[static_cast<std::size_t>(index)]->Start(GetTarget(), GetPos());
    // A part may end within its own Start. Then the next one starts in the same call, and so on
    // until one keeps running or the list ends.
    CheckRunningAndPlayNext();
}

void SequentialEffect::CheckRunningAndPlayNext() {
    if (!IsRunning() || effects[static_cast<std::size_t>(current)]->IsRunning()) return;
    if (current + 1 < static_cast<int>(effects.size())) {
        StartAt(current + 1);
    } else {
        End();
    }
}

void SequentialEffect::Update(float seconds) {
    if (!IsRunning()) return;
    effects[static_cast<std::size_t>(current)]->Update(seconds);
    CheckRunningAndPlayNext();
}

ConcurrentEffect::~ConcurrentEffect() {
    for (EffectNode* effect : effects) delete effect;
}

void ConcurrentEffect::Start(engine::Node* target, engine::Vec2 position) {
    EffectNode::Start(target, position);
    for (EffectNode* effect : effects) effect->Start(target, position);
}

void ConcurrentEffect::Update(float seconds) {
    if (!IsRunning()) return;
    for (EffectNode* effect : effects) {
        if (effect->IsRunning()) effect->Update(seconds);
    }
    // The end is noticed only here, so even an empty group lasts until its first update.
    if (std::none_of(effects.begin(), effects.end(), [](EffectNode* effect) { return effect->IsRunning(); }))
        End();
}

void DelayTimeEffect::Update(float seconds) {
    // A delay of 2 with steps of 0.75 leaves 1.25, 0.5, then -0.25 and ends. The surplus isn't
    // passed on to the next effect.
    secondsLeft -= seconds;
    if (secondsLeft <= 0) End();
}

ParticleEffect::ParticleEffect(const std::string& file, engine::Vec2 offset, float seconds,
                               float particleDuration)
    : DelayTimeEffect(seconds), particles(engine::ParticleSystem::create(file)), offset(offset) {
    // A negative duration leaves the one from the file.
    if (particles && particleDuration >= 0) particles->setDuration(particleDuration);
}

ParticleEffect::~ParticleEffect() {
    // The target holds the particles as its child too, so dropping the reference alone would leave
    // them visible.
    if (particles) particles->removeFromParent();
}

void ParticleEffect::Start(engine::Node* target, engine::Vec2 position) {
    EffectNode::Start(target, position);
    if (!particles) return;
    particles->setPosition(position + offset);
    target->addChild(particles);
}

void CallbackEffect::Start(engine::Node* target, engine::Vec2 position) {
    EffectNode::Start(target, position);
    // Called before End, so a sequence moves on only after the listener has returned.
    listener->OnEffectCallback(this);
    End();
}

}  // namespace Drelm::Framework::Battle::Effect
