#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/StageWatch.h"

#include <functional>
#include <string>

namespace Quorvane {

// Something that a node needs while it waits: begins when the node is on the stage, at once if it is there
// already, and ends once, with this object or when the node leaves. Screens use those of `TouchInterceptor`
// and `LoadingLayer`.
class StageHold {
public:
    // Without an owner it begins at once and lasts as long as this object.
    StageHold(Node* owner, std::function<void()> begin, std::function<void()> end);
    ~StageHold();

    // The owners of all that have begun and not ended.
    static std::string describeOwners();

private:
    void start();
    void stop();

    std::function<void()> begin, end;
    enum { waiting, lasting, over } state = waiting;
    engine::StageWatch watch;
};

}  // namespace Quorvane
