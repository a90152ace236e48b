#include "Classes/View/Widget/LoadingLayer.h"

#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

namespace {

constexpr float kPatienceSeconds = 0.3f;  // quick answers don't make the screen flash

}  // namespace

void LoadingLayer::showLoading() {
    engine::make<LoadingLayer>()->show();
}

// Touches are taken at once, with or without the picture. It isn't read before: most that are made find
// another one there, and never show.
void LoadingLayer::onEnter() {
    LoadingLayerBase::onEnter();
    const std::uint8_t dimmed = getOpacity();
    setOpacity(0);
    runAction(engine::Sequence::create(engine::DelayTime::create(kPatienceSeconds),
                                       engine::FadeTo::create(0.1f, dimmed)));
    auto* layout = CCBManager::getInstance()->readFile<UILayer>("View/NowLoading.ccbi");
    if (!layout) return;
    layout->playTimeline("Default Timeline");
    layout->setPosition(Vec2(engine::Director::getInstance()->getWinSize() / 2));
    layout->setVisible(false);
    layout->runAction(
        engine::Sequence::create(engine::DelayTime::create(kPatienceSeconds), engine::Show::create()));
    addChild(layout);
}
