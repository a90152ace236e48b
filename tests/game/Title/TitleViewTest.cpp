#include "Classes/Keeper/Title/DownloadLists.h"
#include "Classes/Keeper/Title/TitleKeeper.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Title/CarouselDLView.h"
#include "Classes/View/Title/DownloadingView.h"
#include "Classes/View/Title/StartUp.h"
#include "Classes/View/Title/TitleView.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/LoginBonus/LoginBonusModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/Resource/DownloadResourceModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Application/AccountModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Resource/Download/IDownloader.h"
#include "libs/Quorvane/Resource/ResourceManager.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/widget/EditBox.h"
#include "tests/support/MasterDiff.h"
#include "tests/support/WorldBox.h"

namespace {

// Somebody who has played before.
class TitleViewTest : public testing::Test {
protected:
    TitleViewTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn();
        My::loginBonuses().clear();
    }

    void open() {
        engine::Director::getInstance()->runWithScene(MainScene::scene(engine::make<TitleView>()));
        expectReady();
    }
    void expectReady() {
        EXPECT_TRUE(app.waitUntil([] {
            return OnScreen::topScreen() == "TitleView" && !OnScreen::isChanging() &&
                   OnScreen::dialogText().empty() && !OnScreen::nodesShowing("Tap to begin").empty();
        }));
        app.stepSeconds(1);
    }
    void expectHome() {
        EXPECT_TRUE(app.waitUntil([] { return OnScreen::topScreen() == "MyPageView"; }, 30))
            << OnScreen::topScreen() << ": " << OnScreen::dialogText();
    }
    static TitleView* title() {
        return dynamic_cast<TitleView*>(MainScene::currentScene()->getCurrentLayer());
    }
    // As its button does, whether the layout shows it or not.
    static void choose(const char* name) {
        const auto button = engine::make<Drelm::Framework::UI::Component::UINodeButton>();
        button->SetName(name);
        title()->OnTouchEnded(nullptr, button);
    }
    static void type(const std::string& place, const std::string& text) {
        Node* anchor = OnScreen::nodesNamed(place).at(0);
        dynamic_cast<engine::EditBox*>(anchor->getChildren().at(0))->setText(text);
    }
    void answerWith(const std::string& button) {
        EXPECT_TRUE(app.waitUntil(
            [&] { return !OnScreen::nodesShowing(button).empty() && !OnScreen::dialogText().empty(); }));
        app.stepSeconds(0.7f);
        app.tapText(button);
        app.stepSeconds(0.5f);
    }
    void fetchTheLeast() {
        EXPECT_TRUE(app.waitUntil([] { return !OnScreen::nodesShowing("Only to begin").empty(); }));
        app.stepSeconds(0.7f);
        app.tapText("Only to begin");
    }

    // Such files are on the server's list: NAME0.png and so on, with a digest of the small pictures.
    RefPtr<TitleKeeper> listed(const std::string& kind, const std::string& name, int count,
                               const std::string& digest = "") {
        const int version = Quorvane::MyBase::application()->getMasterDataVersion();
        std::string files;
        for (int i = 0; i < count; ++i) {
            files += (i ? ", " : "") + (R"({"url": ")" + name + std::to_string(i)) + R"(.png", "hash": ")" +
                     digest + R"(", "size_byte": 4})";
        }
        app.server.answer("auth/ver", R"({"master_data_version": )" + std::to_string(version) + R"(, ")" +
                                          kind + R"(": [)" + files + "]}");
        struct Waiting : Node, TitleKeeper::Delegate {
            void successUpdateResources() override { isDone = true; }
            bool isDone = false;
        };
        RefPtr<Waiting> waiting = engine::make<Waiting>();
        RefPtr<TitleKeeper> keeper = TitleKeeper::create();
        keeper->setDelegate(waiting);
        keeper->updateResources();
        EXPECT_TRUE(app.waitUntil([&] { return waiting->isDone; }));
        keeper->setDelegate(nullptr);
        return keeper;
    }
    static DownloadLists ofNextStart() {
        return DownloadLists::build(Quorvane::Fields(Value(ValueMap{{"master_data_version", 0}})), false);
    }

    WorldBox app;
};

}  // namespace

TEST_F(TitleViewTest, EachFailureLeadsBackToATitleThatWorks) {
    TutorialModel::run(TutorialModel::Function::Accessor);
    const int player = My::player()->getId();
    for (const char* path : {"auth/ver", "auth/login", "unit/list"}) {
        SCOPED_TRACE(path);
        open();
        app.server.refuseOnce(path);
        app.tapText("Tap to begin");
        EXPECT_TRUE(app.waitUntil([] { return !OnScreen::dialogText().empty(); }, 30));
        app.tapText("OK");
        expectReady();
        app.tapText("Tap to begin");
        expectHome();
        EXPECT_EQ(My::player()->getId(), player);
    }
    EXPECT_EQ(TutorialModel::getRunningFunction(), TutorialModel::Function::None) << "a lesson that was left";
}

// Until there is room, nobody gets an account that the device would forget.
TEST(FirstStartTest, AFullDeviceIsToldAndTriedAgain) {
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    WorldBox app;
    const auto limitPages = [](const char* count) {
        for (const char* file : {"main", "usr"})
            Quorvane::SQLiteManager::getInstance()->getValuesForKeys(std::string("PRAGMA ") + file +
                                                                     ".max_page_count = " + count);
    };
    const auto shows = [](const char* text) {
        return [text] { return OnScreen::dialogText().find(text) != std::string::npos; };
    };
    limitPages("2");
    engine::Director::getInstance()->runWithScene(MainScene::scene(engine::make<TitleView>()));
    EXPECT_TRUE(app.waitUntil(shows("is full")));
    app.tapText("OK");
    EXPECT_TRUE(app.waitUntil(shows("is full"))) << "it still is";
    limitPages("100000");
    app.tapText("OK");
    EXPECT_TRUE(app.waitUntil(shows("English"))) << "the first question of a new game";
}

// What is written over it would fail from then on, the next battle's backup as well.
TEST_F(TitleViewTest, ADamagedPageIsMendedBeforePlay) {
    auto store = [](std::size_t length) {
        TemporaryStoreModel* entry = TemporaryStoreModel::create();
        entry->setKey("SOMETHING");
        entry->setValueFromMap({{"text", std::string(length, 'x')}});
        return entry->save();
    };
    ASSERT_TRUE(store(100000));
    auto* db = Quorvane::SQLiteManager::getInstance();
    const std::string path = db->getUserDataPath();
    db->close();
    std::string bytes = Quorvane::File::read(path);
    bytes[bytes.size() - 500] ^= 4;
    Quorvane::File::write(path, bytes);
    db->reopen();
    EXPECT_FALSE(store(10));
    const int player = My::player()->getId();
    open();
    app.tapText("Tap to begin");
    expectHome();
    EXPECT_EQ(My::player()->getId(), player);
    EXPECT_TRUE(store(10));
}

// It would empty the folder, or the player's whole record.
TEST_F(TitleViewTest, AnAnswerWithoutContentIsNoLogin) {
    const std::size_t units = My::folder().size();
    for (const char* path : {"unit/list", "auth/login"}) {
        SCOPED_TRACE(path);
        open();
        app.server.answer(path, "{}");
        app.tapText("Tap to begin");
        EXPECT_TRUE(app.waitUntil([] { return !OnScreen::dialogText().empty(); }, 30));
        EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr(Quorvane::Localized::textOf(-3)));
        app.tapText("OK");
        expectReady();
        EXPECT_EQ(UnitModel::getUnitsInFolder().size(), units);
    }
}

// What is to be fetched before play can't be had: so the player hears, and may try again.
TEST_F(TitleViewTest, ADownloadThatFailsCanBeTriedAgain) {
    Quorvane::Download::IDownloader::restSeconds = 0.01;
    app.server.listFiles();
    open();
    app.server.setFiles([](const StandInServer::Request&) { return StandInServer::Answer::error(503); });
    app.tapText("Tap to begin");
    app.waitUntil([] { return !OnScreen::nodesNamed("btn_normal").empty(); });
    app.stepSeconds(1);
    app.tap("btn_normal");
    fetchTheLeast();
    EXPECT_TRUE(app.waitUntil([] { return !OnScreen::nodesShowing("OK").empty(); }, 60));
    Quorvane::Download::IDownloader::restSeconds = 1;
    app.server.setDownloadSpeed(0);  // and so with its files
    app.stepSeconds(1);
    app.tapText("OK");
    expectReady();
    app.tapText("Tap to begin");
    fetchTheLeast();
    expectHome();
}

// Home can do without what only its badges and banners tell.
TEST_F(TitleViewTest, ListsThatAreRefusedHoldNobodyUp) {
    for (const char* path : {"quest/list", "mission/list", "mypage/get_banners_and_tips", "stores/list"})
        app.server.answer(path, GameServer::Reply::refusal(2001));
    open();
    app.tapText("Tap to begin");
    expectHome();
}

// By the entries of the title's menu, and with what the server makes of them.
TEST_F(TitleViewTest, AccountsComeAndGo) {
    app.server.change([](world::World& world) { world.players[99].passcode = "12345678"; });
    const int before = My::player()->getId();
    open();
    choose("menu");
    answerWith("I have a code");
    type("id_anchor", app.server.getWorld().players.at(99).friend_code);
    type("password_anchor", "00000000");
    answerWith("OK");
    answerWith("OK");  // these aren't its codes
    EXPECT_EQ(My::player()->getId(), before);

    auto* db = Quorvane::SQLiteManager::getInstance();
    db->exec("CREATE TRIGGER full BEFORE INSERT ON players BEGIN SELECT RAISE(ABORT, 'full'); END");
    choose("takeover_new");
    type("id_anchor", app.server.getWorld().players.at(99).friend_code);
    type("password_anchor", "12345678");
    answerWith("OK");
    answerWith("OK");  // that the device is full
    EXPECT_EQ(My::player()->getId(), before);
    EXPECT_TRUE(PlayerModel::exists() && Quorvane::AccountModel::exists()) << "he can still play here";
    db->exec("DROP TRIGGER full");

    choose("takeover_new");
    type("id_anchor", app.server.getWorld().players.at(99).friend_code);
    type("password_anchor", "12345678");
    answerWith("OK");
    EXPECT_TRUE(app.waitUntil([] { return My::player()->getId() == 99; }));
    EXPECT_TRUE(My::folder().empty()) << "the former player's";
    answerWith("OK");
    app.tapText("Tap to begin");
    EXPECT_TRUE(app.waitUntil([] { return OnScreen::topScreen() == "LoginBonusView"; }, 30));
    EXPECT_EQ(My::folder().size(), 82u);

    open();
    choose("account_deletion");
    answerWith("Delete");
    answerWith("OK");
    EXPECT_TRUE(
        app.waitUntil([this] { return app.server.getWorld().players.at(99).deletion_requested_at != 0; }));
    answerWith("OK");
    EXPECT_TRUE(PlayerModel::exists()) << "nothing is gone here";

    TemporaryStoreModel::setStringForKey("SOMETHING", "of Mira's");
    choose("play_reset");
    answerWith("OK");
    EXPECT_TRUE(app.waitUntil([] { return !PlayerModel::exists(); }));
    EXPECT_TRUE(My::folder().empty());
    EXPECT_EQ(TemporaryStoreModel::getStringForKey("SOMETHING", ""), "");
    EXPECT_TRUE(app.waitUntil([] { return !OnScreen::nodesShowing("English").empty(); }))
        << "as for a newcomer";
}

TEST_F(TitleViewTest, ARepairFetchesAllAnew) {
    for (const char* way : {"Fetch anew", "Repair all"}) {
        SCOPED_TRACE(way);
        open();
        choose("restore");
        answerWith(way);
        expectReady();
        EXPECT_EQ(Quorvane::MyBase::application()->getMasterDataVersion(), 0);
        app.tapText("Tap to begin");
        answerWith("OK");  // so much to fetch
        expectHome();
    }
}

TEST_F(TitleViewTest, TheWayOutOfTheGameAsksFirst) {
    open();
    app.pressBack();
    EXPECT_TRUE(app.stepUntil([] { return !OnScreen::dialogText().empty(); }));
}

// During play: the download may be over before the screen is there.
TEST_F(TitleViewTest, ADownloadDuringPlayLeadsHome) {
    int left = 0;
    engine::Director::getInstance()->runWithScene(MainScene::scene(DownloadingView::create([&] { ++left; })));
    app.pressBack();
    expectHome();
    app.step(2);
    EXPECT_EQ(left, 1);
}

// Changes are enough where they fit; who has stopped in their middle, or before a whole file, gets that.
TEST_F(TitleViewTest, MasterDataComeWholeOrAsChanges) {
    const struct {
        int known, newest;
        bool hasChanges, isUnderWay;
        std::size_t whole, changes;
        bool isFirst = true;
    } cases[] = {{7, 7, false, false, 0, 0}, {7, 7, true, false, 0, 1}, {7, 8, false, false, 1, 0},
                 {8, 7, false, false, 1, 0}, {7, 7, true, true, 1, 0},  {7, 8, true, false, 1, 0, false}};
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        if (c.isFirst) Quorvane::SQLiteManager::getInstance()->exec("DELETE FROM download_resources");
        Quorvane::MyBase::application()->setMasterDataVersion(c.known);
        engine::SettingsStore::setBool("DIFF_UPDATE_IN_PROGRESS", c.isUnderWay);
        ValueVector changes;
        if (c.hasChanges) changes.emplace_back(ValueMap{{"url", "diff_7.zip"}, {"size_byte", 10}});
        const Quorvane::Fields answer(Value(ValueMap{{"master_data_version", c.newest},
                                                     {"mst", ValueVector{Value(ValueMap{{"size_byte", 99}})}},
                                                     {"mst_diff", changes}}));
        const DownloadLists lists = DownloadLists::build(answer, false);
        EXPECT_EQ(lists.master.size(), c.whole);
        EXPECT_EQ(lists.masterDiff.size(), c.changes);
        EXPECT_EQ(engine::SettingsStore::getBool("DIFF_UPDATE_IN_PROGRESS", false),
                  c.isUnderWay || c.changes > 0);
    }
}

TEST_F(TitleViewTest, AFileThatIsListedTwiceComesBeforePlay) {
    const Value files(ValueVector{Value(ValueMap{{"url", "Units/Twice.png"}, {"size_byte", 4}})});
    const DownloadLists lists =
        DownloadLists::build(Quorvane::Fields(Value(ValueMap{{"fg", files}, {"bg", files}})), false);
    const std::string path = app.dataFolder() + "images/Units/Twice.png";
    EXPECT_EQ(lists.foreground.count(path), 1u);
    EXPECT_EQ(lists.background.count(path), 0u);
}

// As after a change to a language that describes nobody yet
TEST_F(TitleViewTest, ADownloadIsShownWithoutUnits) {
    const RefPtr<CarouselDLView> view = CarouselDLView::createWithPlist({}, {}, 3);
    ASSERT_TRUE(view);
    app.step(2);
    view->setProgress(50);
    view->stopDragging();
}

TEST_F(TitleViewTest, NewMasterDataMayEndAnEventEarly) {
    ASSERT_TRUE(DefragEventModel::getAvailableDefragEvent());
    ASSERT_TRUE(Quorvane::SQLiteManager::getInstance()->exec("DELETE FROM mst.defrag_ops_schedules"));
    EXPECT_TRUE(takeNewMasters());
    EXPECT_FALSE(DefragEventModel::getAvailableDefragEvent());
}

// The changes wait: the whole file would need even more room.
TEST_F(TitleViewTest, AFullDeviceKeepsItsMasterData) {
    open();
    writeMasterDiff(app.dataFolder() + "diff_1.zip", "diff_1", "UPDATE units SET cost = 9;");
    engine::SettingsStore::setBool("DIFF_UPDATE_IN_PROGRESS", true);
    {
        const FullDisk disk;
        EXPECT_FALSE(takeNewMasters());
    }
    EXPECT_TRUE(app.waitUntil([] { return !OnScreen::dialogText().empty(); }));
    EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr("is full"));
    EXPECT_FALSE(
        Quorvane::SQLiteManager::getInstance()->getValuesForKeys("SELECT cost FROM mst.units").empty());
    EXPECT_TRUE(engine::SettingsStore::getBool("DIFF_UPDATE_IN_PROGRESS", false));
}

// Killed while files arrive: the next start fetches the others. What has arrived is written down after ten
// seconds, and every half minute from then on.
TEST_F(TitleViewTest, AKilledDownloadLeavesTheRestToTheNextStart) {
    app.server.setFiles([](const StandInServer::Request& request) {
        const bool isLate = request.path.find_last_of("56789") != std::string::npos;
        return isLate ? StandInServer::Answer::late(3, "late") : StandInServer::Answer("here");
    });
    listed("fg", "Units/Killed", 10)->beginForegroundDownload();
    const std::string folder = app.dataFolder() + "images/Units/Killed";
    ASSERT_TRUE(app.waitUntil([&] { return Quorvane::File::isExist(folder + "4.png"); }));
    app.stepSeconds(11);
    ASSERT_TRUE(app.waitUntil([] { return Quorvane::ThreadHelper::runningTasks().empty(); }));

    const DownloadLists next = ofNextStart();
    EXPECT_EQ(next.foreground.size(), 5u);
    for (const auto& entry : next.foreground) EXPECT_GE(entry.first, folder + "5");
    // The process goes on here, and later tests download, too.
    app.server.setFiles([](const StandInServer::Request&) { return StandInServer::Answer("here"); });
    EXPECT_TRUE(app.waitUntil(
        [] { return !Quorvane::ResourceManager::getInstance()->getForegroundDownloadModel(); }, 30));
}

// The others come and stay, as after a run without a fault.
TEST_F(TitleViewTest, AFileThatTheServerLacksCostsNoOther) {
    app.server.setFiles([](const StandInServer::Request& request) {
        const bool isThere = request.path.find("Later0") == std::string::npos;
        return isThere ? StandInServer::Answer::late(0.1, "here") : StandInServer::Answer::error(404);
    });
    listed("bg", "Units/Later", 5)->beginBackgroundDownload();
    auto* downloads = Quorvane::ResourceManager::getInstance();
    ASSERT_TRUE(app.waitUntil([&] { return !downloads->getBackgroundDownloadModel(); }, 30));
    app.step(2);
    EXPECT_EQ(ofNextStart().background.size(), 1u);

    // Who plays meanwhile isn't asked for it at each start.
    listed("fg", "Units/Later", 5)->beginForegroundDownload();
    ASSERT_TRUE(app.waitUntil([&] { return !downloads->getForegroundDownloadModel(); }, 30));
    app.step(2);
    const DownloadLists next = ofNextStart();
    EXPECT_EQ(next.foreground.size(), 0u);
    ASSERT_EQ(next.background.size(), 1u);
    EXPECT_EQ(next.background.begin()->second->getFileSize(), 0);

    // Listed again, it comes once, and before play.
    const RefPtr<TitleKeeper> again = listed("fg", "Units/Later", 1);
    EXPECT_EQ(again->getForegroundDownloadSize(), 4);
    EXPECT_FALSE(again->isBackgroundDownloadRequired());
}

// The list knows only the small one's size and digest.
TEST_F(TitleViewTest, AnUpdatedPictureComesInTheResolutionChosen) {
    DownloadResourceModel::setUseHighResolutionByDefault(true);
    DownloadResourceModel* large = DownloadResourceModel::create();
    large->setPath("Units/Updated0.png");
    large->setUrl(app.server.address() + "images_high_resolution/Units/Updated0.png");
    large->setSize(5);
    ASSERT_TRUE(DownloadResourceModel::insertForHighResolution({large}));
    app.server.setFiles([](const StandInServer::Request& request) {
        const bool isLarge = request.path.find("high_resolution") != std::string::npos;
        return StandInServer::Answer(isLarge ? "large" : "tiny");
    });
    listed("fg", "Units/Updated", 2, engine::md5Hex("tiny"))->beginForegroundDownload();
    ASSERT_TRUE(app.waitUntil(
        [] { return !Quorvane::ResourceManager::getInstance()->getForegroundDownloadModel(); }, 30));
    const std::string folder = app.dataFolder() + "images/Units/Updated";
    EXPECT_EQ(Quorvane::File::read(folder + "0.png"), "large");
    EXPECT_EQ(Quorvane::File::read(folder + "1.png"), "tiny");
}

// What an earlier start has begun may still arrive while this one has nothing to fetch.
TEST_F(TitleViewTest, ListsThatEndTogetherAreOneStep) {
    struct Counting : ILoginFlow {
        void start() override {}
        void tapped() override {}
        void responded(int) override {}
        void viewStateUpdated(TitleViewStates) override {}
        void completeDownload() override { ++ends; }
        int ends = 0;
    };
    open();
    const RefPtr<Counting> flow = RefPtr<Counting>::adopt(new Counting);
    title()->switchTo(flow);
    app.server.setFiles([](const StandInServer::Request&) { return StandInServer::Answer("here"); });
    auto* downloads = Quorvane::ResourceManager::getInstance();
    for (int expected : {1, 2}) {
        downloads->startForeground({Quorvane::DownloadFileModel::create(
            app.server.address() + "images/earlier.png", app.dataFolder() + "images/earlier.png", "", 4)});
        downloads->startForeground({});
        ASSERT_TRUE(app.waitUntil([&] { return !downloads->getForegroundDownloadModel(); }, 30));
        app.step(3);
        EXPECT_EQ(flow->ends, expected);
    }
    // This start's own files wait for the earlier ones.
    app.server.setFiles([](const StandInServer::Request& request) {
        const bool isOwn = request.path.find("own") != std::string::npos;
        return StandInServer::Answer::late(isOwn ? 0.5 : 0.1, "here");
    });
    const std::string own = app.dataFolder() + "images/own.png";
    for (const char* name : {"earlier", "own"}) {
        const std::string file = std::string("images/") + name + ".png";
        downloads->startForeground({Quorvane::DownloadFileModel::create(app.server.address() + file,
                                                                        app.dataFolder() + file, "", 4)});
    }
    ASSERT_TRUE(app.waitUntil([&] { return flow->ends > 2; }, 30));
    EXPECT_TRUE(Quorvane::File::isExist(own));
    app.step(3);
    EXPECT_EQ(flow->ends, 3);
}
