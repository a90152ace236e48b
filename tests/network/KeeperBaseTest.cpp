#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/ServerBox.h"

#include <gmock/gmock.h>

#include <atomic>

using Quorvane::Fields;
using testing::ElementsAre;

namespace {

struct Delegate {
    virtual ~Delegate() = default;
    virtual void heard(const std::string& answer) = 0;
};

class Keeper : public Quorvane::KeeperBase {
public:
    enum Kind { paid, asked, withoutPlayer };
    // `held` has to live until the answer.
    void request(const std::string& path, Kind kind, const std::shared_ptr<int>& held = nullptr) {
        // Both callbacks hold a copy of `held`, so its use count shows whether they still exist.
        // They capture a bare `this`, which means that the request has to keep the keeper alive
        // until it ends.
        auto done = [this, held](const Fields& answer) { tell("done " + answer.text("name")); };
        auto failed = [this, held](int code) { tell("failed " + std::to_string(code)); };
        if (kind == paid) return send(path, {}, done, failed);
        if (kind == asked) return (void)ask(path, {}, done, failed);
        sendWithoutPlayer(path, {}, done, failed);
    }
    // Static, because the test lets go of its keeper before the answer arrives and still has to
    // read the list.
    static inline std::vector<std::string> answers;
    Quorvane::DelegatePtr<Delegate> delegate;

private:
    void tell(const std::string& answer) {
        answers.push_back(answer);
        // The delegate may be gone by the time of the answer. DelegatePtr then tests false, so the
        // answer is recorded but nobody is told.
        if (delegate) delegate->heard(answer);
    }
};

class Screen : public Node, public Delegate {
public:
    bool init() { return true; }
    void heard(const std::string& answer) override { shown.push_back(answer); }
    static inline std::vector<std::string> shown;
};

}  // namespace

TEST(KeeperBaseTest, EachRequestEndsInOneFunctionOrNoneOnTheWayToTheTitle) {
    ServerBox app;
    app.scene();
    Quorvane::GameHooks::shared().playerId = [] { return 7; };
    app.server.answer("done", R"({"name": "Aki"})");
    app.server.answer("refused", GameServer::Reply::refusal(2001));
    app.server.answer("closed", GameServer::Reply(R"({"note": "Back at 10:00"})", -2000));
    enum { playerStays, screenGoes, noPlayer };
    const struct {
        const char* path;
        int situation;
        std::vector<std::string> answers, shown;
    } cases[] = {
        {"done", playerStays, {"done Aki"}, {"done Aki"}},
        {"refused", playerStays, {"failed 2001"}, {"failed 2001"}},
        {"done", screenGoes, {"done Aki"}, {}},
        {"lost", noPlayer, {"failed -1"}, {"failed -1"}},
        {"closed", playerStays, {}, {}},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(std::string(row.path) + " " + std::to_string(row.situation));
        Keeper::answers.clear();
        Screen::shown.clear();
        auto held = std::make_shared<int>();
        auto screen = RefPtr<Screen>::adopt(new Screen);
        auto keeper = RefPtr<Keeper>::adopt(new Keeper);
        keeper->delegate = screen.get();
        if (row.situation == noPlayer) app.server.disturb(GameServer::Fault::noAnswer);
        keeper->request(row.path, row.situation == noPlayer ? Keeper::withoutPlayer : Keeper::asked, held);
        // From here on the test holds no reference, so only the running request can keep the
        // keeper alive.
        keeper.reset();
        if (row.situation == screenGoes) screen.reset();
        // One reference is left, the test's own, once both callbacks are destroyed. This also
        // tells when "closed" is over, as that row calls neither callback.
        EXPECT_TRUE(app.waitUntil([&] { return held.use_count() == 1; })) << "what it captured isn't freed";
        EXPECT_EQ(Keeper::answers, row.answers);
        EXPECT_EQ(Screen::shown, row.shown);
    }
    EXPECT_EQ(app.server.requests().front().number("player_id"), 7);
    Quorvane::GameHooks::shared() = Quorvane::GameHooks();
}

// A request that pays for something loses its answer and all questions for it.
TEST(KeeperBaseTest, ALostAnswerIsAskedForAgainBeforeAnythingElseGoesOut) {
    ServerBox app;
    app.scene();
    using Again = std::function<void()>;
    Again question;
    int questions = 0;
    std::atomic<int> paidFor{0};  // the server has its own thread
    const auto countPayments = [&](const GameServer::Request&) {
        ++paidFor;
        return GameServer::Reply(R"({"name": "Aki"})");
    };
    app.server.handle("pay", countPayments);
    app.server.answer("list", R"({"name": "list"})");
    const auto ask = [&](const Again& again) {
        question = again;
        ++questions;
        return true;
    };
    // Repeats from inside the hook, before it has returned, so the request must be ready for
    // `again` by the time it asks.
    const auto askAndRepeatAtOnce = [&](const Again& again) {
        ++questions;
        again();
        return true;
    };
    enum { yes, twice, atOnce, title, nobodyThere };
    // Nine lost answers use up the first send and its eight repeats, after which the player is
    // asked. With 18 the second round is lost as well, hence two questions. Without a hook to ask,
    // the request fails with -1 straight away.
    const struct {
        int way, lostAnswers, questions;
        std::vector<std::string> answers;
    } cases[] = {
        {yes, 9, 1, {"done Aki", "done list"}},          {twice, 18, 2, {"done Aki", "done list"}},
        {atOnce, 9, 1, {"done Aki", "done list"}},       {title, 9, 1, {"done list"}},
        {nobodyThere, 9, 0, {"failed -1", "done list"}},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.way);
        Keeper::answers.clear();
        questions = paidFor = 0;
        Quorvane::GameHooks::shared() = Quorvane::GameHooks();
        Quorvane::GameHooks::shared().playerId = [] { return 7; };
        if (row.way != nobodyThere) Quorvane::GameHooks::shared().askAgain = ask;
        if (row.way == atOnce) Quorvane::GameHooks::shared().askAgain = askAndRepeatAtOnce;
        app.server.disturb(GameServer::Fault::noAnswer, row.lostAnswers);
        const auto keeper = RefPtr<Keeper>::adopt(new Keeper);
        keeper->request("pay", Keeper::paid);
        keeper->request("list", Keeper::asked);
        for (int i = 0; i < row.questions && row.way != atOnce; ++i) {
            ASSERT_TRUE(app.waitUntil([&] { return question != nullptr; }));
            app.stepSeconds(1);
            EXPECT_TRUE(Keeper::answers.empty()) << "something went out while the question was open";
            // Emptying `question` lets the next turn of the loop wait for a new question instead
            // of finding the old one.
            const Again again = std::exchange(question, nullptr);
            // Not calling `again` stands for the way to the title: "pay" then reports nothing, but
            // "list" must still go out.
            if (row.way != title) again();
        }
        EXPECT_TRUE(app.waitUntil([&] { return Keeper::answers.size() >= row.answers.size(); }));
        EXPECT_EQ(Keeper::answers, row.answers);
        EXPECT_EQ(questions, row.questions);
        // However often the request was repeated, the handler ran once. The server answers repeats
        // from what it has already done.
        EXPECT_EQ(paidFor, 1);
    }
    Quorvane::GameHooks::shared() = Quorvane::GameHooks();
}
