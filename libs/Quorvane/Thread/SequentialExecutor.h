#pragma once

#include "libs/Quorvane/Thread/Task.h"
#include "platform/engine/base/RefPtr.h"

#include <mutex>
#include <vector>

namespace Quorvane {

// Runs tasks one after another on the main thread, at most one start a frame. The next begins when the one
// before has succeeded; a failure drops the rest.
//
//     executor->continueWith(prepare)->continueWith(start)->run();
class SequentialExecutor : public engine::Ref {
public:
    static SequentialExecutor* create();
    SequentialExecutor();
    ~SequentialExecutor() override;

    // Any thread, also while it runs. `delay`: seconds between the end of the task before and this one's
    // start.
    SequentialExecutor* continueWith(Task* task, float delay = 0);
    // Until the queue is worked off; tasks that are added later wait for the next `run`.
    void run() { running = true; }
    bool isRunning() const { return running; }
    // Marks the queued tasks. The queue stays: a cancelled task that is executing never reports, so nothing
    // after it begins.
    void cancel();

    void update(float seconds);

private:
    bool running = false;
    float elapsed = -1;  // of the first task's delay; -1: its timing has not begun
    std::vector<engine::RefPtr<Task>> tasks;
    std::mutex mutex;  // guards `tasks`
};

}  // namespace Quorvane
