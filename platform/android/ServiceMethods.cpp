#include "platform/android/AndroidHost.h"
#include "platform/android/CrashFile.h"
#include "platform/android/HostMethods.h"
#include "platform/android/HostRecords.h"
#include "platform/engine/base/Files.h"

namespace engine {
namespace {

void defineCrashReports(AndroidHost& host) {
    const std::string reports = helper("CrashlyticsHelper");
    host.define(reports, "initialize", "()V", [&host](const Arguments&) {
        host.crashFile().open(Files::writablePath());
        return Value();
    });
    host.define(reports, "setPlayerId", "(I)V", [&host](const Arguments& a) {
        host.records().setPlayerId(a[0].asInt());
        host.crashFile().note("player", std::to_string(a[0].asInt()));
        return Value();
    });
    host.define(reports, "log", signature("(T)V"), [&host](const Arguments& a) {
        host.records().addCrashLine(a[0].asString());
        host.crashFile().note("log", a[0].asString());
        return Value();
    });
    host.define(reports, "setCustomKey", signature("(TT)V"), [&host](const Arguments& a) {
        host.records().setCrashKey(a[0].asString(), a[1].asString());
        host.crashFile().note(a[0].asString(), a[1].asString());
        return Value();
    });
}

void defineAttribution(AndroidHost& host) {
    const std::string tracker = helper("util/AppsFlyerHelper");
    for (const char* kind : {"Str (TT)V", "Int (TI)V", "Float (TF)V"}) {
        std::string text = kind, name = text.substr(0, text.find(' ')),
                    types = text.substr(text.find(' ') + 1);
        host.define(tracker, "addTrackValue" + name, signature(types), [&host](const Arguments& a) {
            host.records().collectValue(a[0].asString(), a[1]);
            return Value();
        });
    }
    host.define(tracker, "resetTrackValues", "()V", [&host](const Arguments&) {
        host.records().forgetValues();
        return Value();
    });
    host.define(tracker, "setCustomerUserId", signature("(T)V"), [&host](const Arguments& a) {
        host.records().setCustomer(a[0].asString());
        return Value();
    });
    for (const char* types : {"(T)V", "(TLjava/util/Map;)V"}) {
        host.define(tracker, "sendTrackingWithName", signature(types), [&host](const Arguments& a) {
            host.records().addEvent("AppsFlyer", a[0].asString(), a.size() > 1 ? a[1].asMap() : ValueMap(),
                                    true);
            return Value();
        });
    }
}

void defineSocialEvents(AndroidHost& host) {
    const std::string network = helper("FacebookHelper");
    auto event = [&](const std::string& method, const char* types,
                     std::function<void(const Arguments&)> record) {
        host.define(network, method, signature(types), [record](const Arguments& a) {
            record(a);
            return Value();
        });
    };
    auto add = [&host](const std::string& name, ValueMap values) {
        host.records().addEvent("Facebook", name, std::move(values), false);
    };

    event("sendTrackingPurchase", "(DT)V", [add](const Arguments& a) {
        add("Purchase", {{"amount", a[0]}, {"currency", a[1]}});
    });
    event("sendTrackingCompleteTutorial", "()V", [add](const Arguments&) { add("CompleteTutorial", {}); });
    event("sendTrackingEventName", "(T)V", [add](const Arguments& a) { add(a[0].asString(), {}); });
    event("sendTrackingEventName", "(TLandroid/os/Bundle;)V",
          [add](const Arguments& a) { add(a[0].asString(), a[1].asMap()); });
    for (const char* name : {"AchievedLevel", "SpentCredits", "ViewedContent"}) {
        event(std::string("sendTracking") + name, "(Landroid/os/Bundle;D)V", [add, name](const Arguments& a) {
            ValueMap values = a[0].asMap();
            values["value"] = a[1];
            add(name, std::move(values));
        });
    }
}

// There is no account to sign in with, unless the host brings a SampleSignIn: each attempt is answered so,
// and the game offers its other ways.
void defineSignIns(AndroidHost& host) {
    for (const char* name : {"FacebookHelper", "GooglePlusHelper"}) {
        const std::string network = helper(name);
        host.define(network, "isLoggedin", "()Z", [](const Arguments&) { return false; });
        host.define(network, "login", "()V", [&host, network](const Arguments&) {
            host.postNative(network, "callbackFail", "sign-in is not available");
            return Value();
        });
        bool passesToken = network == helper("GooglePlusHelper");
        host.define(network, "logout", signature(passesToken ? "(T)V" : "()V"),
                    [&host, network](const Arguments&) {
                        host.postNative(network, "callbackSuccess");
                        return Value();
                    });
    }
}

// There is no store either. The shop shows its text for code -1.
void defineStore(AndroidHost& host) {
    const std::string store = helper("PurchaseHelper");
    auto refuse = [&host, store](const Arguments&) {
        host.postNative(store, "callbackFail", -1);
        return Value();
    };
    host.define(store, "requestProducts", signature("([T)V"), refuse);
    host.define(store, "purchaseProduct", signature("(T)V"), refuse);
    host.define(store, "restorePurchase", signature("(T)V"), refuse);
    host.define(store, "requestIncompletePurchases", "()V", [&host, store](const Arguments&) {
        host.postNative(store, "successRequestIncompletePurchases", std::vector<std::string>());
        return Value();
    });
    host.define(store, "notifyFulfillment", signature("(T)V"), [](const Arguments&) { return Value(); });
}

}  // namespace

void defineServiceMethods(AndroidHost& host) {
    defineCrashReports(host);
    defineAttribution(host);
    defineSocialEvents(host);
    defineSignIns(host);
    defineStore(host);
}

}  // namespace engine
