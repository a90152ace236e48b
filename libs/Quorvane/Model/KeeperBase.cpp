#include "libs/Quorvane/Model/KeeperBase.h"

#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Network/TransferDataModel.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"

namespace Quorvane {
namespace {

// The request holds it until it has been answered or dropped, and with it all that the functions need.
class Answer : public Ref {
public:
    RefPtr<KeeperBase> keeper;
    std::function<void(const Fields&)> done;
    std::function<void(int)> failed;

    void succeed(TransferDataModel* answer) {
        if (answer->getCode() != 0) return fail(answer->getCode());
        if (done) done(Fields(std::move(answer->getValue())));
    }
    void fail(int code) {
        if (failed) failed(code);
    }
};

std::string request(KeeperBase* keeper, const std::string& path, const ValueMap& parameters,
                    std::function<void(const Fields&)> done, std::function<void(int)> failed,
                    const std::string& token) {
    auto answer = RefPtr<Answer>::adopt(new Answer);
    answer->keeper = keeper;
    answer->done = std::move(done);
    answer->failed = std::move(failed);
    INetworkManager* request = NetworkManager::create();
    request->setTarget(answer.get(), &Answer::succeed, &Answer::fail);
    if (!token.empty()) request->setToken(token);
    request->asyncConnection(path, parameters);
    return request->getToken();
}

}  // namespace

void KeeperBase::dispatchCustomEvent(const std::string& name, void* userData) {
    postCustomEvent(name, userData);
}

std::string KeeperBase::send(const std::string& path, ValueMap parameters, Done done, Failed failed,
                             const std::string& token) {
    parameters["player_id"] = GameHooks::shared().playerId();
    return request(this, path, parameters, std::move(done), std::move(failed), token);
}

void KeeperBase::sendWithoutPlayer(const std::string& path, ValueMap parameters, Done done, Failed failed) {
    request(this, path, parameters, std::move(done), std::move(failed), "");
}

}  // namespace Quorvane
