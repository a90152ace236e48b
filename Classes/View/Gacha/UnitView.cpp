#include "Classes/View/Gacha/UnitView.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Unit/NewUnitLayout.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

using UnitView = GachaView::HumptyGachaAnimationView::UnitView;

bool UnitView::init(UnitModel* newUnit, const Notices& suspended) {
    constexpr float kSkipHeight = 0.85f;
    if (!ViewBase::init()) return false;
    unit = newUnit;
    notices = suspended;
    layout = newUnitLayout(unit, Quorvane::DateTime::fromString("2021-08-27 15:00:00"));
    if (!layout) return false;
    addChild(layout);
    skipButton = addSkipButton(getContentSize().height * kSkipHeight, [this] { skipAnimation(); });
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    return true;
}

void UnitView::startAnimation() {
    if (canLeave) return;
    playTimelineThen(layout, "AfterBreak", engine::whileAlive(this, [this] { waitForTap(); }));
}

void UnitView::skipAnimation() {
    if (canLeave) return;
    layout->playTimeline("TapWait");
    waitForTap();
}

void UnitView::waitForTap() {
    canLeave = true;
    setUsable(skipButton, false);
}

void UnitView::onTouchEnded(Touch*, Event*) {
    if (!canLeave) return;
    UnitDetailView* detail = UnitDetailView::createForAcquire(unit, nullptr);
    detail->setEnhanceEnabled(false);
    if (!DefaultTransition::replaceTo(detail, true, false, false)) return;
    unit->setCaptured(true);
    notices = nullptr;
}
