// What a frame of a battle costs with its drawing: at rest, under a banner, and while the greatest effects
// play. Run it with LP_NUM_THREADS=0 to see what one core takes for it.
#include "Classes/Battle/Common/Factory/BattleFactory.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/View/Effect/EffectLayer.h"
#include "Classes/Battle/View/Message/AnimationLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/debug/BattleFile.h"
#include "platform/engine/base/ReleasePool.h"
#include "platform/engine/drawing/GLPainter.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Application.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/View.h"

#include <GLES2/gl2.h>
#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>
#include <filesystem>
#include <vector>

namespace {

using namespace Battle;
using engine::Director;

const Size kScreen(640, 1136);

class Scene : public BattleSceneBase {
    void saveBackup() override {}
};

// Reading a pixel waits until all are there.
void waitForDrawing() {
    GLint target = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &target);
    engine::GLPainter::readPixels(static_cast<unsigned>(target), {0, 0, 1, 1});
}

void BattleDrawing_Frame(benchmark::State& state) {
    const std::string assets = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "assets/";
    engine::RunOptions options;
    options.offscreen = true;
    options.frameSize = kScreen;
    options.assetsDirectory = assets;
    if (!engine::prepare(options)) return state.SkipWithError("no EGL device");
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    BattleFactory::getInstance()->initNodeFactories();
    Director* director = Director::getInstance();
    director->setView(engine::View::create("battle"));
    director->getView()->setDesignSize(kScreen.width, kScreen.height);
    director->runWithScene(engine::Scene::create());
    director->stepFrame(1.0f / 60);
    {
        const bool withBanner = state.range(0) == 1;
        const char* effects[] = {"", "", "damage_all_red06", "damage_all_yellow06", "color_gain_blue"};
        const std::string effectId = effects[state.range(0)];
        // As the loading does for what the battle's units can do.
        if (!effectId.empty()) EffectResourceManager::getInstance()->preloadLwf(effectId);
        std::string problem;
        auto scene = engine::RefPtr<Scene>::adopt(new Scene);
        scene->initBattleScene(readBattleFile(assets + "battles/three_floors.json", problem).release(),
                               false);
        scene->loadResources([&] { director->getRunningScene()->addChild(scene); });
        do director->stepFrame(1.0f / 60);
        while (!scene->getBattleManager()->getCurrentState().isRunning(StateId::PlayerInput));
        director->drawFrame();  // the battle has been seen before anything happens
        engine::RefPtr<EffectLayer> effect;
        std::vector<double> frames;  // milliseconds of the processor
        for (auto _ : state) {
            const std::clock_t begin = std::clock();
            AnimationLayer* banners = scene->getAnimationLayer();
            if (withBanner && !banners->isRunning(AnimationLayer::BOSS))
                banners->startAnimation(AnimationLayer::BOSS);
            if (!effectId.empty() && (!effect || !effect->getParent())) {
                effect = EffectResourceManager::getInstance()->createEffectLayer(effectId);
                effect->setRemoveByComplete(true);
                effect->setPosition(320, 850);
                scene->addChild(effect, 1000);
            }
            director->stepFrame(1.0f / 60);
            director->drawFrame();  // without a window only the last one is
            waitForDrawing();
            frames.push_back(1000.0 * static_cast<double>(std::clock() - begin) / CLOCKS_PER_SEC);
        }
        state.counters["first"] = frames[0];
        std::sort(frames.begin(), frames.end());
        state.counters["longest"] = frames[frames.size() * 98 / 100];  // but for a few
        scene->removeFromParent();
    }
    director->resetForTest();
    engine::ReleasePool::drainUntilEmpty();
    engine::prepare({});  // what comes next draws nothing
}
BENCHMARK(BattleDrawing_Frame)->ArgName("show")->DenseRange(0, 4)->Unit(benchmark::kMillisecond);

}  // namespace
