#pragma once

#include "libs/Quorvane/Network/Fields.h"
#include "platform/engine/base/Ref.h"
#include "platform/engine/base/Value.h"

#include <functional>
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
    using Fields = Quorvane::Fields;

    // For `engine::make`.
    bool init() { return true; }

    KeeperState getStatus() const { return status; }
    void setStatus(KeeperState value) { status = value; }

    // The listeners hear of it in the next frame; the data must stay valid until then. Any thread.
    static void dispatchCustomEvent(const std::string& name, void* userData = nullptr);

protected:
    using Done = std::function<void(const Fields& answer)>;
    using Failed = std::function<void(int code)>;

    // Sends a request of the signed-in player, after those before it were answered. Then one of the two
    // functions runs, once; a refusal is a failure with the server's code. None does when the answer leads
    // back to the title. Until then the controller lives, and so does what they capture.
    //
    // Returns its token. Who gives one asks for the answer to that earlier request, which got lost.
    std::string send(const std::string& path, engine::ValueMap parameters, Done done, Failed failed,
                     const std::string& token = "");
    // For whoever has no player yet. A request that gets lost isn't sent again.
    void sendWithoutPlayer(const std::string& path, engine::ValueMap parameters, Done done, Failed failed);

private:
    KeeperState status = KeeperState::Idle;
};

}  // namespace Quorvane
