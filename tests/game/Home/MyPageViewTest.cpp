#include "Classes/Battle/View/GameUtility.h"
#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Main/Footer.h"
#include "Classes/View/Main/Header.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Gift/GiftModel.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/AssetScheduleModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/android/AndroidHost.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"
#include "tests/support/SentRequests.h"
#include "tests/support/WorldBox.h"

#include <atomic>
#include <set>

namespace {

class MyPageViewTest : public testing::Test {
protected:
    MyPageViewTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        MyPageKeeper::clearCache();
        MyPageKeeper::getBanners().clear();
    }

    void enter() {
        app.finishFirstMission();
        arrive();
        EXPECT_TRUE(app.waitUntil([this] { return !text("count_label").empty(); })) << "no missions";
        EXPECT_TRUE(app.waitUntil([] { return !MyPageKeeper::getBanners().empty(); }));
    }
    void arrive() {
        home = MyPageView::create(MyPageKeeper::create());
        engine::Director::getInstance()->runWithScene(MainScene::scene(home));
        ASSERT_TRUE(app.waitUntil([] { return !My::gifts().empty(); }));
        app.step(60);
    }
    std::string text(const std::string& name) const {
        auto* label = dynamic_cast<engine::Label*>(AppBox::find(home, name));
        return label ? label->getString() : "?";
    }

    // A tap that comes at once, whatever is under way.
    void tapNow(const char* name) { app.tap(AppBox::find(home, name)); }
    void goBack() {
        EXPECT_TRUE(app.waitUntil(isFree)) << OnScreen::blockers();
        app.pressBack();
        EXPECT_TRUE(app.reaches("MyPageView"));
        app.stepSeconds(1);
    }
    static bool isFree() { return OnScreen::blockers().empty(); }
    static void run(const std::string& sql) {
        EXPECT_TRUE(Quorvane::SQLiteManager::getInstance()->exec(sql));
    }

    WorldBox app;
    MyPageView* home = nullptr;
};

}  // namespace

TEST_F(MyPageViewTest, ShowsTheTeamAndWhatWaits) {
    app.signIn();
    enter();
    UnitModel* leader = My::currentTeam()->getLeader();
    EXPECT_EQ(text("UnitName"), leader->getName());
    EXPECT_EQ(text("lab_HP"), std::to_string(leader->getHpTotal()));
    EXPECT_EQ(GameUtility::parsePlayerInformations("[leader_name] [leader_level]"),  // as stories do
              leader->getName() + " " + std::to_string(leader->getLevel()));
    EXPECT_TRUE(AppBox::find(home, "badge_Gift")->getChildren().at(0)->isVisible());
    EXPECT_FALSE(AppBox::find(home, "btn_Event_Anchor")->isVisible()) << "no notice, no button";
}

TEST_F(MyPageViewTest, NobodyInTheTeamIsNoCrash) {
    app.signIn();
    My::teams().clear();
    Quorvane::SQLiteManager::getInstance()->exec("DELETE FROM usr.decks");
    enter();
    EXPECT_EQ(text("lab_HP"), "0");
}

TEST_F(MyPageViewTest, ANewcomerCanOnlyFollowTheArrow) {
    app.signIn();
    arrive();
    EXPECT_TRUE(app.waitUntil([] { return TouchInterceptor::isIntercepted(); }));
    tapNow("btn_Menu");
    app.stepSeconds(1);
    EXPECT_EQ(OnScreen::topScreen(), "MyPageView");
    tapNow("btn_guide_mission");
    EXPECT_TRUE(app.reaches("TutorialGuideMissionView"));
}

TEST_F(MyPageViewTest, WithoutMissionsHomeIsFree) {
    app.signIn();
    app.server.answer("mission/list", GameServer::Reply::refusal(2001));
    arrive();
    app.stepSeconds(2);
    EXPECT_TRUE(isFree()) << OnScreen::blockers();
    tapNow("btn_Menu");
    EXPECT_TRUE(app.reaches("MenuView"));
}

// As after a defeat in it: its arrows would lead through every other quest, too.
TEST_F(MyPageViewTest, ALessonThatWasLeftIsOver) {
    app.signIn();
    TutorialModel::run(TutorialModel::Function::Accessor);
    enter();
    EXPECT_EQ(TutorialModel::getRunningFunction(), TutorialModel::Function::None);
}

// Whatever the player has begun, a screen that covers home ends it.
TEST_F(MyPageViewTest, HomeNeverStandsStill) {
    app.signIn(99);
    run("DELETE FROM mst.story_groups");
    enter();
    tapNow("btn_Magnified");
    app.stepSeconds(1);
    EXPECT_FALSE(home->canBack());
    app.tap("btn_Hint");
    app.stepSeconds(1);
    DefaultTransition::transitFromEventPage("gift");
    EXPECT_TRUE(app.reaches("GiftView"));
    goBack();
    EXPECT_EQ(MainScene::currentScene()->topDialog(), nullptr) << "how to look at the team";
    EXPECT_TRUE(Header::getInstance()->isVisible());
    tapNow("btn_Menu");
    EXPECT_TRUE(app.reaches("MenuView"));
    goBack();

    app.tap(Vec2(320, 600));  // the unit speaks
    EXPECT_TRUE(AppBox::find(home, "SerifNode")->isVisible());
    DefaultTransition::transitTo("gift");
    EXPECT_TRUE(app.reaches("GiftView"));
    goBack();
    tapNow("btn_Menu");
    EXPECT_TRUE(app.reaches("MenuView"));
}

// The first one's request is still on its way.
TEST_F(MyPageViewTest, AHomeThatReplacesAnotherGetsItsAnswer) {
    app.signIn();
    app.finishFirstMission();
    for (int homes = 0; homes < 2; ++homes) {
        home = MyPageView::create(MyPageKeeper::create());
        engine::Director::getInstance()->runWithScene(MainScene::scene(home));
        app.step(5);
        EXPECT_EQ(text("count_label"), "");
    }
    EXPECT_TRUE(app.waitUntil([this] { return text("count_label").find('/') != std::string::npos; }));
}

TEST_F(MyPageViewTest, HomesTipStaysAtHome) {
    app.signIn(99);
    run("DELETE FROM mst.story_groups");
    enter();
    app.server.answer("mypage/get_banners_and_tips",
                      R"({"tips": [{"message": "Only at home", "jump_to": "gift"}]})");
    MyPageKeeper::clearCache();
    engine::AndroidHost::getInstance().settings().answerDelay = 1.5f;
    DefaultTransition::transitTo(TransitViews::MyPage, DefaultTransition::kTab);
    EXPECT_TRUE(app.waitUntil([&] { return app.server.countOf("mypage/get_banners_and_tips") > 1; }));
    DefaultTransition::transitTo(TransitViews::Menu);
    EXPECT_TRUE(app.reaches("MenuView"));
    app.stepSeconds(3);
    EXPECT_FALSE(AppBox::find(Footer::getInstance(), "btn_TickerDetail")->isVisible());
}

// The mark of the one who stood there before goes out.
TEST_F(MyPageViewTest, OneMarkTellsWhoStandsInFront) {
    app.signIn(99);
    run("DELETE FROM mst.story_groups");
    enter();
    run("UPDATE mst.mission_categories SET end_date = start_date WHERE type = 'guide'");
    home->updateMissionBadges();
    EXPECT_TRUE(AppBox::find(home, "ico_CarouselPosi_1")->isVisible()) << "nothing is in their place now";
    auto lit = [this] {
        std::string marks;
        for (const char* mark : {"1", "2", "3"}) {
            auto* icon =
                dynamic_cast<engine::Sprite*>(AppBox::find(home, std::string("ico_CarouselPosi_") + mark));
            const RefPtr<engine::Sprite> active =
                engine::Sprite::create("03_mypage/ico_CarouselPosi_Active.png");
            if (icon->getTexture() == active->getTexture() &&
                icon->getTextureRect().origin == active->getTextureRect().origin)
                marks += mark;
        }
        return marks;
    };
    EXPECT_EQ(lit(), "1");
    app.drag(Vec2(420, 600), Vec2(220, 600));
    app.stepSeconds(2);
    EXPECT_EQ(lit(), "2");
    tapNow("btn_Menu");
    EXPECT_TRUE(app.reaches("MenuView"));
    goBack();
    EXPECT_EQ(lit(), "1");
}

// Event after event, and the game's own theme between them; what a screen plays itself goes on.
TEST_F(MyPageViewTest, EventsBringTheirMusic) {
    app.signIn(99);
    run("DELETE FROM mst.story_groups");
    run("INSERT INTO mst.asset_schedules (filename, type, start_date, end_date) VALUES "
        "('BGM/BattleBoss0001.cks', 'bgm', '2024-03-05 12:10:00', '2024-03-05 12:20:00'), "
        "('BGM/BattleNormal0001.cks', 'bgm', '2024-03-05 12:25:00', '2024-03-05 12:30:00')");
    enter();
    Quorvane::GameHooks::shared().scheduledMusic = [] {
        const auto* asset = AssetScheduleModel::getCurrentAsset(AssetScheduleModel::Type::Bgm);
        return asset ? asset->getFilename() : "";
    };
    auto* audio = Quorvane::AudioManager::getInstance();
    const std::pair<const char*, const char*> changes[] = {{"12:10:01", "BGM/BattleBoss0001"},
                                                           {"12:20:01", "BGM/00_System"},
                                                           {"12:25:01", "BGM/BattleNormal0001"}};
    for (const auto& [time, music] : changes) {
        app.setTime(std::string("2024-03-05 ") + time);
        app.stepSeconds(4);
        EXPECT_EQ(audio->isBackgroundMusicPlaying(music), 1) << time << audio->getPlayingBGMName();
    }
    audio->playBackgroundMusic("BGM/BattleNormal0002", true);
    app.setTime("2024-03-05 12:30:01");
    app.stepSeconds(4);
    EXPECT_EQ(audio->isBackgroundMusicPlaying("BGM/BattleNormal0002"), 1) << audio->getPlayingBGMName();
    Quorvane::GameHooks::shared().scheduledMusic = [] { return std::string(); };
}

// A link leads from the gift box to another home, which only counts the gifts, in the same list.
TEST_F(MyPageViewTest, TheGiftBoxKeepsItsGifts) {
    app.signIn(99);
    run("DELETE FROM mst.story_groups");
    enter();
    DefaultTransition::transitTo("gift");
    EXPECT_TRUE(app.reaches("GiftView"));
    for (const float delay : {0.0f, 2.0f}) {  // counted; or still under way when the player goes back
        engine::AndroidHost::getInstance().settings().answerDelay = delay;
        DefaultTransition::transitTo("mypage");
        EXPECT_TRUE(app.reaches("MyPageView"));
        app.step(10);
        DefaultTransition::popToPrevious(true);
        EXPECT_TRUE(app.reaches("GiftView"));
        app.stepSeconds(10);
        ASSERT_FALSE(My::gifts().empty());
        for (GiftModel* gift : My::gifts()) ASSERT_TRUE(gift->getItem()) << delay;
    }
}

TEST_F(MyPageViewTest, BannersMayGoWhileTheySlide) {
    app.signIn();
    run("DELETE FROM mst.story_groups");
    enter();
    auto& banners = MyPageKeeper::getBanners();
    ASSERT_GT(banners.size(), 1u);
    banners.resize(1);
    banners.front().jumpTo = "gift";
    tapNow("btn_BannerRight");
    app.step(20);
    banners.clear();
    app.stepSeconds(1);
    tapNow("btn_BannerLeft");
    app.stepSeconds(1);
    const Vec2 middle(320, 928);
    app.tap(middle);
    app.stepSeconds(1);
    EXPECT_EQ(OnScreen::topScreen(), "MyPageView") << "nothing to open";
    banners.push_back({"", "gift"});
    app.tap(middle);
    EXPECT_TRUE(app.reaches("GiftView"));
}

TEST_F(MyPageViewTest, GiftsAreCounted) {
    app.signIn();
    app.server.answer("mypage/get_badge_list", R"({"gift_num": 200000000})");
    enter();
    EXPECT_EQ(My::gifts().size(), 999u) << "no answer uses up the memory";
    Node* badge = AppBox::find(home, "badge_Gift")->getChildren().at(0);
    for (int count : {12, 0}) {
        My::gifts().clear();
        for (int i = 0; i < count; ++i) My::gifts().pushBack(GiftModel::create());
        home->updateGiftBadges();
        EXPECT_EQ(badge->isVisible(), count > 0);
    }
}

// The last of a level is open once the others' rewards are taken.
TEST_F(MyPageViewTest, ThePanelBoardSaysWhatCanBeTaken) {
    app.signIn();
    for (const bool isDone : {false, true}) {
        app.server.change([isDone](world::World& world) {
            auto& missions = world.players[My::player()->getId()].missions;
            for (int id = 61; id < 65; ++id) {
                world::Mission& mission = missions[std::to_string(id)];
                mission.completed_at = mission.received_at = 1;
            }
            missions["65"].completed_at = isDone ? 1 : 0;
        });
        enter();
        EXPECT_EQ(AppBox::find(home, "badge_Panel_Mission")->getChildren().at(0)->isVisible(), isDone);
    }
}

// Each day once; when it has run out, it is offered again, once.
TEST_F(MyPageViewTest, APackTellsOfItsDays) {
    app.signIn();
    enter();
    auto say = [&](int remaining, int day) {
        app.server.answer("mypage/get_banners_and_tips",
                          R"({"purchase_bonuses": [{"product_id": "short", "remaining_days": )" +
                              std::to_string(remaining) + R"(, "today": [{"day": )" + std::to_string(day) +
                              R"(, "gift_value": 5}]}]})");
        bool isThere = false;
        BackgroundCommunicator::getInstance()->cancelInquireTipsAndBanners();
        BackgroundCommunicator::getInstance()->inquireTipsAndBanners([&] { isThere = true; }, nullptr, true);
        EXPECT_TRUE(app.waitUntil([&] { return isThere; }));
    };
    // What is shown before the news go on.
    auto told = [&] {
        int calls = 0;
        home->showPayLoginDialog([&] { ++calls; });
        app.stepSeconds(0.7f);
        const std::string dialog = calls ? "nothing" : OnScreen::dialogText();
        if (!calls) app.pressBack();
        app.stepSeconds(0.5f);
        EXPECT_EQ(calls, 1);
        return dialog;
    };
    say(2, 1);
    EXPECT_NE(told(), "nothing");
    EXPECT_EQ(told(), "nothing") << "the same day";
    say(1, 2);
    EXPECT_EQ(told(), "nothing") << "not before midnight";
    app.setTime("2024-03-06 00:00:00");
    EXPECT_NE(told(), "nothing");
    say(-1, 2);
    const std::string offer = told();
    EXPECT_NE(offer.find(Quorvane::Localized::textOf("MyPageView", "REMIND_PAY_LOGIN")), std::string::npos)
        << offer;
    EXPECT_EQ(told(), "nothing");
}

// Days begin at two in the morning.
TEST_F(MyPageViewTest, AStoryOfTheDayComesOnceADay) {
    app.signIn();
    enter();
    constexpr const char* kNext = "STORY_NEXT_SHOW_TIME_2_1";
    run("UPDATE mst.story_groups SET play_type = 'everyday' WHERE play_scene = 'home'");
    const struct {
        const char *now, *next;
    } nights[] = {{"2024-03-06 01:30:00", "2024-03-06 02:00:00"},
                  {"2024-03-06 02:30:00", "2024-03-07 02:00:00"}};
    for (const auto& night : nights) {
        app.setTime(night.now);
        TemporaryStoreModel::setStringForKey(kNext, night.now);
        home->showStory();
        EXPECT_EQ(TemporaryStoreModel::getStringForKey(kNext, ""), night.next);
    }
}

TEST_F(MyPageViewTest, WhoseNameIsBannedMustChangeItBeforeAllElse) {
    app.signIn();
    run("INSERT INTO mst.chat_ng_words (chat_ng_word_id, value) VALUES (1001, 'darn')");
    My::player()->setName("darn");
    enter();
    EXPECT_TRUE(app.waitUntil([] { return !OnScreen::nodesNamed("username").empty(); }));
    EXPECT_EQ(TemporaryStoreModel::getStringForKey("STORY_NEXT_SHOW_TIME_2_1", ""), "");
}

TEST_F(MyPageViewTest, ASeasonBringsItsPictureAndItsScene) {
    app.signIn();
    const std::string row = "', '2024-01-01 00:00:00', '2024-12-31 00:00:00')";
    run("INSERT INTO mst.ui_schedules VALUES (1, 'mypage', 'quest_button', 'spring.png', '" + row);
    run("INSERT INTO mst.ui_schedules VALUES (2, 'mypage', 'entry_animation', 'spring.ccbi', "
        "'{\"saveDataKey\": \"SPRING\"}" +
        row);
    app.write("images/spring.png", "");
    app.write("images/spring.ccbi",
              R"({"class": "UILayer", "timelines": [{"name": "a", "auto": true, "length": 1}]})");
    enter();
    const auto& title = AppBox::find(home, "tit_Quest")->getChildren();
    ASSERT_EQ(title.size(), 1u);
    EXPECT_TRUE(dynamic_cast<engine::Sprite*>(title.at(0)));
    EXPECT_TRUE(engine::SettingsStore::getBool("SPRING", false));
    EXPECT_TRUE(app.waitUntil([this] { return !home->getChildByName("entry_animation"); }));
}

// However often the name is refused or the answer lost, and however impatient the player is.
TEST_F(MyPageViewTest, ANameLeadsToTheFirstDraw) {
    app.signIn();
    app.server.change([](world::World& world) {
        world::Player& newcomer = world.players[My::player()->getId()];
        newcomer.tutorial_progress = 20;
        newcomer.player_name.clear();
    });
    My::player()->setTutorialProgress(20);
    arrive();
    app.tap("btn_TutorialOK");
    std::atomic<int> checks{0};
    app.server.handle("bantoken/check", [&](const GameServer::Request& request) {
        if (++checks == 1) return GameServer::Reply::refusal(2001);
        if (checks == 3) app.server.disturb(GameServer::Fault::noAnswer, 2);
        return GameServer::Reply(checks == 2 ? R"({"result": false, "hit": "x"})"
                                             : R"({"result": true, "text": "Aki"})");
    });
    for (int tries = 1; tries <= 3; ++tries) {
        EXPECT_TRUE(app.waitUntil([] { return !OnScreen::nodesNamed("username").empty() && isFree(); }));
        app.tap("btnCenter1");
        app.tap(Vec2(320, 500));
        app.pressBack();
        if (tries == 3) break;
        EXPECT_TRUE(app.waitUntil([&] { return isFree() && checks == tries; }));
        EXPECT_EQ(My::player()->getTutorialProgress(), 20);
        app.tap("btnCenter1");  // so it was refused
    }
    EXPECT_TRUE(app.waitUntil([] { return My::player()->getTutorialProgress() == 6; }));
    EXPECT_EQ(My::player()->getName(), "Aki");
    EXPECT_EQ(app.server.getWorld().players.at(My::player()->getId()).tutorial_progress, 6);
    app.tap("btn_TutorialOK");
    EXPECT_TRUE(app.waitUntil([] { return TouchInterceptor::isIntercepted(); }));
    tapNow("btn_Menu");
    app.tap(OnScreen::nodesNamed("btn_Ftr_Shop").front());
    app.stepSeconds(1);
    EXPECT_EQ(OnScreen::topScreen(), "MyPageView");
    Footer::getInstance()->setVisible(false);
    Footer::getInstance()->setVisible(true);
    app.tap(OnScreen::nodesNamed("btn_Ftr_Gacha").front());  // while the bar moves
    app.stepSeconds(1);
    EXPECT_EQ(OnScreen::topScreen(), "MyPageView");
    app.tap("btn_Ftr_Gacha");
    EXPECT_TRUE(app.reaches("GachaListView"));
}

// Whatever the server refuses at first: the tutorial's end, the login, the quests. A new day has begun
// meanwhile.
TEST_F(MyPageViewTest, TheTutorialEndsWithALoginAndAWelcome) {
    app.signIn();
    app.setTime("2024-03-06 12:00:00");
    const char* const kSteps[] = {"player/update_tutorial_progress", "auth/login", "quest/list"};
    std::map<std::string, int> before;
    for (const char* path : kSteps) {
        before[path] = app.server.countOf(path);
        app.server.refuseOnce(path);
    }
    auto tries = [&](const char* path) { return app.server.countOf(path) - before[path]; };
    app.server.change(
        [](world::World& world) { world.players[My::player()->getId()].tutorial_progress = 6; });
    My::player()->setTutorialProgress(24);
    arrive();
    for (const char* path : kSteps) {
        EXPECT_TRUE(app.waitUntil([&] { return tries(path) == 1 && isFree(); })) << path;
        EXPECT_FALSE(OnScreen::dialogText().empty()) << path;
        if (path == kSteps[0]) {
            DefaultTransition::transitFromEventPage("gift");
            app.stepSeconds(1);
            EXPECT_EQ(OnScreen::topScreen(), "MyPageView") << "not before the lessons are over";
            app.pressBack();  // it says so
            app.stepSeconds(0.5f);
        }
        app.tap("btnCenter1");
    }
    std::set<std::string> told;
    auto isGuided = [] { return TouchInterceptor::isIntercepted() && OnScreen::dialogText().empty(); };
    auto closeDialogs = [&] {
        const std::string text = OnScreen::dialogText();
        told.insert(text.substr(0, text.find('!')));
        if (!text.empty() && isFree()) app.pressBack();
        return isGuided();
    };
    EXPECT_TRUE(app.waitUntil(closeDialogs)) << "to the guide missions";
    EXPECT_TRUE(told.count("The gate is open") == 1 && told.count("Welcome") == 1);
    for (const char* path : kSteps) EXPECT_EQ(tries(path), 2) << path;
    EXPECT_TRUE(My::player()->isTutorialCompleted());
    EXPECT_TRUE(My::loginBonuses().empty()) << "the day's board would come in the middle of play";
    DefaultTransition::transitFromEventPage("gift");
    EXPECT_TRUE(app.reaches("GiftView"));
    goBack();
    EXPECT_TRUE(app.waitUntil(isGuided)) << "there again";
    app.tap("btn_guide_mission");
    EXPECT_TRUE(app.reaches("TutorialGuideMissionView"));
}

// One request of a kind at a time; who gave up waiting makes room for the next.
TEST(BackgroundCommunicatorTest, TellsWhoWaitsAndNobodyElse) {
    AppBox app;
    SentRequests server;
    auto* background = BackgroundCommunicator::getInstance();
    std::string told;
    auto hear = [&](const char* name) { return [&told, name] { told += name; }; };
    background->inquireTipsAndBanners(hear("a"), nullptr, true);
    background->inquireTipsAndBanners(hear("b"), nullptr, true);
    server.last().answer(R"({"value": {}})");
    EXPECT_TRUE(app.waitUntil([&] { return told == "a"; })) << told;
    background->inquireTipsAndBanners(hear("c"), nullptr, true);
    background->cancelInquireTipsAndBanners();
    background->inquireTipsAndBanners(hear("d"), nullptr, true);
    EXPECT_EQ(server.count(), 2u);
    server.last().answer(R"({"value": {}})");
    EXPECT_TRUE(app.waitUntil([&] { return told == "ad"; })) << told;
    int code = 0;
    background->inquireTipsAndBanners(
        nullptr, [&](int reason) { code = reason; }, true);
    server.last().fail(-1);
    EXPECT_EQ(code, -1);
}
