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

    // Both send a request of the signed-in player, after those before it were answered. Then one of the two
    // functions runs, once; a refusal is a failure with the server's code. None does when the answer leads
    // back to the title. Until then the controller lives, and so does what they capture.

    // What takes or gives something. When its answer gets lost, nobody knows whether the server has done it:
    // the player is asked to try again, which brings that same answer, or goes to the title, where a login
    // tells. Who outlives the screens and waits for an end must `ask`, for on that way there is none.
    void send(const std::string& path, engine::ValueMap parameters, Done done, Failed failed);
    // What does no harm twice, or has a way of its own: a lost answer is a failure. Returns its token. Who
    // gives one asks for the answer to that earlier request, which got lost.
    std::string ask(const std::string& path, engine::ValueMap parameters, Done done, Failed failed,
                    const std::string& token = "");
    // For whoever has no player yet. A request that gets lost isn't sent again.
    void sendWithoutPlayer(const std::string& path, engine::ValueMap parameters, Done done, Failed failed);

private:
    KeeperState status = KeeperState::Idle;
};

}  // namespace Quorvane
