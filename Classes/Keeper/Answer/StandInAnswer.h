#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

// What controllers that aren't built yet tell whoever waits for them: done, nothing new, in the next frame.
//
//     void inquire() { answerDone(delegate, &Delegate::successInquire); }
template <class Delegate>
void answerDone(const Quorvane::DelegatePtr<Delegate>& delegate, void (Delegate::*done)()) {
    engine::Director::getInstance()->getScheduler()->post([delegate, done] {
        if (Delegate* waiting = delegate) (waiting->*done)();
    });
}
