/*
 * Works through a queue of tasks from the scheduler's per-frame update, which looks only at the
 * head. A waiting head is started once its delay is over, an executing one is left alone, and a
 * finished one is taken off so that its successor can begin in a later frame. The mutex covers the
 * queue, while the timing and the call into a task happen outside it.
 */
#include "libs/Quorvane/Thread/SequentialExecutor.h"

#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

using engine::Director;
using engine::RefPtr;

namespace Quorvane {

SequentialExecutor* SequentialExecutor::create() {
    auto* executor = new SequentialExecutor;
    executor->autorelease();
    return executor;
}

SequentialExecutor::SequentialExecutor() {
    Director::getInstance()->getScheduler()->scheduleUpdate(this, 0, false);
}

SequentialExecutor::~SequentialExecutor() {
    Director::getInstance()->getScheduler()->unscheduleUpdate(this);
}

SequentialExecutor* SequentialExecutor::continueWith(Task* task, float delay) {
    task->delay = delay;
    std::lock_guard lock(mutex);
    tasks.emplace_back(task);
    return this;
}

void SequentialExecutor::cancel() {
    std::lock_guard lock(mutex);
    for (const RefPtr<Task>& task : tasks) task->cancelled = true;
}

void SequentialExecutor::update(float seconds) {
    if (!running) return;
    // A task may own what owns us: both go after the lock is free and the work is done, the task first.
    RefPtr<SequentialExecutor> self = this;
    // After a failure the swap moves the whole queue here, so the tasks are released outside the
    // lock.
    std::vector<RefPtr<Task>> dropped;
    RefPtr<Task> head;
    {
        std::lock_guard lock(mutex);
        if (tasks.empty()) return;
        head = tasks.front();
        if (head->state == Task::Succeeded) {
            tasks.erase(tasks.begin());
        } else if (head->state == Task::Failed) {
            dropped.swap(tasks);
        } else if (head->state != Task::Waiting) {
            return;
        }
        // The head has just ended. Timing returns to -1, so the next task's delay is counted
        // afresh and takes nothing over.
        if (head->state != Task::Waiting) {
            elapsed = -1;
            running = !tasks.empty();
            return;
        }
    }
    if (head->delay > 0) {
        // The first frame only starts the clock, as its `seconds` passed before the wait began.
        // With a delay of 1 and frames of 0.5, elapsed goes 0, 0.5, 1, and the task starts in the
        // third frame.
        if (elapsed < 0) {
            elapsed = 0;
            return;
        }
        elapsed += seconds;
        if (head->delay > elapsed) return;
    }
    // Set before the call, since `execute` may report success at once and a later write would
    // overwrite that. The lock is free by now, so a task can add others through `continueWith`
    // without a deadlock.
    head->state = Task::Executing;
    head->execute();
}

}  // namespace Quorvane
