#include "Classes/View/Unit/BugMaxAnimationView.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

BugMaxAnimationView* BugMaxAnimationView::create(const Vector<UnitModel*>& units,
                                                 std::function<void()> callback, bool autoAdvance) {
    return units.empty() ? nullptr
                         : engine::make<BugMaxAnimationView>(units, std::move(callback), autoAdvance);
}

bool BugMaxAnimationView::init(const Vector<UnitModel*>& units, std::function<void()> whenBack, bool isAuto) {
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Unit_BugMax.ccbi");
    if (!Layer::init() || !layout) return false;
    addChild(layout);
    others = units;
    unit = others[0];
    others.erase(0);
    callback = std::move(whenBack);
    autoAdvance = isAuto;
    for (const char* name : {"unit1", "unit2"}) {
        if (auto* sprite = layout->GetUIComponent<engine::Sprite>(name)) unit->applyImage(sprite, false);
    }
    layout->setTimelineEndCallback([this](const std::string&) { finish(); });
    listener = engine::TouchListener::create();
    // Who sees it for the first time sees all of it.
    listener->onTouchBegan = [this](Touch*, Event*) { return finished || unit->hasBugMaxed(); };
    listener->onTouchEnded = [this](Touch*, Event*) { tapped(); };
    constexpr int kAhead = -140;
    engine::Director::getInstance()->getEventDispatcher()->addListener(listener, kAhead, this);
    return true;
}

// A link that leads away cuts the show off.
void BugMaxAnimationView::nodeActivated(bool returned) {
    Bars::hide();
    if (returned) layout->playTimeline("end");
}

void BugMaxAnimationView::nodeDeactivated(bool pushedOver) {
    if (pushedOver) return;
    if (listener) engine::Director::getInstance()->getEventDispatcher()->removeListener(listener);
    listener = nullptr;
}

void BugMaxAnimationView::finish() {
    finished = true;
    if (autoAdvance) scheduleOnce([this](float) { advance(); }, 0.5f, "advance");
}

void BugMaxAnimationView::tapped() {
    if (finished) return advance();
    finished = true;
    layout->playTimeline("end");
}

void BugMaxAnimationView::advance() {
    if (others.empty()) {
        DefaultTransition::popToPrevious(true, callback);
    } else {
        DefaultTransition::replaceTo(create(others, callback, autoAdvance), true, false, false);
    }
}
