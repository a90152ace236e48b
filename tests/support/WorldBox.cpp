/*
 * Runs the application against a server of its own inside a test. The constructor points
 * process-wide singletons (storage, network address, clock, player hook) at this box, and the
 * destructor sets them back, so only one box can live at a time. signIn drives the steps of
 * TitleKeeper one after another through a small delegate, which turns each pair of callbacks into
 * a number that can be waited for. Tests then change the world on the server's side, and the
 * application learns of it when it next asks.
 */
#include "tests/support/WorldBox.h"

#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/Keeper/Shop/PurchaseWrapper.h"
#include "Classes/Keeper/Title/LocalData.h"
#include "Classes/Keeper/Title/TitleKeeper.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Title/StartUp.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Gift/GiftModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Mission/Missions.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Network/NetworkManagerKeyHelper.h"
#include "libs/Quorvane/Resource/ResourceManager.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Clock.h"
#include "server/Dates.h"

#include <filesystem>
#include <memory>
#include <optional>

namespace {

// The title's steps without its screens.
class SignIn : TitleKeeper::Delegate {
public:
    // The keeper is already made when this body runs, as members come first. The destructor takes
    // the delegate back, so that a keeper which somebody else still holds doesn't call a SignIn
    // that is gone.
    explicit SignIn(AppBox& box) : app(box) { keeper->setDelegate(this); }
    ~SignIn() override { keeper->setDelegate(nullptr); }

    // Starts one step and waits for its callback: 0 for success, the code for a failure, -1 if
    // none came in time. The old answer is cleared before the step starts, not after, because a
    // step may call back before it returns.
    int answerOf(void (TitleKeeper::*step)()) {
        answer.reset();
        (keeper.get()->*step)();
        EXPECT_TRUE(app.waitUntil([this] { return answer.has_value(); }, 30));
        return answer.value_or(-1);
    }

    // Asks the keeper first, as a download that isn't needed never reaches ForegroundCompleted and
    // the wait would run out. The new masters are taken over only after the files are there.
    void fetchMasters() {
        if (!keeper->isMasterDownloadRequired()) return;
        keeper->beginMasterDownload();
        auto* downloads = Quorvane::ResourceManager::getInstance();
        EXPECT_TRUE(app.waitUntil(
            [&] { return downloads->getStates() == Quorvane::ResourceManagerState::ForegroundCompleted; },
            30));
        EXPECT_TRUE(takeNewMasters());
    }

private:
    // All steps share one answer, so a second step must not start before the first has called
    // back.
    void successInitApplication() override { answer = 0; }
    void failInitApplication(int code) override { answer = code; }
    void successUpdateResources() override { answer = 0; }
    void failUpdateResources(int code) override { answer = code; }
    void successCreatePlayer() override { answer = 0; }
    void failCreatePlayer(int code) override { answer = code; }
    void successLogin() override { answer = 0; }
    void failLogin(int code) override { answer = code; }

    AppBox& app;
    const RefPtr<TitleKeeper> keeper = TitleKeeper::create();
    std::optional<int> answer;
};

}  // namespace

// The base is built before the server, which is why dataFolder() can be used here. The empty last
// part gives the path its closing separator: the parent of "x/y" is "x", and it becomes "x/".
WorldBox::WorldBox(Size designSize)
    : AppBox(designSize),
      server(Quorvane::NetworkManagerKeyHelper::keys(),
             {std::filesystem::path(assetsFolder()).parent_path() / "", dataFolder() + "server/"}) {
    Quorvane::SQLiteManager::getInstance()->reopen();  // in this box's folder
    // What an earlier test has asked nobody
    BackgroundCommunicator::getInstance()->forgetForTest();
    Quorvane::Internal::PurchaseWrapper::forgetWaiting();
    setTime("2024-03-05 12:00:00");
    // The engine counts microseconds and the server seconds. Both read the same clock, so one call
    // of setTime moves them together.
    server.setClock([] { return static_cast<std::time_t>(engine::systemTime() / 1000000); });
    Quorvane::NetworkManager::setServerAddress(server.address());
    Quorvane::ResourceManager::getInstance()->run();
    // Asks for the player at each call instead of keeping a number, since nobody has signed in
    // yet.
    Quorvane::GameHooks::shared().playerId = [] { return My::player()->getId(); };
}

// The server and the application are still there while this body runs, so it can wait for a
// download to stop. Work in other threads ends before the models it might touch are emptied.
WorldBox::~WorldBox() {
    // Later tests download, too.
    auto* downloads = Quorvane::ResourceManager::getInstance();
    if (downloads->getBackgroundDownloadModel()) {
        downloads->stopBackground();
        EXPECT_TRUE(waitUntil([&] { return !downloads->getBackgroundDownloadModel(); }));
    }
    Quorvane::ThreadHelper::resetForTest();  // nobody works on data that go
    BackgroundCommunicator::getInstance()->forgetForTest();
    My::forget();
    QuestKeeper::clearCache();
    My::player()->init();
    Quorvane::MyBase::application()->init();
    Quorvane::SQLiteManager::getInstance()->close();
    // A newly made GameHooks carries the default hook, which replaces the one from the
    // constructor.
    Quorvane::GameHooks::shared().playerId = Quorvane::GameHooks().playerId;
    engine::setSystemTimeForTest(0);
    Quorvane::DateTime::resetForTest();
}

// Storing a player has to come between the first step and the look at the id: with 99 stored the
// id is no longer 0, and no newcomer is created. The resources come before the masters, and both
// before the login.
void WorldBox::signIn(int player) {
    SignIn road(*this);
    road.answerOf(&TitleKeeper::initApplication);
    if (player != 0) EXPECT_TRUE(storePlayer(player));
    if (My::player()->getId() == 0) {
        EXPECT_EQ(road.answerOf(&TitleKeeper::createPlayer), 0);
        // The tests of what comes later begin behind the first battle.
        server.change([](world::World& world) {
            // Changed on the server before the login, so that what the application asks from here
            // on already finds it.
            world::Player& newcomer = world.players[My::player()->getId()];
            newcomer.tutorial_progress = 0;
            newcomer.stages["9-1"].completed = "clear";
            newcomer.stages["9-1"].clears = 1;
        });
    }
    EXPECT_EQ(road.answerOf(&TitleKeeper::updateResources), 0);
    road.fetchMasters();
    EXPECT_EQ(road.answerOf(&TitleKeeper::login), 0);
    fetchMissions();
    // Nothing opens by itself at home.
    My::player()->setShouldShowInformation(false);
    My::player()->setShouldShowGuideMissionChallenge(false);
    My::player()->getInformationBanners().clear();
}

void WorldBox::fetchMissions() {
    const auto isThere = std::make_shared<bool>(false);  // the answer may come after the patience has ended
    // Nothing but this callback sets the flag, so an inquiry that fails shows as a wait that runs
    // out.
    BackgroundCommunicator::getInstance()->inquireMissions([isThere] { *isThere = true; }, nullptr);
    EXPECT_TRUE(waitUntil([isThere] { return *isThere; }));
}

// Needs a signed-in player, whose id picks the record. The change is made on the server alone, and
// the fetch afterwards brings it to the application.
void WorldBox::finishFirstMission() {
    server.change([](world::World& world) {
        world::Mission& first = world.players[My::player()->getId()].missions["1"];
        first.completed_at = first.received_at = 1;
    });
    fetchMissions();
}

// The name on top isn't enough: a tap that follows at once could fall into the change of screens.
bool WorldBox::reaches(const std::string& screen) {
    return waitUntil([&] { return OnScreen::topScreen() == screen && !OnScreen::isChanging(); });
}

// Waits for each screen before the next input and gives up at the first that doesn't come, so a
// tap never lands on the wrong one.
bool WorldBox::turnsToAnotherQuest() {
    DefaultTransition::transitFromEventPage("quest1-1");
    if (!reaches("CoopRoleSelectionView")) return false;
    tap("btn_solo");
    if (!reaches("HelperListView")) return false;
    stepSeconds(1);
    pressBack();
    return reaches("CoopRoleSelectionView");
}

void WorldBox::setTime(const std::string& date) {
    // Widened to 64 bits before the multiplication: noon on 2024-03-05 in Japan is 1709607600
    // seconds, and so 1709607600000000 microseconds.
    engine::setSystemTimeForTest(static_cast<std::int64_t>(world::timeOf(date)) * 1000000);
}
