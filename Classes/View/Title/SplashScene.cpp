#include "Classes/View/Title/SplashScene.h"

#include "Classes/Battle/View/Effect/CCAnimationSprite.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Title/TitleView.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/FrameRate/FrameRateManager.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/SpriteFrame.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

using engine::CallFunc;
using engine::DelayTime;
using engine::Sequence;
using engine::SpriteFrame;
using engine::SpriteFrameCache;

namespace {

constexpr int kFrames = 30;
constexpr char kPattern[] = "drelm_splash_tate_%05d.png";
constexpr float kFastDevices = 19;  // from this version of the platform on

std::string nameOf(int frame) {
    return Quorvane::Number::format(frame, kPattern);
}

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
    return engine::make<SplashScene>();
}

bool SplashScene::init() {
    constexpr float kWait = 0.2f, kPlay = 1;
    if (!initWithColor(engine::Color4B(255, 255, 255, 255))) return false;
    for (int i = 0; i < kFrames; ++i) {
        auto* frame = SpriteFrame::create("SequenceEffect/splash/" + nameOf(i), Rect(0, 0, 640, 1136));
        if (frame) SpriteFrameCache::getInstance()->addSpriteFrame(frame, nameOf(i));
    }
    auto* animation = CCAnimationSprite::create(kPattern, 0, kFrames - 1, 30);
    animation->setAnchorPoint(Vec2(0.5f, 0.5f));
    animation->setPosition(Vec2(engine::Director::getInstance()->getWinSize() / 2));
    animation->setAutoClean(true);
    addChild(animation);
    runAction(Sequence::create(DelayTime::create(kWait),
                               CallFunc::create([animation] { animation->start(); }),
                               DelayTime::create(kPlay), CallFunc::create([this] { moveOn(); })));
    return true;
}

// The pictures are large: they go before the title's are loaded.
void SplashScene::moveOn() {
    removeAllChildren();
    for (int i = 0; i < kFrames; ++i) SpriteFrameCache::getInstance()->removeSpriteFrameByName(nameOf(i));
    for (int i = 0; i < kFrames; ++i) {
        engine::TextureCache::getInstance()->removeTextureForKey("SequenceEffect/splash/" + nameOf(i));
    }
    setFrameRatePolicy();
    engine::Director::getInstance()->replaceScene(
        engine::FadeTransition::create(0.5f, MainScene::scene(engine::make<TitleView>(), true)));
}
