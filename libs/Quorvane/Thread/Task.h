#pragma once

#include "platform/engine/base/Ref.h"

#include <atomic>

namespace Quorvane {

// One step of a SequentialExecutor. `execute` begins it on the main thread; when its work is done, perhaps
// frames later, it sets `state`.
class Task : public engine::Ref {
public:
    enum State { Waiting, Executing, Succeeded, Failed };

    virtual void execute() = 0;

    std::atomic<int> state{Waiting};
    float delay = 0;  // seconds before it begins
    // Set by the executor's `cancel`: answers that arrive later must be ignored.
    std::atomic<bool> cancelled{false};
};

}  // namespace Quorvane
