#include "Classes/View/Title/SplashScene.h"

#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Title/TitleView.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/View/FrameRate/FrameRateManager.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

namespace {

constexpr float kSeconds = 1.2f;
constexpr float kFastDevices = 19;  // from this version of the platform on

void setFrameRatePolicy() {
    using Quorvane::FrameRate;
    using Quorvane::FrameRateManager;
    auto* manager = FrameRateManager::getInstance();
    if (FrameRateManager::isDynamicFrameRateSupported()) {
        manager->setMinimumFrameRate(FrameRate::withFramesPerSecond(15));
        manager->setMaximumFrameRate(FrameRate::withFramesPerSecond(60));
        return;
    }
    const bool fast = Quorvane::Internal::DeviceWrapper::getDeviceVersion() >= kFastDevices;
    manager->setFixedFrameRate(FrameRate::withFramesPerSecond(fast ? 60 : 30));
}

}  // namespace

Scene* SplashScene::createScene() {
    Scene* scene = Scene::create();
    if (SplashScene* layer = create()) scene->addChild(layer);
    return scene;
}

SplashScene* SplashScene::create() {
    auto* layer = new SplashScene;
    if (!layer->init()) {
        delete layer;
        return nullptr;
    }
    layer->autorelease();
    return layer;
}

bool SplashScene::init() {
    if (!initWithColor(engine::Color4B(255, 255, 255, 255))) return false;
    if (auto* picture = engine::Sprite::create("SequenceEffect/splash/drelm_splash_tate_00000.png")) {
        picture->setPosition(Vec2(engine::Director::getInstance()->getWinSize() / 2));
        addChild(picture);
    }
    runAction(engine::Sequence::create(engine::DelayTime::create(kSeconds), engine::CallFunc::create([] {
                                           setFrameRatePolicy();
                                           engine::Director::getInstance()->replaceScene(
                                               engine::FadeTransition::create(
                                                   0.5f, MainScene::scene(engine::make<TitleView>(), true)));
                                       })));
    return true;
}
