// A frame of a lively scene: with the engine's own action manager, and with the game's at a fixed frame rate,
// which must cost nothing.
#include "libs/Quorvane/View/FrameRate/FrameRateManager.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Thread.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

#include <benchmark/benchmark.h>

using engine::Director;
using Quorvane::FrameRate;
using Quorvane::FrameRateManager;

namespace {

void stepFrames(benchmark::State& state, bool managed) {
    engine::setMainThread();
    engine::RefPtr<engine::Scene> scene = engine::Scene::create();
    for (int i = 0; i < 500; ++i) {
        engine::Node* node = engine::Node::create();
        node->runAction(engine::MoveBy::create(1e9f, engine::Vec2(100, 0)));
        scene->addChild(node);
    }
    Director::getInstance()->runWithScene(scene);
    if (managed) FrameRateManager::getInstance()->setFixedFrameRate(FrameRate::withFramesPerSecond(60));
    Director::getInstance()->stepFrame(1.0f / 60);
    for (auto _ : state) Director::getInstance()->stepFrame(1.0f / 60);
    Director::getInstance()->resetForTest();
}

void fixedRateFrame(benchmark::State& state) {
    stepFrames(state, true);
}
BENCHMARK(fixedRateFrame)->Unit(benchmark::kMicrosecond);

void fixedRatePlain(benchmark::State& state) {
    stepFrames(state, false);
}
BENCHMARK(fixedRatePlain)->Unit(benchmark::kMicrosecond);

}  // namespace
