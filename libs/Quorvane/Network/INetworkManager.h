#pragma once

#include "platform/engine/Names.h"

#include <string>

namespace Quorvane {

class TransferDataModel;

// Of a failure's codes those that leave open whether the server has done the work. All others refuse it.
inline bool isAnswerLost(int code) {
    return code == -1 || code == -3 || code == -4 || code == -4000;
}

// One request to the game server. A controller makes it, names its handlers and sends it:
//
//     ValueMap parameters{{"player_id", My::player()->getId()}};
//     INetworkManager* request = NetworkManager::create();
//     request->setTarget(this, &GiftKeeper::successList, &GiftKeeper::failList);
//     request->asyncConnection("giftbox/unreceived_list", parameters);
//
// One handler runs later, on the main thread. None does when the answer leads back to the title.
class INetworkManager {
public:
    using SuccessHandler = void (Ref::*)(TransferDataModel* answer);
    using FailureHandler = void (Ref::*)(int code);

    virtual ~INetworkManager() = default;
    // The target lives at least until it has been answered.
    virtual void setTarget(Ref* target, SuccessHandler success, FailureHandler failure) = 0;
    // The path has no slash in front. Sent in a later frame, after all requests before it were answered.
    virtual void asyncConnection(const std::string& path, const ValueMap& parameters) = 0;

    // By which the server knows the request: also before `asyncConnection`, for who must note it first.
    virtual const std::string& getToken() = 0;
    // Before `asyncConnection`, with the token of a request that was never answered: the server does no work
    // twice, so that one's answer comes. Only if it never arrived is this one sent in its place.
    virtual void setToken(const std::string& earlier) = 0;

    template <class Target, class Success, class Failure>
    void setTarget(Target* target, void (Success::*success)(TransferDataModel*),
                   void (Failure::*failure)(int)) {
        void (Target::*ownSuccess)(TransferDataModel*) = success;
        void (Target::*ownFailure)(int) = failure;
        setTarget(static_cast<Ref*>(target), static_cast<SuccessHandler>(ownSuccess),
                  static_cast<FailureHandler>(ownFailure));
    }
};

}  // namespace Quorvane
