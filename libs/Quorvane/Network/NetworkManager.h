#pragma once

#include "libs/Quorvane/Network/INetworkManager.h"

namespace Quorvane {

// A request that travels over the network: signs it, checks the answer's signature, sends it again after a
// failure, and leads back to the title when the server asks for it. See INetworkManager for how to use it.
//
// Failure codes of its own: -1 no answer, -3 an answer without a value, -4 one with a wrong signature.
class NetworkManager : public Ref, public INetworkManager {
public:
    // By the factory in use.
    static INetworkManager* create();

    using INetworkManager::setTarget;
    void setTarget(Ref* target, SuccessHandler success, FailureHandler failure) override;
    // Any thread.
    void asyncConnection(const std::string& path, const ValueMap& parameters) override;
    const std::string& getToken() override;
    void setToken(const std::string& earlier) override;

    // The queue's call: sends the request.
    void executeConnection();
    void onHttpRequestCompleted(const std::string& text);
    void onHttpRequestFailed(const std::string& reason);

    // Where all requests go, with "/" at the end; the build's address at first.
    static const std::string& serverAddress();
    static void setServerAddress(const std::string& address);
    // Where files lie, with "/" at the end: the build's address, else the server's.
    static const std::string& contentAddress();
    // Web pages without a server of their own lie there: "app/store.html". Whole addresses stay.
    static std::string pageAddress(const std::string& page);
    // Forgets address, factory and requests.
    static void resetForTest();

    // For downloads; both block, on any thread. The file's digest lies beside it on the server, under its
    // name and ".md5". True when the whole file has been written.
    static void downloadImage(const std::string& url, const std::string& path);
    static bool downloadFile(const std::string& url, const std::string& path, bool checkMd5);

private:
    // The local time in microseconds, as 20 digits. The server tells requests apart by it.
    static std::string createToken();
    void executeConnection(const std::string& path, ValueMap parameters, const std::string& token);
    void askForAnswer();  // to what was sent before

    void waitAndRetry();
    static void changeLanguage(const std::string& language);
    // Shows the server's note; its OK leads to the title.
    void leadHome(const ValueMap& value);
    void fail(int code);
    // Once for each request: the next one may go.
    void releaseData();

    RefPtr<Ref> target;
    SuccessHandler success = nullptr;
    FailureHandler failure = nullptr;
    std::string path;
    ValueMap parameters;
    int retryBudget = 0;
    std::string token;
    bool isAskingForAnswer = false;
    bool isSent = false;  // itself, not only the question for an earlier one's answer
};

}  // namespace Quorvane
