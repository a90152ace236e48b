#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/ServerBox.h"

#include <gmock/gmock.h>

using Quorvane::Fields;
using testing::ElementsAre;

namespace {

struct Delegate {
    virtual ~Delegate() = default;
    virtual void heard(const std::string& answer) = 0;
};

class Keeper : public Quorvane::KeeperBase {
public:
    // `held` has to live until the answer.
    void ask(const std::string& path, bool hasPlayer, const std::shared_ptr<int>& held) {
        auto done = [this, held](const Fields& answer) { tell("done " + answer.text("name")); };
        auto failed = [this, held](int code) { tell("failed " + std::to_string(code)); };
        if (hasPlayer)
            send(path, {}, done, failed);
        else
            sendWithoutPlayer(path, {}, done, failed);
    }
    static inline std::vector<std::string> answers;
    Quorvane::DelegatePtr<Delegate> delegate;

private:
    void tell(const std::string& answer) {
        answers.push_back(answer);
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
        keeper->ask(row.path, row.situation != noPlayer, held);
        keeper.reset();
        if (row.situation == screenGoes) screen.reset();
        EXPECT_TRUE(app.waitUntil([&] { return held.use_count() == 1; })) << "what it captured isn't freed";
        EXPECT_EQ(Keeper::answers, row.answers);
        EXPECT_EQ(Screen::shown, row.shown);
    }
    EXPECT_EQ(app.server.requests().front().number("player_id"), 7);
    Quorvane::GameHooks::shared() = Quorvane::GameHooks();
}
