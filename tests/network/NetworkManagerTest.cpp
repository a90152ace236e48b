#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/ErrorReport.h"
#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Network/CCJSONConverter.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Network/NetworkManagerKeyHelper.h"
#include "libs/Quorvane/Network/TransferDataModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/android/AndroidHost.h"
#include "platform/engine/base/Clock.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/ServerBox.h"

#include <atomic>
#include <thread>

using engine::Arguments;
using Quorvane::GameHooks;
using Quorvane::MyBase;
using Quorvane::NetworkManager;
using Quorvane::TransferDataModel;
using testing::ElementsAre;

namespace {

// A controller that remembers how it was answered: "ok 0 {...}" or "failed -1".
class Keeper : public Ref {
public:
    // Hands back the token the request was sent under. Passing that token in again later continues
    // the old request instead of starting a new one; an empty token asks for a fresh one.
    std::string request(const std::string& path, const ValueMap& parameters = {{"player_id", 7}},
                        const std::string& token = "") {
        Quorvane::INetworkManager* request = NetworkManager::create();
        request->setTarget(this, &Keeper::succeeded, &Keeper::failed);
        request->setToken(token);
        request->asyncConnection(path, parameters);
        return request->getToken();
    }
    std::vector<std::string> answers;
    // Does nothing by default, so the callbacks can call it without a check.
    std::function<void()> onAnswer = [] {};

private:
    void succeeded(TransferDataModel* answer) {
        // Writing the value out again sorts its keys and evens out its numbers, so tests can
        // compare plain text whatever form the answer had.
        answers.push_back("ok " + std::to_string(answer->getCode()) + " " +
                          CCJSONConverter::strUnformattedFrom(answer->getValueAsMap()));
        onAnswer();
    }
    void failed(int code) {
        answers.push_back("failed " + std::to_string(code));
        onAnswer();
    }
};

// Answers every POST as a test says, without a server.
struct FakeHost {
    struct Post {
        std::string path;
        ValueMap envelope;
        std::string body;
        double time;
        std::string value(const char* name) { return envelope["value"].asMap()[name].asString(); }
    };
    std::vector<Post> posts;
    std::string answer;  // "": the transfer fails

    // Sets the server address and puts its own postJson in place of the host's. The lambda keeps
    // `this`, so the FakeHost has to outlive the requests made through it.
    FakeHost() {
        engine::AndroidHost& host = engine::AndroidHost::getInstance();
        NetworkManager::setServerAddress("http://game/");
        host.define(
            "jp/morrowick/Quorvane/NetworkHelper", "postJson", "(Ljava/lang/String;Ljava/lang/String;)V",
            [this, &host](const Arguments& a) {
                posts.push_back({a[0].asString().substr(12), CCJSONConverter::dictionaryFrom(a[1].asString()),
                                 a[1].asString(), engine::Director::getInstance()->frameClock()});
                // The answer goes back through the host's native callbacks, as a real transfer's
                // would. An empty `answer` takes the failure callback.
                host.postNative("jp/morrowick/Quorvane/NetworkHelper",
                                answer.empty() ? "callbackFailedConnection" : "callbackSuccessConnection",
                                answer.empty() ? "no connection" : answer);
                return Value();
            });
    }

    // With the key of index A1.
    static std::string signedAnswer(const std::string& value, int code) {
        // The signature covers the canonical text of the value, not the text as sent, so a value
        // with unsorted keys can still be signed correctly.
        return "{\"code\":" + std::to_string(code) +
               ",\"index\":\"A1\",\"date\":\"2024-03-05 07:08:09\",\"key\":\"" +
               GameServer::sign(GameServer::canonicalText(value), "Heron") + "\",\"value\":" + value + "}";
    }
};

class NetworkManagerTest : public testing::Test {
protected:
    // Runs before the members are destroyed, so the resets happen while the app and the keeper
    // still exist.
    ~NetworkManagerTest() override {
        engine::setSystemTimeForTest(0);
        Quorvane::DateTime::resetForTest();
        GameHooks::shared() = GameHooks();
        Quorvane::Localized::resetForTest();
        MyBase::application()->init();
    }
    // Counts all answers since the list was last cleared, so a test that doesn't clear it passes a
    // running total, such as reach(1) and then reach(3). It returns early as soon as enough are
    // there.
    void reach(std::size_t answers) {
        ASSERT_TRUE(app.stepUntil([&] { return keeper->answers.size() >= answers; }, 4000));
    }

    ServerBox app;
    // Declared after `app` and so destroyed before it.
    RefPtr<Keeper> keeper = RefPtr<Keeper>::adopt(new Keeper);
};

}  // namespace

// Whatever could vary in the body is fixed first: country, user agent, time difference, data
// version, clock and key index. Only then can the whole text be compared, including the key, which
// changes with any byte of the value.
TEST_F(NetworkManagerTest, SignsWhatTheServerExpectsToTheByte) {
    FakeHost host;
    engine::AndroidHost& android = engine::AndroidHost::getInstance();
    android.settings().country = "JP";
    android.settings().userAgent = "test";
    android.define("jp/morrowick/Quorvane/DeviceHelper", "getTimeDifference", "()I",
                   [](const Arguments&) { return 0; });
    MyBase::application()->setMasterDataVersion(3);
    // The clock counts microseconds. Its last six digits, 000012, come back as the end of the
    // token.
    engine::setSystemTimeForTest(1709590089000012);  // 07:08:09 in the game's time zone
    unsigned seed = 0;
    // The index is drawn with rand(), so this looks for a seed whose first draw is A1. The search
    // itself uses up that draw, which is why the seed is set once more below.
    do std::srand(++seed);
    while (Quorvane::NetworkManagerKeyHelper::getIndex() != "A1");
    std::srand(seed);

    // The caller's "header" has to give way to the one that the network layer builds. The slots
    // show the sorting, 9 before 10, and a null that is kept.
    keeper->request("quest/solo/scan", {{"name", "<\xC3\xA9/>"},
                                        {"player_id", 123456},
                                        {"rate", 0.1f},
                                        {"slots", ValueMap{{"10", 1}, {"9", 2}, {"B", Value()}}},
                                        {"header", "the layer's own"}});
    // A request is merely queued when it is made; the post goes out with the next step.
    EXPECT_TRUE(host.posts.empty());
    app.step();
    ASSERT_EQ(host.posts.size(), 1u);
    EXPECT_EQ(host.posts[0].path, "quest/solo/scan");
    EXPECT_EQ(host.posts[0].body,
              R"({"access_token":"","index":"A1",)"
              R"("key":"3575edd15537b6cdab572762022c7c6a0e7fec8bfb222d34ca5b53de8744e049",)"
              R"("token":"20240305070809000012","value":)"
              R"({"header":{"country":"JP","device_type":"android","language":"en","resource_versions":{)"
              R"("background_dl_file_version":0,"font_dl_file_version":0,"foreground_dl_file_version":0,)"
              R"("localized_text_version":0,"master_data_version":3,"plist_dl_file_version":0,)"
              R"("tutorial_dl_file_version":0},"timezone":0,"user_agent":"test","version":"7.10.0.0"},)"
              "\"name\":\"<\xC3\xA9/>\","
              R"("player_id":123456,"rate":0.1,"slots":{"9":2,"10":1,"B":null}}})");
}

// Each row sends the same kind of answer with one thing changed, and only the first may pass. A
// mismatch ends in -4 and the keeper doesn't see the value.
TEST_F(NetworkManagerTest, AcceptsOnlyTheServersSignature) {
    const std::string right = "fcadb311ca18080ce23736e9a31c10b2c85d4cdf11bbfb04d56aafc396f6adde";
    const struct {
        const char* what;
        std::string note, index, key, outcome;
    } cases[] = {
        {"its own form of the numbers", "a<b", "B2", right,
         R"(ok 0 {"list":[1,{"9":3000000000,"10":0.5}],"note":"a<b"})"},
        {"another value", "a<c", "B2", right, "failed -4"},
        {"signed without the escapes", "a<b", "B2",
         "ee66f68bfd4a78c9c4d41a4d18c4a5b4f7e39093e51b67e6dafa25d24a7e3638", "failed -4"},
        {"the empty key of an unknown index", "a<b", "E5",
         "34565d28b7c5aa555ce31039059397042affa8c39580b9a8ad86c7d1481154d9", "failed -4"},
        {"half a signature", "a<b", "B2", right.substr(0, 32), "failed -4"},
    };
    FakeHost host;
    for (const auto& row : cases) {
        // Sent on purpose in another form than the one signed: 1.0, 5e-1 and 3e9 with key 10
        // before 9. The check has to bring it to 1, 0.5 and 3000000000 with 9 before 10 before it
        // compares.
        host.answer = R"({"value":{"note":")" + row.note +
                      R"(","list":[1.0,{"10":5e-1,"9":3e9}]},"code":0,"index":")" + row.index +
                      R"(","date":"2024-03-05 07:08:09","key":")" + row.key + "\"}";
        keeper->answers.clear();
        keeper->request("list");
        reach(1);
        EXPECT_THAT(keeper->answers, ElementsAre(row.outcome)) << row.what;
    }
}

// Text that isn't a complete envelope gives -3, a missing signature -4. With a valid signature a
// code such as 2001 still counts as a success here and is passed on with the answer.
TEST_F(NetworkManagerTest, TakesAnswersApart) {
    const struct {
        std::string text;
        const char* outcome;
    } cases[] = {
        {"{\"code\":0}", "failed -3"},
        {"<html>", "failed -3"},
        {"[]", "failed -3"},
        {FakeHost::signedAnswer("{}", 0), "ok 0 {}"},
        {FakeHost::signedAnswer("{}", 2001), "ok 2001 {}"},
        {"{\"code\":1.9,\"index\":\"A1\",\"value\":5,\"key\":\"" + GameServer::sign("\"\"", "Heron") + "\"}",
         "ok 1 {}"},
        {"{\"code\":-2000,\"value\":{}}", "failed -4"},  // anyone could have sent this
    };
    std::vector<std::string> reports;
    Quorvane::ErrorReport::listener = [&](const std::string& message) { reports.push_back(message); };
    FakeHost host;
    for (const auto& row : cases) {
        host.answer = row.text;
        keeper->answers.clear();
        keeper->request("list");
        reach(1);
        EXPECT_THAT(keeper->answers, ElementsAre(row.outcome)) << row.text;
    }
    // The listener refers to the local `reports`, so it must be gone before the test returns.
    Quorvane::ErrorReport::listener = nullptr;
    EXPECT_THAT(reports, ElementsAre("wrong json format.", "wrong json format.", "wrong json format.",
                                     "hash invalid."));
    // The signed answers also set the game's clock. It keeps running afterwards, so the seconds
    // are left out of the comparison.
    EXPECT_EQ(Quorvane::DateTime(true).toString("%Y-%m-%d %H:%M"), "2024-03-05 07:08");
}

TEST_F(NetworkManagerTest, RepeatsAFailedRequestEightTimes) {
    FakeHost host;
    keeper->request("quest/solo/scan");
    keeper->request("next");
    reach(2);
    EXPECT_THAT(keeper->answers, ElementsAre("failed -1", "failed -1"));
    // Two requests with nine posts each, the first send and eight repeats. The tenth post is
    // "next", so the first request uses up its tries before the second begins.
    ASSERT_EQ(host.posts.size(), 18u);
    EXPECT_EQ(host.posts[9].path, "next");
    std::set<std::string> tokens;
    for (std::size_t i = 0; i < 9; ++i) {
        // A repeat goes to common/retry under a new token of its own and names the original by
        // path and first token. That lets the server recognise what it has already done.
        tokens.insert(host.posts[i].envelope["token"].asString());
        if (i == 0) continue;
        EXPECT_EQ(host.posts[i].path, "common/retry");
        EXPECT_EQ(host.posts[i].value("api"), "/quest/solo/scan");
        EXPECT_EQ(host.posts[i].value("request_token"), host.posts[0].envelope["token"].asString());
    }
    EXPECT_EQ(tokens.size(), 9u);

    keeper->request("title/check", {});  // the server couldn't tell whose request it repeats
    reach(3);
    // Without a player_id there is a single post and no repeat: 18 + 1 = 19.
    EXPECT_EQ(host.posts.size(), 19u);
}

// The code -4000 makes the request wait and try again, five seconds apart, and reach the keeper
// after the ninth post.
TEST_F(NetworkManagerTest, ComesBackLaterWhateverTheScene) {
    FakeHost host;
    host.answer = FakeHost::signedAnswer("{}", -4000);
    app.scene();
    keeper->request("list");
    app.stepSeconds(2);
    // The scene is replaced in the middle of the first wait. If the wait belonged to the old
    // scene, the repeat would be lost with it and reach() would run out.
    engine::Director::getInstance()->replaceScene(Scene::create());
    reach(1);
    EXPECT_THAT(keeper->answers, ElementsAre("failed -4000"));
    ASSERT_EQ(host.posts.size(), 9u);
    for (std::size_t i = 1; i < 9; ++i) EXPECT_NEAR(host.posts[i].time - host.posts[i - 1].time, 5, 0.1);
}

TEST_F(NetworkManagerTest, AHostThatCannotPostEndsTheRequest) {
    engine::AndroidHost::getInstance().remove("jp/morrowick/Quorvane/NetworkHelper", "postJson",
                                              "(Ljava/lang/String;Ljava/lang/String;)V");
    keeper->request("list", {});
    keeper->request("list", {});
    app.step();
    // Even when the post fails at once, the keeper isn't called within the first step. Both
    // requests must still end, so a failed post may not block the queue.
    EXPECT_TRUE(keeper->answers.empty());
    reach(2);
}

TEST_F(NetworkManagerTest, SendsOneAfterTheOther) {
    // Registered under an empty path to serve requests that have no answer of their own.
    app.server.answer("", "{}");
    std::vector<std::string> seen;
    RefPtr<Keeper> other = RefPtr<Keeper>::adopt(new Keeper);
    // While an answer is handled, the next request waits, and so does one that the handler makes.
    keeper->onAnswer = [&] {
        // "second" is already waiting at this point, so "third" goes behind it. The first answer
        // sees one request at the server, and the next one for this keeper sees three, which gives
        // "1" and "3".
        if (seen.empty()) keeper->request("third");
        seen.push_back(std::to_string(app.server.requests().size()));
    };
    keeper->request("first");
    // Made from another thread, but joined before the app is stepped, so its place after "first"
    // is certain.
    std::thread([&] { other->request("second"); }).join();
    reach(2);
    EXPECT_THAT(seen, ElementsAre("1", "3"));
    EXPECT_EQ(other->answers.size(), 1u);
    // The requests have let go of their target, and the test's own reference is the last.
    EXPECT_EQ(keeper->getReferenceCount(), 1u);
}

TEST_F(NetworkManagerTest, SurvivesTheServersFaults) {
    using Fault = GameServer::Fault;
    const struct {
        Fault fault;
        int times;
        const char* outcome;
        // How often the handler ran. It puts its count into the answer, so a draw made twice would
        // show as 2. Eight lost answers still leave the ninth post, while nine end in -1 although
        // the draw was made.
        int calls;
    } cases[] = {{Fault::noAnswer, 8, "ok 0 {\"count\":1}", 1},
                 {Fault::halfAnswer, 1, "ok 0 {\"count\":1}", 1},
                 {Fault::noAnswer, 9, "failed -1", 1},
                 {Fault::wrongSignature, 1, "failed -4", 1},
                 {Fault::notArrived, 1, "ok 0 {\"count\":1}", 1},
                 {Fault::notArrived, 7, "ok 0 {\"count\":1}", 1},
                 {Fault::notArrived, 8, "failed -1", 0}};
    for (const auto& row : cases) {
        std::atomic<int> calls{0};  // the server has its own thread
        app.server.handle("gacha/draw", [&](const GameServer::Request& request) {
            EXPECT_EQ(request.number("player_id"), 7);
            return "{\"count\":" + std::to_string(++calls) + "}";
        });
        // The faults are set after the handler and before the request, so they hit this request's
        // own posts and repeats.
        app.server.disturb(row.fault, row.times);
        keeper->answers.clear();
        keeper->request("gacha/draw");
        reach(1);
        EXPECT_THAT(keeper->answers, ElementsAre(row.outcome));
        EXPECT_EQ(calls, row.calls);
    }
}

TEST_F(NetworkManagerTest, AnOldRequestIsAnsweredLater) {
    using Fault = GameServer::Fault;
    // In the first row the server did the work and its nine answers were lost; in the second it
    // heard nothing. Either way the later request has to end with a count of 1.
    for (const auto& [fault, times] : {std::pair(Fault::noAnswer, 9), std::pair(Fault::notArrived, 9)}) {
        std::atomic<int> calls{0};  // the server has its own thread
        app.server.handle("shop/continue", [&](const GameServer::Request&) {
            return "{\"count\":" + std::to_string(++calls) + "}";
        });
        keeper->answers.clear();
        app.server.disturb(fault, times);
        const std::string token = keeper->request("shop/continue");
        reach(1);
        // The same token marks this as the old request. The server gives the stored answer or does
        // the work for the first time, and the token comes back unchanged.
        EXPECT_EQ(keeper->request("shop/continue", {{"player_id", 7}}, token), token);
        reach(2);
        EXPECT_THAT(keeper->answers, ElementsAre("failed -1", "ok 0 {\"count\":1}"));
    }
}

TEST_F(NetworkManagerTest, KeepsTheNewestAccessToken) {
    GameServer::Reply reply("{}");
    reply.accessToken = "secret";
    reply.resourceUpdateRequired = true;
    app.server.answer("auth/login", reply);
    app.server.answer("list", "{}");
    keeper->request("auth/login");
    reach(1);
    EXPECT_TRUE(MyBase::application()->isResourceUpdateRequired());
    keeper->request("list");
    // The reply to the first "list" names no token, so the second one shows that such a reply
    // leaves the stored token in place.
    keeper->request("list");
    reach(3);
    EXPECT_EQ(app.server.requests().back().accessToken, "secret");
}

TEST_F(NetworkManagerTest, MaintenanceLeadsToTheTitle) {
    std::string shown;
    std::function<void()> ok;
    GameHooks::shared().showNotice = [&](const std::string& text, const std::function<void()>& onOK) {
        shown = text;
        // Kept so that the test can press the button itself, after it has checked that the notice
        // is up.
        ok = onOK;
    };
    Scene* title = nullptr;
    GameHooks::shared().createTitleScene = [&] { return title = Scene::create(); };
    app.scene();
    app.server.answer("list", GameServer::Reply(R"({"note":"Back at 10:00"})", -2000));
    app.server.answer("next", "{}");
    keeper->request("list");
    keeper->request("next");
    // The one answer comes from "next": "list" ends in the notice without a callback, and the
    // queue goes on behind it.
    reach(1);
    EXPECT_THAT(keeper->answers, ElementsAre("ok 0 {}"));
    EXPECT_EQ(shown, "Back at 10:00");
    ok();
    // The change of scene takes effect while the app is stepped, not within ok().
    app.stepSeconds(1);
    EXPECT_EQ(app.scene(), title);
}

// The code 9902 is dealt with before the keeper hears of it, whether or not the answer names a
// usable language. The rows build on each other: the second names none and the third one that is
// refused, so both keep the "ko" of the first.
TEST_F(NetworkManagerTest, AChangeOfLanguageDropsWhatWasDownloaded) {
    int reloads = 0;
    GameHooks::shared().reloadBattleResources = [&] { ++reloads; };
    const struct {
        const char* value;
        const char* language;
    } cases[] = {
        {R"({"change_language":"ko"})", "ko"}, {"{}", "ko"}, {R"({"change_language":"../x"})", "ko"}};
    for (const auto& row : cases) {
        // Written anew for each row, together with a version other than 0, so that every row has
        // something to drop.
        std::string picture = app.write("images/unit/1.png", "x");
        MyBase::application()->setMasterDataVersion(5);
        app.server.answer("list", GameServer::Reply(row.value, 9902));
        keeper->request("list");
        // No callback comes that reach() could count, so the version going back to 0 is the sign
        // that the answer was handled.
        EXPECT_TRUE(app.stepUntil([&] { return MyBase::application()->getMasterDataVersion() == 0; }));
        EXPECT_EQ(Quorvane::Localized::currentLanguage(), row.language);
        EXPECT_EQ(engine::SettingsStore::getString("CurrentLanguage"), row.language);
        EXPECT_NE(access(picture.c_str(), F_OK), 0);
    }
    EXPECT_EQ(reloads, 3);
    EXPECT_TRUE(keeper->answers.empty());
}

TEST_F(NetworkManagerTest, DownloadsWholeFilesOnly) {
    StandInServer files;
    // The length is given because the text holds a zero byte, and without it the string would end
    // after "picture". The data is 7 + 1 + 4 = 12 bytes long.
    std::string data("picture\0data", 12), digest = "e18f0d19f458625c065ec89b3213ffe8";
    using Answer = StandInServer::Answer;
    const std::string folder = app.dataFolder();
    const struct {
        const char* what;
        Answer digest;
        bool checks;
        std::string path;
        bool done;
    } cases[] = {{"right digest", Answer(digest), true, folder + "images/a.png", true},
                 {"digest and a line break", Answer(digest + "\n"), true, folder + "b.png", false},
                 {"no digest", Answer::error(404), true, folder + "c.png", false},
                 {"digest not asked for", Answer::error(404), false, folder + "d.png", true},
                 {"a place nobody can write to", Answer(digest), true, "/proc/e.png", false}};
    files.answer("/a.png", Answer(data));
    for (const auto& row : cases) {
        files.answer("/a.png.md5", row.digest);
        // Starts as true, so the failing rows show that the call really returned false.
        bool done = true;
        // The call returns its result directly, so it runs on a thread of its own here. The join
        // makes `done` safe to read.
        std::thread([&] {
            done = NetworkManager::downloadFile(files.url("/a.png"), row.path, row.checks);
        }).join();
        EXPECT_EQ(done, row.done) << row.what;
        // A failed download may leave nothing to read at its path. Each row has a path of its own,
        // so a file from an earlier row can't hide that.
        EXPECT_EQ(engine::Files::readBytes(row.path), row.done ? data : "") << row.what;
    }
    // Leaving out the digest doesn't turn a missing file into a success.
    EXPECT_FALSE(NetworkManager::downloadFile(files.url("/missing"), folder + "f.png", false));
}
