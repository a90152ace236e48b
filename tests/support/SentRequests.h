/*
 * Stands in as the factory of network managers, so that a request is recorded instead of sent.
 * Each createManager() call adds a Request to the list; the caller sets its target and handlers,
 * then its path and parameters. The test inspects these and calls answer() or fail(), which runs
 * the matching handler at once.
 */
#pragma once

#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Network/NetworkManagerFactory.h"
#include "libs/Quorvane/Network/TransferDataModel.h"

#include <string>
#include <utility>
#include <vector>

// Catches the requests of controllers in place of a server; the test answers them by hand:
//
//     SentRequests requests;
//     keeper->takeGift(5);
//     EXPECT_EQ(requests.last().path, "giftbox/take");
//     requests.last().answer(R"({"code": 0, "value": {}})");   // or .fail(-1)
class SentRequests : public Quorvane::INetworkManagerFactory {
public:
    struct Request : Ref, Quorvane::INetworkManager {
        std::string path;
        ValueMap parameters;
        std::string token;

        void answer(const std::string& json) { answer(Quorvane::TransferDataModel::create(json)); }
        void answer(Quorvane::TransferDataModel* answer) {
            // Taking the target out first means a request is answered once: a second answer() or
            // fail() does nothing. The local pointer keeps the object alive while its handler
            // runs.
            if (RefPtr<Ref> asked = std::exchange(target, nullptr)) (asked.get()->*success)(answer);
        }
        void fail(int code) {
            if (RefPtr<Ref> asked = std::exchange(target, nullptr)) (asked.get()->*failure)(code);
        }

        void setTarget(Ref* newTarget, SuccessHandler newSuccess, FailureHandler newFailure) override {
            target = newTarget;
            success = newSuccess;
            failure = newFailure;
        }
        void asyncConnection(const std::string& newPath, const ValueMap& newParameters) override {
            path = newPath;
            parameters = newParameters;
        }
        const std::string& getToken() override { return token; }
        void setToken(const std::string& earlier) override { token = earlier; }

    private:
        // Holds on to the asking object until the request is answered or dropped.
        RefPtr<Ref> target;
        SuccessHandler success = nullptr;
        FailureHandler failure = nullptr;
    };

    SentRequests() { Quorvane::NetworkManagerFactory::setInstance(this); }
    // Takes the factory back out, as it must not be asked after its end.
    ~SentRequests() override { Quorvane::NetworkManagerFactory::setInstance(nullptr); }

    std::size_t count() const { return requests.size(); }
    Request& at(std::size_t index) { return *requests.at(index); }
    // Needs at least one request; at() throws for a wrong index, this doesn't check.
    Request& last() { return *requests.back(); }

    Quorvane::INetworkManager* createManager() override {
        requests.push_back(new Request);
        requests.back()->release();  // the list holds it
        // Counted after the insertion, so the first request has the token "1" and the second "2".
        requests.back()->token = std::to_string(requests.size());
        return requests.back().get();
    }

private:
    std::vector<RefPtr<Request>> requests;
};
