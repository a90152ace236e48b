/*
 * Shows a new unit on a full screen and leads on to its details. Activation hides the bars and
 * plays the timeline, whose end sets canLeave; a tap after that replaces this view with the detail
 * view, and deactivation brings the bars back.
 */
#include "Classes/View/ItemStore/NewUnitView.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Main/Header.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Unit/NewUnitLayout.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

bool ItemStoreView::UnitView::init(UnitModel* newUnit, std::function<void()> whenBack) {
    if (!ViewBase::init()) return false;
    unit = newUnit;
    completion = std::move(whenBack);
    layout = newUnitLayout(unit, Quorvane::DateTime::fromString("2021-11-19 15:00:00"));
    if (!layout) return false;
    addChild(layout);
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    return true;
}

void ItemStoreView::UnitView::nodeActivated(bool) {
    Bars::hide();
    // Taps during the timeline are ignored, since canLeave turns true only at its end.
    playTimelineThen(layout, "AfterBreak", engine::whileAlive(this, [this] { canLeave = true; }));
}

void ItemStoreView::UnitView::nodeDeactivated(bool) {
    if (Header* bar = Header::getInstance()) bar->setVisible(true);
    if (Footer* bar = Footer::getInstance()) bar->setVisible(true);
    if (CaptionBar* bar = CaptionBar::getInstance()) bar->setVisible(true);
}

void ItemStoreView::UnitView::onTouchEnded(Touch*, Event*) {
    if (!canLeave) return;
    // If the change of view is refused, canLeave stays true and the next tap tries again; the unit
    // is marked captured only once the change is accepted.
    if (!DefaultTransition::replaceTo(UnitDetailView::createForAcquire(unit, completion), true, false, false))
        return;
    unit->setCaptured(true);
    canLeave = false;
}
