/*
 * Wraps each call of a controller in a Request and sees it through to its end. go() opens a
 * connection that reports to succeed() or fail(); a non-zero code in an answer ends in refuse(),
 * like a failed connection. After send() alone, a lost answer first leads to a question to the
 * player, and go() may then run again with the stored token.
 */
#include "libs/Quorvane/Model/KeeperBase.h"

#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/Quorvane/Network/NetworkCache.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Network/TransferDataModel.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"

namespace Quorvane {
namespace {

// One request. The way there holds it until it has been answered or dropped, and with it all that the
// functions need.
class Request : public Ref {
public:
    RefPtr<KeeperBase> keeper;
    std::string path, token;
    ValueMap parameters;
    std::function<void(const Fields&)> done;
    std::function<void(int)> failed;
    // When true, a lost answer is an ordinary failure; send() alone clears it.
    bool mayComeTwice = true;

    // Again with the token of the first time: the server looks for the answer and does no work twice.
    void go() {
        INetworkManager* way = NetworkManager::create();
        way->setTarget(this, &Request::succeed, &Request::fail);
        if (!token.empty()) way->setToken(token);
        way->asyncConnection(path, parameters);
        // Read back so that a second go() presents the same token and ask() can return it.
        token = way->getToken();
    }

private:
    void succeed(TransferDataModel* answer) {
        if (answer->getCode() != 0) return refuse(answer->getCode());
        // The Fields are a temporary, so done must not keep a reference to them.
        if (done) done(Fields(std::move(answer->getValue())));
    }
    void fail(int code) {
        // The order matters: askAgain() has an effect, so it is reached only for a lost answer
        // that must not simply fail. If it returns true, neither function runs yet.
        if (mayComeTwice || !isAnswerLost(code) || !askAgain()) refuse(code);
    }
    void refuse(int code) {
        if (failed) failed(code);
    }
    // Nothing else goes out until the player has decided.
    bool askAgain() {
        // The function holds the request and the queue's hold, so both last as long as a copy of
        // it does.
        auto again = [self = RefPtr<Request>(this), queue = NetworkCache::shared()->hold()] { self->go(); };
        return GameHooks::shared().askAgain(again);
    }
};

RefPtr<Request> makeRequest(KeeperBase* keeper, const std::string& path, ValueMap parameters,
                            std::function<void(const Fields&)> done, std::function<void(int)> failed) {
    auto request = RefPtr<Request>::adopt(new Request);
    request->keeper = keeper;
    request->path = path;
    request->parameters = std::move(parameters);
    request->done = std::move(done);
    request->failed = std::move(failed);
    return request;
}

}  // namespace

void KeeperBase::dispatchCustomEvent(const std::string& name, void* userData) {
    postCustomEvent(name, userData);
}

void KeeperBase::send(const std::string& path, ValueMap parameters, Done done, Failed failed) {
    // Replaces a player_id that the caller may have put in.
    parameters["player_id"] = GameHooks::shared().playerId();
    auto request = makeRequest(this, path, std::move(parameters), std::move(done), std::move(failed));
    request->mayComeTwice = false;
    request->go();
}

std::string KeeperBase::ask(const std::string& path, ValueMap parameters, Done done, Failed failed,
                            const std::string& token) {
    parameters["player_id"] = GameHooks::shared().playerId();
    auto request = makeRequest(this, path, std::move(parameters), std::move(done), std::move(failed));
    request->token = token;
    request->go();
    return request->token;
}

void KeeperBase::sendWithoutPlayer(const std::string& path, ValueMap parameters, Done done, Failed failed) {
    // Adds no player_id, and mayComeTwice stays true, so a lost answer goes to failed.
    makeRequest(this, path, std::move(parameters), std::move(done), std::move(failed))->go();
}

}  // namespace Quorvane
