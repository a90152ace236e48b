#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Storage/Tables.h"
#include "platform/android/AndroidHost.h"
#include "platform/android/HostRecords.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "tests/game/Main/MainStage.h"

namespace {

class DefaultTransitionTest : public MainStage {
protected:
    // How often an event has been sent since.
    std::shared_ptr<int> count(const char* event) {
        auto times = std::make_shared<int>(0);
        auto note = [times](engine::CustomEvent*) { ++*times; };
        main->getEventDispatcher()->addListener(engine::CustomEventListener::create(event, note), main);
        return times;
    }
};

}  // namespace

TEST_F(DefaultTransitionTest, OneChangeRunsAndTheOthersLeaveNoTrace) {
    const auto changes = count("NOTIFY_TRANSITION_START");
    int completions = 0;
    EXPECT_TRUE(DefaultTransition::pushTo(screen("second"), true, [&] { ++completions; }));
    EXPECT_FALSE(DefaultTransition::pushTo(screen("third"), true, [&] { ++completions; }));
    EXPECT_FALSE(DefaultTransition::popToPrevious(true));
    EXPECT_FALSE(DefaultTransition::pushOverlay(screen("overlay"), true));
    settle();
    EXPECT_EQ(shown(), "second");
    EXPECT_EQ(completions, 1);
    EXPECT_EQ(*changes, 1);
}

TEST_F(DefaultTransitionTest, TheWayBackEndsAtTheTitle) {
    const auto exits = count("NOTIFY_APPLICATION_SHOULD_EXIT");
    for (const char* next : {"MyPageView", "?"}) {  // the title has no view id
        EXPECT_TRUE(DefaultTransition::goBack());
        settle();
        EXPECT_EQ(shown(), next);
    }
    EXPECT_FALSE(DefaultTransition::goBack());
    EXPECT_EQ(*exits, 1);
}

TEST_F(DefaultTransitionTest, AReservedChangeTakesThePlaceOfTheNextThatLeadsHome) {
    const auto isHome = [](Node* screen) { return dynamic_cast<MyPageView*>(screen) != nullptr; };
    DefaultTransition::reserve([](Node*) { FAIL() << "replaced by a later one"; }, isHome);
    DefaultTransition::reserve([&](Node*) { main->pushLayer(screen("bonus"), true, nullptr); }, isHome);
    DefaultTransition::pushTo(screen("second"), true);
    settle();
    EXPECT_EQ(shown(), "second");
    for (const char* next : {"bonus", "MyPageView"}) {
        DefaultTransition::transitTo(TransitViews::MyPage, DefaultTransition::kTab);
        settle();
        EXPECT_EQ(shown(), next);
    }
    int changes = 0;
    DefaultTransition::reserve([&](Node*) { ++changes; }, [](Node*) { return true; });
    EXPECT_TRUE(DefaultTransition::pushTo(screen("second"), true)) << "something has come of it";
    EXPECT_EQ(changes, 1);
}

TEST_F(DefaultTransitionTest, KeywordsNameTheirScreens) {
    const std::pair<std::string, std::string> cases[] = {
        {"mypage", "MyPageView"},
        {"gift", "GiftView"},
        {"mission", "MissionCategoryView"},
        {"guide_mission", "GuideMissionView"},
        {"menu", "MenuView"},
        {"jukebox", "JukeBoxView"},
        {"settings", "SettingView"},
        {"quest", "QuestView"},
        {"unit", "UnitView"},
        {"folder", "FolderView"},
        {"enhance", "UnitEnhanceView"},
        {"awakening", "UnitAwakeningView"},
        {"ghost_store", "ItemStoreListView"},
        {"item_store", "ItemStoreListView"},
        {"reduce_limitreaks", "ReduceLimitbreaksView"},
        {"shop", "ShopView"},
        {"gacha", "GachaListView"},
        {"friends", "FriendView"},
        {"helper_select", "HelperSelectView"},
        {"reduce_limitbreaks", "first"},
        {"", "first"},
        {"Gift", "first"},
    };
    Tables::createCacheTables();
    // Their lessons would take the lists' places.
    using Lesson = TutorialModel::Function;
    for (const Lesson lesson :
         {Lesson::Enhance, Lesson::SkillLevel, Lesson::LimitBreak, Lesson::BugUp, Lesson::Awake})
        TutorialModel::complete(lesson);
    for (const auto& [keyword, screen] : cases) {
        DefaultTransition::transitTo(keyword);
        settle();
        EXPECT_EQ(shown(), screen) << keyword;
        if (shown() != "first") DefaultTransition::goBack();
        settle();
    }
}

TEST_F(DefaultTransitionTest, NodesPopInAndOutEachWithItsOwnEnd) {
    Node *a = Node::create(), *b = Node::create();
    main->addChild(a);
    main->addChild(b);
    std::string ended;
    DefaultTransition::transitIn(a, [&] { ended += "a"; });
    DefaultTransition::transitIn(b, [&] { ended += "b"; });
    app.stepSeconds(0.2f);
    EXPECT_EQ(ended, "ab");
    EXPECT_EQ(a->getScale(), 1);
    DefaultTransition::transitOut(a, [&] { ended += "!"; });
    app.stepSeconds(0.2f);
    EXPECT_EQ(ended, "ab!");
    EXPECT_EQ(a->getScale(), 0);
}

TEST_F(DefaultTransitionTest, CrashReportsKnowTheLastTenScreens) {
    DefaultTransition::sendViewInfoToCrashlytics(nullptr);
    for (char name = 'a'; name <= 'i'; ++name) DefaultTransition::sendViewInfoToCrashlytics(screen({name}));
    auto trail = [] { return engine::AndroidHost::getInstance().records().crashKeys().at("View履歴"); };
    EXPECT_EQ(trail(), "i<-h<-g<-f<-e<-d<-c<-b<-a<-OtherView");
    DefaultTransition::pushTo(screen("j"), true);
    EXPECT_EQ(trail(), "j<-i<-h<-g<-f<-e<-d<-c<-b<-a");
}
