#include "Classes/View/Result/StepDriver.h"

#include "platform/engine/node/Node.h"
#include "platform/engine/runtime/Scheduler.h"

#include <utility>

namespace {

constexpr const char* kTimer = "StepDriver";

}  // namespace

void StepDriver::start(std::vector<Step> list) {
    steps = std::move(list);
    step = 0;
    held = false;
    next();
}

void StepDriver::next() {
    if (!isOver()) ++step;
    schedule();
}

void StepDriver::hold() {
    held = true;
    screen->unschedule(kTimer);
}

void StepDriver::goOn() {
    held = false;
    schedule();
}

void StepDriver::schedule() {
    screen->unschedule(kTimer);
    if (held || isOver() || step == 0) return;
    const Step& due = steps[static_cast<std::size_t>(step - 1)];
    screen->schedule([run = due.run](float) { run(); }, due.seconds,
                     due.repeats ? engine::Scheduler::forever : 0, due.seconds, kTimer);
}
