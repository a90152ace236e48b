#include "platform/android/SampleSignIn.h"

#include "platform/android/AndroidHost.h"
#include "platform/android/Crypto.h"
#include "platform/android/HostMethods.h"
#include "platform/android/KeyStore.h"

#include <atomic>
#include <filesystem>
#include <memory>

namespace engine {

void SampleSignIn::open(AndroidHost& host) const {
    const std::string network = helper("GooglePlusHelper");
    const auto isIn = std::make_shared<std::atomic<bool>>(false);
    host.define(network, "isLoggedin", "()Z", [isIn](const Arguments&) { return isIn->load(); });
    host.define(network, "login", "()V", [&host, network, isIn, self = *this](const Arguments&) {
        std::error_code ignored;  // without the folder there is no key either
        std::filesystem::create_directories(std::filesystem::path(self.keyFile).parent_path(), ignored);
        const std::string key = secretKey(self.keyFile);
        *isIn = !key.empty();
        if (key.empty()) {
            host.postNative(network, "callbackFail", std::string("there is no key to sign in with"));
        } else {
            host.postNative(network, "callbackSuccessLogin", hmacSha256Hex(self.account, key), self.account,
                            std::string());
        }
        return Value();
    });
    host.define(network, "logout", signature("(T)V"), [&host, network, isIn](const Arguments&) {
        *isIn = false;
        host.postNative(network, "callbackSuccess");
        return Value();
    });
}

}  // namespace engine
