#include "Classes/models/Coop/RTC.h"
#include "libs/Quorvane/Internal/AppsFlyerWrapper.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Internal/ClipboardWrapper.h"
#include "libs/Quorvane/Internal/CrashlyticsWrapper.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Internal/FacebookWrapper.h"
#include "libs/Quorvane/Internal/GooglePlusWrapper.h"
#include "libs/Quorvane/Internal/LocationWrapper.h"
#include "libs/Quorvane/Internal/NWWrapper.h"
#include "libs/Quorvane/Internal/TaskWrapper.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Notification/LocalNotificationWrapper.h"
#include "libs/Quorvane/RTC/IRTCBehavior.h"
#include "libs/Quorvane/Resource/DownloadedDataModel.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/android/AndroidHost.h"
#include "platform/android/HostRecords.h"
#include "platform/engine/base/Clock.h"
#include "platform/engine/base/Log.h"
#include "server/StandInServer.h"
#include "tests/support/AppBox.h"

using engine::AndroidHost;
using engine::Arguments;
using Quorvane::Coordinate;
using Quorvane::FacebookWrapper;
using Quorvane::GetLocationAccuracy;
using Quorvane::GetLocationError;
using Quorvane::GooglePlusWrapper;
using Quorvane::Internal::DeviceWrapper;
using Quorvane::Internal::LocationWrapper;
using Quorvane::Internal::NWWrapper;
using testing::ElementsAre;

namespace {

const std::string kPackage = "jp/morrowick/Quorvane/";

// Remembers whatever a bridge tells it.
class Listener : public Ref {
public:
    std::vector<std::string> heard;

    void done() { heard.push_back("done"); }
    void failed(const char* reason) { heard.push_back(std::string("failed: ") + reason); }
    void cancelled() { heard.push_back("cancelled"); }
    void answered(const std::string& text) { heard.push_back("answer: " + text); }
    void unanswered(const std::string& text) { heard.push_back("no answer: " + text); }
    void found(Coordinate place) {
        heard.push_back(std::to_string(static_cast<int>(place.latitude)) + (place.isValid ? " valid" : ""));
    }
    void lost(GetLocationError error, const std::string& reason) {
        heard.push_back(std::to_string(static_cast<int>(error)) + " " + reason);
    }
};

class BridgesTest : public testing::Test {
protected:
    void define(const std::string& helper, const char* method, const char* signature,
                AndroidHost::Handler handler) {
        host.define(kPackage + helper, method, signature, std::move(handler));
    }
    void ignore(const std::string& helper, const char* method, const char* signature) {
        define(helper, method, signature, [](const Arguments&) { return Value(); });
    }

    AppBox app;
    AndroidHost& host = AndroidHost::getInstance();
    RefPtr<Listener> listener = RefPtr<Listener>::adopt(new Listener);
};

}  // namespace

TEST_F(BridgesTest, TranslatesDeviceFacts) {
    define("DeviceHelper", "getSimCountry", "()Ljava/lang/String;", [](const Arguments&) { return "JP"; });
    EXPECT_EQ(DeviceWrapper::getSimCountry(), "jp");
    bool keptOn = false;
    define("DeviceHelper", "setKeepScreenOn", "(Z)V",
           [&](const Arguments& a) { return Value(keptOn = a[0].asBool()); });
    DeviceWrapper::setSleepEnabled(false);
    EXPECT_TRUE(keptOn);
    DeviceWrapper::setSleepEnabled(true);
    EXPECT_FALSE(keptOn);
}

TEST_F(BridgesTest, AMissingMethodIsLoggedAndAnsweredWithNothing) {
    host.remove(kPackage + "DeviceHelper", "isAmazonApps", "()Z");
    EXPECT_EQ(DeviceWrapper::getDeviceTypeString(), "android");
    EXPECT_TRUE(app.logged("Failed to find static method of isAmazonApps"));
    host.remove(kPackage + "DeviceHelper", "getDeviceToken", "()Ljava/lang/String;");
    engine::clearRecentLogLines();
    EXPECT_EQ(DeviceWrapper::getDeviceToken(), "");
    host.remove(kPackage + "CrashlyticsHelper", "log", "(Ljava/lang/String;)V");
    Quorvane::CrashlyticsWrapper::log("line");
    EXPECT_THAT(engine::recentLogLines(), ElementsAre("QuorvaneApp: Failed to find static method",
                                                      "QuorvaneApp: Failed to find static method of log",
                                                      "QuorvaneApp: void logJni(const char*)"));
    host.remove(kPackage + "NetworkHelper", "getNetworkStatus", "()I");
    EXPECT_EQ(NWWrapper::getNetworkStatus(), 3);
}

TEST_F(BridgesTest, MapsTravelWithWhatJavaKnows) {
    using Quorvane::AppsFlyerWrapper;
    std::size_t references = engine::Jni::liveLocalReferences();
    AppsFlyerWrapper::addTrackValueInt("af_price", 5);
    AppsFlyerWrapper::sendTrackingWithName("bought",
                                           {{"count", 3},
                                            {"price", 0.5},
                                            {"first", true},
                                            {"name", "\xF0\x9F\x98\x80"},
                                            {"rate", 0.5f},
                                            {"list", ValueVector{1, "two", true, 2.5, ValueVector{3}}},
                                            {"map", ValueMap{{"a", 1}}}});
    AppsFlyerWrapper::sendTrackingWithName("empty", {});
    FacebookWrapper::sendTracking(FacebookWrapper::AchievedLevel,
                                  {{"level", 9}, {"name", "x"}, {"rate", 0.5}}, 5.0);
    FacebookWrapper::sendTracking(FacebookWrapper::CompleteTutorial, {{"level", 9}}, 5.0);
    EXPECT_EQ(engine::Jni::liveLocalReferences(), references);

    auto events = host.records().events();
    ASSERT_EQ(events.size(), 4u);
    ValueMap expected{{"af_price", 5},
                      {"count", 3},
                      {"price", 0.5},
                      {"first", true},
                      {"name", "\xF0\x9F\x98\x80"},
                      {"list", ValueVector{1, "two", 2.5}}};
    EXPECT_EQ(Value(events[0].values), Value(expected));
    EXPECT_TRUE(events[1].values.empty());
    EXPECT_EQ(Value(events[2].values), Value(ValueMap{{"level", 9}, {"name", "x"}, {"value", 5.0}}));
    EXPECT_EQ(events[3].name, "CompleteTutorial");

    // No parameters are null, others that can't travel an empty bundle.
    std::vector<bool> nulls;
    define("FacebookHelper", "sendTrackingEventName", "(Ljava/lang/String;Landroid/os/Bundle;)V",
           [&](const Arguments& a) {
               nulls.push_back(a[1].isNull());
               return Value();
           });
    FacebookWrapper::sendTrackingEventNameWithParams("event", {});
    FacebookWrapper::sendTrackingEventNameWithParams("event", {{"rate", 0.5}});
    EXPECT_THAT(nulls, ElementsAre(true, false));
}

TEST_F(BridgesTest, ASignInIsAnsweredOnce) {
    GooglePlusWrapper* network = GooglePlusWrapper::getInstance();
    const std::string helper = kPackage + "GooglePlusHelper";
    auto login = [&] {
        network->login(listener.get(), &Listener::done, &Listener::failed, &Listener::cancelled);
    };
    login();  // as the host is: no such service
    EXPECT_TRUE(listener->heard.empty());
    app.step(3);
    EXPECT_THAT(listener->heard, ElementsAre("failed: sign-in is not available"));
    EXPECT_EQ(listener->getReferenceCount(), 1u);

    listener->heard.clear();
    ignore("GooglePlusHelper", "login", "()V");
    login();
    host.callNative(helper, "callbackSuccessLogin", "T", "A", "B");
    host.callNative(helper, "callbackCancel");
    app.step();
    EXPECT_THAT(listener->heard, ElementsAre("done"));
    EXPECT_EQ(network->getAccount()->token + network->getAccount()->first + network->getAccount()->second,
              "TAB");

    std::string token;
    define("GooglePlusHelper", "logout", "(Ljava/lang/String;)V",
           [&](const Arguments& a) { return Value(token = a[0].asString()); });
    network->logout(nullptr, nullptr, nullptr, nullptr);
    EXPECT_EQ(token, "T");
    EXPECT_EQ(network->getAccount()->token, "");

    login();
    network->cancelLoggingIn();
    EXPECT_EQ(listener->getReferenceCount(), 1u);
    host.callNative(helper, "callbackSuccess");
    app.step();
    host.remove(helper, "login", "()V");
    login();
    app.step();
    EXPECT_THAT(listener->heard, ElementsAre("done", "failed: no login"));
}

TEST_F(BridgesTest, TellsWhyThereIsNoPlace) {
    LocationWrapper* location = LocationWrapper::getInstance();
    const std::string helper = kPackage + "LocationManager";
    std::vector<int> levels;
    define("LocationManager", "start", "(FI)V", [&](const Arguments& a) {
        levels.push_back(a[1].asInt());
        return Value();
    });
    auto ask = [&](int accuracy) {
        location->getLocationInfo(listener.get(), &Listener::found, &Listener::lost, 10,
                                  static_cast<GetLocationAccuracy>(accuracy));
    };
    const struct {
        bool error, denied, timedOut;
    } causes[] = {{true, true, false}, {true, true, true}, {true, false, false}, {false, false, false}};
    for (const auto& cause : causes) {
        ask(4);
        host.callNative(helper, "callbackFail", cause.error, cause.denied, cause.timedOut, "why");
    }
    EXPECT_THAT(listener->heard, ElementsAre("0 why", "1 why", "3 why", "2 why"));
    ask(7);
    EXPECT_EQ(levels.back(), 0);
    host.callNative(helper, "callbackSuccess", 35.0, 139.0, 5.0);
    ask(1);
    location->getLocationCancel();
    host.callNative(helper, "callbackSuccess", 36.0, 139.0, 5.0);
    EXPECT_EQ(listener->heard.back(), "35 valid");
    EXPECT_EQ(listener->getReferenceCount(), 1u);
}

TEST_F(BridgesTest, ALateAnswerReachesNobody) {
    const std::string helper = kPackage + "NetworkHelper";
    ignore("NetworkHelper", "postJson", "(Ljava/lang/String;Ljava/lang/String;)V");
    NWWrapper* post = NWWrapper::create();
    post->setTarget(listener.get(), &Listener::answered, &Listener::unanswered);
    post->asyncConnection("http://game/list", "{}");
    host.callNative(helper, "callbackSuccessConnection", "first");
    EXPECT_TRUE(listener->heard.empty());
    host.callNative(helper, "callbackFailedConnection", "second");
    app.step(2);
    host.callNative(helper, "callbackSuccessConnection", "third");
    app.step(2);
    EXPECT_THAT(listener->heard, ElementsAre("answer: first"));
}

TEST_F(BridgesTest, AnEmptyFileIsAFile) {
    StandInServer files;
    files.answer("/empty", StandInServer::Answer(""));
    auto* data = NWWrapper::getContentsFromURL(files.url("/empty"));
    ASSERT_NE(data, nullptr);
    EXPECT_EQ(data->getSize(), 0u);
    data->release();
    EXPECT_EQ(NWWrapper::getContentsFromURL(files.url("/missing")), nullptr);
}

TEST_F(BridgesTest, NoticesGoByTheSecond) {
    using Quorvane::LocalNotificationWrapper;
    engine::setSystemTimeForTest(1000'400'000);
    Quorvane::DateTime now(false);
    LocalNotificationWrapper::send("soon", now.addSeconds(90), 5);
    LocalNotificationWrapper::send("never", Quorvane::DateTime::unlimited(), 6);
    LocalNotificationWrapper::send("past", now.addSeconds(-90), 7);
    auto notices = host.records().notifications();
    ASSERT_EQ(notices.size(), 2u);
    EXPECT_NEAR(static_cast<double>(notices[0].dueTime) / 1e6, 1090, 1);
    LocalNotificationWrapper::cancel(5);
    EXPECT_EQ(host.records().notifications().size(), 1u);
    engine::setSystemTimeForTest(0);
}

TEST_F(BridgesTest, LeavesTheGameForPagesAndOtherApplications) {
    std::vector<std::string> shown;
    define("WebViewHelper", "showWebView", "(Ljava/lang/String;)V", [&](const Arguments& a) {
        shown.push_back(a[0].asString());
        return Value();
    });
    Quorvane::BrowserWrapper::showWebViewWithLocalFile("web/help.html");
    Quorvane::NetworkManager::setServerAddress("http://127.0.0.1:20000/");
    for (const char* page : {"app/store.html", "https://example.com/a?b=c:d", "app/war.html#a:b"})
        Quorvane::BrowserWrapper::showWebView(page);
    EXPECT_THAT(shown, ElementsAre("file:///web/help.html", "http://127.0.0.1:20000/app/store.html",
                                   "https://example.com/a?b=c:d", "http://127.0.0.1:20000/app/war.html#a:b"));

    define("TaskHelper", "runTaskWithUrl", "(Ljava/lang/String;)Z",
           [](const Arguments& a) { return Value(a[0].asString() == "line://msg"); });
    EXPECT_TRUE(Quorvane::TaskWrapper::runTaskWithUrl("line://msg"));
    EXPECT_FALSE(Quorvane::TaskWrapper::runTaskWithUrl("unknown://msg"));
    Quorvane::ClipboardWrapper::copy("ABC 123");
    EXPECT_EQ(host.records().clipboard(), "ABC 123");
}

TEST_F(BridgesTest, AShortRangeGameDoesNotStart) {
    for (RTC::Role role : {RTC::Host, RTC::Guest}) {
        auto* connection = RTC::getGameKit(role);
        ASSERT_NE(connection, nullptr);
        EXPECT_TRUE(connection->isDestroy());
        EXPECT_FALSE(connection->start("Aki", "", 4, false, 0));
        EXPECT_TRUE(connection->send("hello", 5, 0)) << "nobody could miss it";
    }
    EXPECT_EQ(RTC::getGameKit(static_cast<RTC::Role>(0)), nullptr);
}

// On the main thread, and once there is a screen to lead away from.
TEST_F(BridgesTest, LinksFromOutsideBeginInTheNextFrame) {
    host.callNative(kPackage + "LaunchHelper", "launchFrom", std::string("dG9rZW4="));
    EXPECT_FALSE(TouchInterceptor::isIntercepted());
    app.step();
    EXPECT_TRUE(TouchInterceptor::isIntercepted());
}
