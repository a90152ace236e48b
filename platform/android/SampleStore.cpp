#include "platform/android/SampleStore.h"

#include "platform/android/AndroidHost.h"
#include "platform/android/HostMethods.h"
#include "platform/engine/base/Files.h"

#include <algorithm>
#include <cstdlib>
#include <memory>
#include <random>
#include <sstream>

namespace engine {
namespace {

constexpr int kFailed = -1, kLate = -3;

// Several stores may sell for one game.
std::string randomText() {
    static constexpr char kLetters[] = "0123456789abcdef";
    std::random_device chance;
    std::string text;
    for (int i = 0; i < 24; ++i) text += kLetters[chance() % 16];
    return text;
}

struct Payment {
    std::string productId, orderId, token;
    bool isLate = false;  // until this run ends
};

class Shop {
public:
    Shop(AndroidHost& host, const SampleStore& settings) : host(host), settings(settings) {
        std::istringstream lines(Files::readText(settings.file));
        Payment payment;
        while (lines >> payment.productId >> payment.orderId >> payment.token) payments.push_back(payment);
    }

    void tellProducts(const ValueVector& ids) {
        std::vector<StoreProduct> known;
        for (const StoreProduct& product : settings.products()) {
            const bool isWanted = std::any_of(ids.begin(), ids.end(), [&product](const Value& id) {
                return id.asString() == product.identifier;
            });
            if (isWanted) known.push_back(product);
        }
        post("successRequestProducts", known);
    }

    // What is paid already isn't paid twice.
    void sell(const std::string& id) {
        if (const Payment* payment = find(id)) return payment->isLate ? fail(kLate) : handOver(*payment);
        const std::vector<StoreProduct> products = settings.products();
        const bool isSold = std::any_of(products.begin(), products.end(), [&id](const StoreProduct& product) {
            return product.identifier == id;
        });
        if (!isSold || settings.answer == SampleStore::Answer::Fail) return fail(kFailed);
        if (settings.answer == SampleStore::Answer::No) return post("callbackCancel");
        payments.push_back({id, randomText(), randomText(), settings.answer == SampleStore::Answer::Late});
        write();
        if (settings.answer == SampleStore::Answer::Die) std::_Exit(EXIT_SUCCESS);
        payments.back().isLate ? fail(kLate) : handOver(payments.back());
    }

    void tellUnfinished() {
        std::vector<std::string> ids;
        for (const Payment& payment : payments) {
            if (!payment.isLate) ids.push_back(payment.productId);
        }
        post("successRequestIncompletePurchases", ids);
    }

    void restore(const std::string& id) {
        const Payment* payment = find(id);
        payment && !payment->isLate ? handOver(*payment) : fail(kFailed);
    }

    void finish(const std::string& token) {
        const std::string& wanted = token.empty() ? lastToken : token;
        const auto found = std::find_if(payments.begin(), payments.end(), [&wanted](const Payment& payment) {
            return payment.token == wanted;
        });
        if (found == payments.end()) return;
        payments.erase(found);
        write();
    }

private:
    template <class... Given>
    void post(const char* method, const Given&... given) {
        host.postNative(helper("PurchaseHelper"), method, given...);
    }
    void fail(int code) { post("callbackFail", code); }
    void handOver(const Payment& payment) {
        lastToken = payment.token;
        const std::string data = R"({"orderId":")" + payment.orderId + R"(","productId":")" +
                                 payment.productId + R"(","purchaseToken":")" + payment.token + R"("})";
        post("verifyReceipt", payment.productId, std::string(), std::string("sample"), data);
    }
    const Payment* find(const std::string& id) const {
        const auto found = std::find_if(payments.begin(), payments.end(),
                                        [&id](const Payment& payment) { return payment.productId == id; });
        return found == payments.end() ? nullptr : &*found;
    }
    void write() const {
        std::string lines;
        for (const Payment& payment : payments)
            lines += payment.productId + " " + payment.orderId + " " + payment.token + "\n";
        Files::writeBytes(settings.file, lines, true);
    }

    AndroidHost& host;
    const SampleStore settings;
    std::vector<Payment> payments;  // unfinished, the oldest first
    std::string lastToken;
};

}  // namespace

void SampleStore::open(AndroidHost& host) const {
    const std::string store = helper("PurchaseHelper");
    const auto shop = std::make_shared<Shop>(host, *this);
    const auto define = [&](const char* method, const std::string& types, auto answer) {
        host.define(store, method, types, [shop, answer](const Arguments& a) {
            answer(*shop, a);
            return Value();
        });
    };
    define("requestProducts", signature("([T)V"),
           [](Shop& shop, const Arguments& a) { shop.tellProducts(a[0].asVector()); });
    define("purchaseProduct", signature("(T)V"),
           [](Shop& shop, const Arguments& a) { shop.sell(a[0].asString()); });
    define("requestIncompletePurchases", "()V", [](Shop& shop, const Arguments&) { shop.tellUnfinished(); });
    define("restorePurchase", signature("(T)V"),
           [](Shop& shop, const Arguments& a) { shop.restore(a[0].asString()); });
    define("notifyFulfillment", signature("(T)V"),
           [](Shop& shop, const Arguments& a) { shop.finish(a[0].asString()); });
}

}  // namespace engine
