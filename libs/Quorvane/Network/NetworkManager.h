#pragma once

#include "libs/Quorvane/Network/INetworkManager.h"

namespace Quorvane {

// A request that travels over the network: signs it, checks the answer's signature, sends it again after a
// failure, and leads back to the title when the server asks for it. See INetworkManager for how to use it.
class NetworkManager : public Ref, public INetworkManager {
public:
    // By the factory in use.
    static INetworkManager* create();

    ~NetworkManager() override;

    using INetworkManager::setTarget;
    void setTarget(Ref* target, SuccessHandler success, FailureHandler failure) override;
    void asyncConnection(const std::string& path, const ValueMap& parameters) override;

    // The queue's call: sends the request.
    void executeConnection();

private:
    void fail(int code);
    // Once for each request: what comes next in the queue may go.
    void releaseData();

    RefPtr<Ref> target;
    SuccessHandler success = nullptr;
    FailureHandler failure = nullptr;
    std::string path;
    ValueMap parameters;
};

}  // namespace Quorvane
