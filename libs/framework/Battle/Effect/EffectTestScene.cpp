/*
 * Plays a fixed sequence on the layer itself and drives the shared effect manager from the layer's
 * frames. Init queues the sequence, the first update starts it, and the callback step reports back
 * to the layer through the log.
 */
#include "libs/framework/Battle/Effect/EffectTestScene.h"

#include "libs/framework/Battle/Effect/EffectManager.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/node/Scene.h"

namespace Drelm::Framework::Battle::Effect {
namespace {

constexpr const char* kLine = "#############################################";

void say(const char* text) {
    engine::log(engine::LogPriority::debug, "EffectTestScene", "%s", text);
}

}  // namespace

engine::Scene* EffectTestScene::scene() {
    engine::Scene* scene = engine::Scene::create();
    auto* layer = new EffectTestScene;
    if (layer->init()) scene->addChild(layer);
    // Gives up the reference from new: the scene keeps its own, and after a failed init the layer
    // is freed here.
    layer->release();
    return scene;
}

bool EffectTestScene::init() {
    if (!Layer::init()) return false;
    say(kLine);
    say("# EffectTestScene::init");
    scheduleUpdate();

    auto* sequence = new SequentialEffect;
    sequence->AddEffect(new DelayTimeEffect(2));
    sequence->AddEffect(
        new ParticleEffect("ExplodingRing.plist", {100, 0}, 5, ParticleEffect::kDurationOfFile));
    // The callback comes after about 2 + 5 + 4 = 11 seconds, and the particles appear at (100 +
    // 100, 200 + 0).
    sequence->AddEffect(new DelayTimeEffect(4));
    sequence->AddEffect(new CallbackEffect(this));
    sequence->AddEffect(new DelayTimeEffect(20));
    EffectManager::GetInstance()->StartEffect(sequence, this, {100, 200});

    say("# EffectTestScene::init End");
    say(kLine);
    return true;
}

void EffectTestScene::update(float seconds) {
    // Nothing else should update the manager meanwhile, or effects would run too fast.
    EffectManager::GetInstance()->Update(seconds);
}

void EffectTestScene::OnEffectCallback(CallbackEffect* effect) {
    say("CallBack");
}

}  // namespace Drelm::Framework::Battle::Effect
