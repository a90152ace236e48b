#include "Classes/View/Dialog/BugMaxEffectNoticeDialogLayer.h"

#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

using AnimationView = BugMaxEffectNoticeDialogLayer::BugMaxEffectNoticeAnimationView;

AnimationView* AnimationView::create(std::function<void()> finished) {
    auto* view = engine::make<AnimationView>();
    if (view) view->finished = std::move(finished);
    return view;
}

void AnimationView::onExit() {
    StandInView::onExit();
    if (finished) engine::Director::getInstance()->getScheduler()->post(std::move(finished));
    finished = nullptr;
}
