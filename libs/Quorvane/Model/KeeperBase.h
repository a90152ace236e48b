#pragma once

#include "platform/engine/base/Ref.h"

#include <string>

namespace Quorvane {

enum class KeeperState {
    Idle,
    Requesting,  // a request is on its way or its answer isn't handled yet
};

// Base of the classes that talk with the server, one for each subject. They set the status; screens ask it to
// ignore taps meanwhile.
class KeeperBase : public engine::Ref {
public:
    // For `engine::make`.
    bool init() { return true; }

    KeeperState getStatus() const { return status; }
    void setStatus(KeeperState value) { status = value; }

    // The listeners hear of it in the next frame; the data must stay valid until then. Any thread.
    static void dispatchCustomEvent(const std::string& name, void* userData = nullptr);

private:
    KeeperState status = KeeperState::Idle;
};

}  // namespace Quorvane
