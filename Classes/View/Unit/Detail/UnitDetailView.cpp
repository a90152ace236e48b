#include "Classes/View/Unit/Detail/UnitDetailView.h"

#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

void UnitDetailView::onExit() {
    StandInView::onExit();
    if (completion) engine::Director::getInstance()->getScheduler()->post(std::move(completion));
    completion = nullptr;
}
