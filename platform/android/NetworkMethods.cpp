#include "platform/android/AndroidHost.h"
#include "platform/android/Crypto.h"
#include "platform/android/HostMethods.h"
#include "platform/android/Http.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/Text.h"
#include "platform/engine/runtime/Director.h"

#include <chrono>
#include <filesystem>
#include <future>
#include <thread>

namespace engine {
namespace {

using Transfer = std::function<HttpAnswer(const std::atomic<bool>& cancelled)>;
using Finish = std::function<void(const HttpAnswer&)>;

HttpRequest request(const std::string& url) {
    const HostSettings& settings = AndroidHost::getInstance().settings();
    HttpRequest request;
    request.url = url;
    request.connectTimeout = settings.connectTimeout;
    request.stallTimeout = settings.stallTimeout;
    return request;
}

// Posts itself from frame to frame until the answer is due.
void finishWhenDue(std::shared_future<HttpAnswer> answer, double due, Finish finish) {
    AndroidHost::getInstance().post([=] {
        bool isDue = Director::getInstance()->frameClock() >= due;
        bool waits = AndroidHost::getInstance().settings().waitsForAnswers;
        if (isDue && (waits || answer.wait_for(std::chrono::seconds(0)) == std::future_status::ready)) {
            finish(answer.get());
        } else {
            finishWhenDue(answer, due, finish);
        }
    });
}

// Runs the transfer on a thread of its own, then `finish` on the main thread.
void start(Transfer transfer, Finish finish) {
    AndroidHost& host = AndroidHost::getInstance();
    auto answer = std::make_shared<std::promise<HttpAnswer>>();
    double due = Director::getInstance()->frameClock() + host.settings().answerDelay;
    finishWhenDue(answer->get_future().share(), due, std::move(finish));
    std::thread([answer, transfer = std::move(transfer), ended = host.currentRun()] {
        answer->set_value(transfer(*ended));
    }).detach();
}

// The answer's body as a file; status 0 when there is no such file afterwards. An error page is no file.
HttpAnswer download(const std::string& url, const std::string& path, const std::atomic<bool>& cancelled) {
    HttpAnswer answer = engine::transfer(request(url), cancelled);
    std::error_code ignored;
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), ignored);
    if (answer.status != 200 || !Files::writeBytes(path, answer.body)) answer.status = 0;
    return answer;
}

void postJson(const std::string& url, const std::string& body) {
    HttpRequest post = request(url);
    post.isPost = true;
    post.body = body;
    post.stallTimeout = AndroidHost::getInstance().settings().postStallTimeout;
    post.mostSeconds = 120;
    post.mostBytes = 64 << 20;
    start([post](const std::atomic<bool>& cancelled) { return transfer(post, cancelled); },
          [url](const HttpAnswer& answer) {
              AndroidHost& host = AndroidHost::getInstance();
              if (answer.status >= 200 && answer.status < 300) {
                  host.callNative(helper("NetworkHelper"), "callbackSuccessConnection", answer.body);
              } else {
                  std::string reason =
                      answer.status ? "status " + std::to_string(answer.status) : answer.error;
                  log(LogPriority::warning, "network", "%s: %s", url.c_str(), reason.c_str());
                  host.callNative(helper("NetworkHelper"), "callbackFailedConnection", reason);
              }
          });
}

}  // namespace

void defineNetworkMethods(AndroidHost& host) {
    const std::string network = helper("NetworkHelper"), crypto = helper("CryptoHelper");

    host.define(network, "postJson", signature("(TT)V"), [](const Arguments& a) {
        postJson(a[0].asString(), a[1].asString());
        return Value();
    });
    host.define(network, "downloadImage", signature("(TT)V"), [](const Arguments& a) {
        std::string url = a[0].asString(), path = a[1].asString();
        start([=](const std::atomic<bool>& cancelled) { return download(url, path, cancelled); },
              [](const HttpAnswer& answer) {
                  AndroidHost::getInstance().callNative(helper("NetworkHelper"), "callbackDownloadImage",
                                                        answer.status != 0);
              });
        return Value();
    });
    host.define(network, "downloadImageSync", signature("(TT)V"), [&host](const Arguments& a) {
        download(a[0].asString(), a[1].asString(), *host.currentRun());
        return Value();
    });
    host.define(network, "getContentsFromURL", signature("(T)[B"), [&host](const Arguments& a) {
        HttpAnswer answer = transfer(request(a[0].asString()), *host.currentRun());
        return answer.status == 200 ? Value(answer.body) : Value();
    });
    host.define(network, "saveContentAs", signature("([BT)V"), [](const Arguments& a) {
        std::error_code ignored;
        std::string path = a[1].asString();
        std::filesystem::create_directories(std::filesystem::path(path).parent_path(), ignored);
        Files::writeBytes(path, a[0].asString());
        return Value();
    });
    host.define(network, "md5hash", signature("([B)T"),
                [](const Arguments& a) { return md5Hex(a[0].asString()); });
    host.define(network, "getNetworkStatus", "()I", [](const Arguments&) { return 2; });  // Wi-Fi

    host.define(crypto, "encryptHMACSHA256", signature("(TT)T"),
                [](const Arguments& a) { return hmacSha256Hex(a[0].asString(), a[1].asString()); });
    host.define(crypto, "encryptAES256ECB", signature("([B[B)T"), [](const Arguments& a) {
        return base64Encode(aesEncrypt(AesMode::ecb, a[0].asString(), a[1].asString()));
    });
    host.define(crypto, "decryptAES256ECB", signature("([B[B)T"), [](const Arguments& a) {
        return aesDecrypt(AesMode::ecb, a[0].asString(), a[1].asString());
    });
    host.define(crypto, "decryptAESCBC", "([B[B)[B", [](const Arguments& a) {
        return aesDecrypt(AesMode::cbc, a[0].asString(), a[1].asString());
    });
}

}  // namespace engine
