#include "Classes/View/Widget/LoadingLayer.h"

#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

void LoadingLayer::showLoading() {
    engine::make<LoadingLayer>()->show();
}

// Not before: most that are made find another one there, and never show.
void LoadingLayer::onEnter() {
    LoadingLayerBase::onEnter();
    auto* layout = CCBManager::getInstance()->readFile<UILayer>("View/NowLoading.ccbi");
    if (!layout) return;  // touches are taken all the same
    layout->playTimeline("Default Timeline");
    layout->setPosition(Vec2(engine::Director::getInstance()->getWinSize() / 2));
    addChild(layout);
}
