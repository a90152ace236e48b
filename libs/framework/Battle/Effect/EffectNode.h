#pragma once

#include "platform/engine/base/Geometry.h"
#include "platform/engine/base/RefPtr.h"

#include <string>
#include <vector>

namespace engine {
class Node;
class ParticleSystem;
}  // namespace engine

namespace Drelm::Framework::Battle::Effect {

// Something to be seen for a while on a node. It runs from Start to End; whoever got it deletes it.
class EffectNode {
public:
    EffectNode() = default;
    virtual ~EffectNode() = default;
    EffectNode(const EffectNode&) = delete;
    EffectNode& operator=(const EffectNode&) = delete;

    virtual void Update(float seconds) {}
    virtual void Start(engine::Node* newTarget, engine::Vec2 newPosition);
    virtual void End() { running = false; }

    bool IsRunning() const { return running; }
    engine::Node* GetTarget() const { return target; }
    engine::Vec2 GetPos() const { return position; }

private:
    engine::Node* target = nullptr;
    engine::Vec2 position;
    bool running = false;
};

// One after the other. Owns them.
class SequentialEffect : public EffectNode {
public:
    ~SequentialEffect() override;
    void AddEffect(EffectNode* effect) { effects.push_back(effect); }
    void Start(engine::Node* target, engine::Vec2 position) override;
    void Update(float seconds) override;

private:
    void StartAt(int index);
    void CheckRunningAndPlayNext();

    std::vector<EffectNode*> effects;
    int current = -1;
};

// All at once; over with the longest. Owns them.
class ConcurrentEffect : public EffectNode {
public:
    ~ConcurrentEffect() override;
    void AddEffect(EffectNode* effect) { effects.push_back(effect); }
    void Start(engine::Node* target, engine::Vec2 position) override;
    void Update(float seconds) override;

private:
    std::vector<EffectNode*> effects;
};

class DelayTimeEffect : public EffectNode {
public:
    explicit DelayTimeEffect(float seconds) : secondsLeft(seconds) {}
    void Update(float seconds) override;

private:
    float secondsLeft;
};

// Particles on the target, `offset` away from the position. They are gone with the effect.
class ParticleEffect : public DelayTimeEffect {
public:
    static constexpr float kDurationOfFile = -1;

    ParticleEffect(const std::string& file, engine::Vec2 offset, float seconds, float particleDuration);
    ~ParticleEffect() override;
    void Start(engine::Node* target, engine::Vec2 position) override;

private:
    engine::RefPtr<engine::ParticleSystem> particles;
    engine::Vec2 offset;
};

class CallbackEffect;

class CallbackEffectListener {
public:
    virtual ~CallbackEffectListener() = default;
    virtual void OnEffectCallback(CallbackEffect* effect) = 0;
};

// Tells the listener that its turn has come, and is over.
class CallbackEffect : public EffectNode {
public:
    explicit CallbackEffect(CallbackEffectListener* listener) : listener(listener) {}
    void Start(engine::Node* target, engine::Vec2 position) override;

private:
    CallbackEffectListener* listener;
};

}  // namespace Drelm::Framework::Battle::Effect
