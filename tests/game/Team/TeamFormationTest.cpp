#include "Classes/Keeper/Coop/CoopRoomKeeperGuest.h"
#include "Classes/Keeper/Coop/CoopRoomKeeperHost.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/Launch/GameApplication.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Team/Formation/CoopRoomTeamFormationView.h"
#include "Classes/View/Team/Formation/ReshuffleListView.h"
#include "Classes/View/Team/Formation/TeamView.h"
#include "Classes/View/Team/Formation/UnitPanel.h"
#include "Classes/View/Unit/Folder/UnitView.h"
#include "Classes/View/Unit/List/HeadingCell.h"
#include "Classes/View/Widget/List/ThumbnailTableView.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/runtime/Director.h"
#include "tests/game/Router/KnownScreen.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

using Members = std::vector<int>;

Members membersOf(TeamModel* team) {
    Members seqs;
    for (int place = 0; place < 3; ++place) {
        if (const UnitModel* unit = team->getUnit(place)) seqs.push_back(unit->getSeq());
    }
    return seqs;
}

RefPtr<TeamFormationKeeper> firstTeam() {
    RefPtr<TeamFormationKeeper> keeper = TeamFormationKeeper::create(nullptr, nullptr);
    keeper->setLeaveUnit(0, 1);
    return keeper;
}

const KnownScreen members("UnitListView",
                          [] { return TeamFormationView::UnitListView::create(firstTeam()); });
const KnownScreen reshuffle("ReshuffleListView",
                            [] { return TeamFormationView::ReshuffleListView::create(firstTeam()); });

// Mira changes her teams. A tap leads from the menu of the units to the first one.
class TeamFormationTest : public testing::Test {
protected:
    struct Screen : TeamFormationView {
        using TeamFormationView::getShownPage;
    };

    TeamFormationTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
        engine::SettingsStore::remove("PARTY_SLOT_CONTENTS");
        engine::Director::getInstance()->runWithScene(MainScene::scene(UnitView::create()));
        app.stepSeconds(1);
    }
    void show(Node* screen) {
        DefaultTransition::pushTo(screen, true);
        app.stepSeconds(1);
    }
    void leave() {
        DefaultTransition::popToPrevious(true);
        app.stepSeconds(1);
    }
    // As after a change in somebody's detail.
    void visitDetail() {
        show(UnitView::create());
        engine::Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(
            "UNIT_STATUS_CHANGED_EVENT");
        leave();
    }
    Screen* open(BattleInformationModel* battle = nullptr) {
        auto* screen = engine::make<Screen>(battle);
        show(screen);
        return screen;
    }
    template <class T>
    static T* top() {
        return static_cast<T*>(MainScene::currentScene()->getCurrentLayer());
    }
    // Of the player's, as the device has it.
    static Members stored(int deck) { return membersOf(TeamModel::create(deck)); }
    void holdAndDrop(Vec2 from, Vec2 to) {
        engine::input::touchBegan(0, from);
        app.stepSeconds(0.3f);
        engine::input::touchMoved(0, to);
        app.step(2);
        engine::input::touchEnded(0, to);
        app.stepSeconds(1);
    }

    WorldBox app;
};

}  // namespace

TEST_F(TeamFormationTest, TheServerHearsOfAllChangesAtTheEnd) {
    Screen* screen = open();
    screen->getKeeper()->swap(2, 0, 1);
    screen->getKeeper()->swap(0, 0, 1);
    screen->moveTo(1);
    const Members first = stored(0), third = stored(2);
    EXPECT_EQ(app.server.countOf("unit/edit_deck"), 0);

    app.server.refuseOnce("unit/edit_deck");
    app.tap("btn_Ftr_Home");
    ASSERT_TRUE(app.waitUntil([] { return !OnScreen::dialogText().empty(); }));
    EXPECT_EQ(OnScreen::topScreen(), "TeamFormationView");
    app.tapText("OK");
    app.stepSeconds(1);
    app.tap("btn_Ftr_Home");
    ASSERT_TRUE(app.reaches("MyPageView"));
    ASSERT_EQ(app.server.countOf("unit/edit_deck"), 2) << "the same once more";
    const world::Player mira = app.server.getWorld().players.at(99);
    EXPECT_EQ(mira.current_deck_no, 1);
    EXPECT_EQ(mira.decks[0].members, first);
    EXPECT_EQ(mira.decks[2].members, third);
}

// A lost connection holds him here with his changes; the server's refusal doesn't, or he'd never get out.
TEST_F(TeamFormationTest, WhoIsRefusedTwiceGoesAllTheSame) {
    open()->getKeeper()->swap(2, 0, 1);
    for (const char* next : {"TeamFormationView", "UnitView"}) {
        app.server.refuseOnce("unit/edit_deck");
        app.pressBack();
        ASSERT_TRUE(app.waitUntil([] { return !OnScreen::dialogText().empty(); }));
        app.tapText("OK");
        app.stepSeconds(1);
        EXPECT_EQ(OnScreen::topScreen(), next);
    }
}

// Where the program may end unasked, and no frame runs.
TEST_F(TeamFormationTest, TheBackgroundSavesToo) {
    GameApplication game;
    auto* screen = TeamFormationView::create(nullptr);
    show(screen);
    game.onEnterBackground();
    game.onEnterForeground();
    screen->getKeeper()->swap(2, 0, 1);
    const Members third = stored(2);
    game.onEnterBackground();
    EXPECT_TRUE(
        app.waitUntil([&] { return app.server.getWorld().players.at(99).decks[2].members == third; }));
    game.onEnterForeground();
    app.stepSeconds(1);
    EXPECT_EQ(app.server.countOf("unit/edit_deck"), 1) << "only what has changed";
    EXPECT_EQ(OnScreen::dialogText() + OnScreen::blockers(), "");
}

TEST_F(TeamFormationTest, FingersMoveMembers) {
    Screen* screen = open();
    const Members before = stored(0);
    ASSERT_EQ(before.size(), 3u);
    auto at = [&](int slot, const char* part) {
        Node* panel = screen->getShownPage()->getUnitPanel(slot);
        return OnScreen::middleOf(app.find(panel, part));
    };
    const Vec2 beside = at(0, "lab_Name"), third = at(2, "unit_thumb");
    holdAndDrop(beside, third);
    EXPECT_EQ(stored(0), (Members{before[2], before[1], before[0]}));
    EXPECT_EQ(OnScreen::topScreen(), "TeamFormationView") << "no tap";
    EXPECT_EQ(membersOf(screen->getShownTeam()), stored(0));

    holdAndDrop(beside, beside + Vec2(0, 10));
    EXPECT_EQ(stored(0), (Members{before[2], before[1], before[0]})) << "back where it was";

    engine::input::touchBegan(0, at(0, "unit_thumb"));
    app.stepSeconds(1.5f);
    EXPECT_EQ(OnScreen::topScreen(), "UnitDetailView");
    engine::input::touchEnded(0, beside);
    app.stepSeconds(1);
}

// The screen may leave while a unit hangs at the finger.
TEST_F(TeamFormationTest, ADragEndsWithItsScreen) {
    Screen* screen = open();
    const Vec2 beside = OnScreen::middleOf(app.find(screen->getShownPage()->getUnitPanel(1), "lab_Name"));
    const auto children = screen->getShownPage()->getChildrenCount();
    engine::input::touchBegan(0, beside);
    app.stepSeconds(0.3f);
    EXPECT_EQ(screen->getShownPage()->getChildrenCount(), children + 1);
    const Members before = stored(0);
    show(UnitView::create());
    engine::input::touchEnded(0, beside + Vec2(0, 176));
    leave();
    EXPECT_EQ(screen->getShownPage()->getChildrenCount(), children);
    EXPECT_EQ(stored(0), before);
}

// Stage 3-1 rewards foxes.
TEST_F(TeamFormationTest, WhomTheStageRewardsStandsFirst) {
    auto* battle = BattleInformationModel::create();
    battle->setArea(AreaModel::create(3));
    battle->setStage(StageModel::create(3, 1, nullptr));
    open(battle)->getKeeper()->setLeaveUnit(0, 1);
    app.stepSeconds(1);
    auto* grid = top<TeamFormationView::UnitListView>()->getGrid();
    // A letter for each kind of cells: heading, units, the one that empties the place.
    auto look = [&] {
        std::string order;
        for (Quorvane::ISimpleThumbnail* entry : grid->getShown()) {
            const char kind = dynamic_cast<HeadingCell*>(entry) ? 'h' : UnitGrid::unitOf(entry) ? 'u' : 'r';
            if (kind != 'u' || order.back() != 'u') order += kind;
        }
        return order;
    };
    EXPECT_EQ(look(), "huhru");
    auto* heading = dynamic_cast<HeadingCell*>(grid->getShown().front());
    ASSERT_TRUE(heading);
    const auto foxes = static_cast<std::size_t>(heading->getCount());
    EXPECT_GE(foxes, 15u);
    EXPECT_TRUE(dynamic_cast<HeadingCell*>(grid->getShown()[foxes + 1]));

    visitDetail();
    EXPECT_EQ(look(), "huhru") << "also after a unit has changed";
}

// What somebody does against the board fills two pages, which follow each other in a ring.
TEST_F(TeamFormationTest, PanelsShowWhatThePlayerWants) {
    auto* panel = TeamFormationView::UnitPanel::create(UnitModel::createFromId(44), 1);
    panel->setPosition(320, 500);
    show(panel);
    auto isShown = [&](const char* name) {
        Node* node = app.find(panel, name);
        return node && OnScreen::nodesNamed(name).size() == 1;
    };
    EXPECT_TRUE(isShown("status_layer"));
    EXPECT_FALSE(isShown("tag_next"));
    engine::SettingsStore::setInt("PARTY_SLOT_CONTENTS", TeamFormationView::UnitTags);
    panel->getEventDispatcher()->dispatchCustomEvent("NOTIFY_PARTY_SLOT_CONTENTS_UPDATED");
    EXPECT_FALSE(isShown("status_layer"));
    EXPECT_TRUE(isShown("UnitTag3"));
    app.tap("tag_next");
    EXPECT_TRUE(isShown("UnitTag1"));
    EXPECT_FALSE(isShown("UnitTag2")) << "four in all";
    app.tap("tag_next");
    EXPECT_TRUE(isShown("UnitTag3"));
    EXPECT_EQ(TeamFormationView::getNextContents(), TeamFormationView::Weapons);
    engine::SettingsStore::setInt("PARTY_SLOT_CONTENTS", 7);
    EXPECT_EQ(TeamFormationView::getContents(), TeamFormationView::Status);
}

TEST_F(TeamFormationTest, ThreeAreChosenAtOnce) {
    Screen* screen = open();
    const Members before = stored(0);
    app.tap("ChangeMember");
    app.stepSeconds(1);
    auto* grid = top<TeamFormationView::UnitListView>()->getGrid();
    auto entryOf = [&](const std::function<bool(ThumbnailViewModel*)>& isWanted) {
        for (Quorvane::ISimpleThumbnail* cell : grid->getShown()) {
            auto* entry = static_cast<ThumbnailViewModel*>(cell);
            if (isWanted(entry)) return entry;
        }
        return static_cast<ThumbnailViewModel*>(nullptr);
    };
    app.tap("switcher_button");  // on the panel with the chosen ones, not below it
    app.tap("status_hp");
    app.stepSeconds(1);
    auto tap = [&](ThumbnailViewModel* entry) {
        top<TeamFormationView::ReshuffleListView>()->thumbnailTapped(0, entry);
    };
    tap(entryOf([&](auto* entry) { return entry->getUnit()->getSeq() == before[0]; }));
    ThumbnailViewModel* fourth =
        entryOf([](auto* entry) { return entry->isEnabled() && entry->getNumber() < 0; });
    ASSERT_TRUE(fourth);
    const int joined = fourth->getUnit()->getSeq();
    tap(fourth);
    EXPECT_EQ(fourth->getNumber(), 3);
    ThumbnailViewModel* fifth = entryOf([](auto* entry) { return entry->getNumber() < 0; });
    tap(fifth);
    EXPECT_EQ(fifth->getNumber(), -1) << "a fourth member";

    // In somebody's detail he became a favourite.
    visitDetail();
    EXPECT_EQ(stored(0), before) << "not before he says so";
    app.tap("btn_Decision");
    app.stepSeconds(1);
    const Members after{before[1], before[2], joined};
    EXPECT_EQ(stored(0), after);
    EXPECT_EQ(membersOf(screen->getShownPage()->getTeam()), after);

    TeamModel* proposal = TeamModel::create();
    proposal->setLeader(UnitModel::createFromSeq(before[0]));
    My::player()->setMaxCost(1);
    screen->getKeeper()->reshuffle(0, proposal);
    EXPECT_EQ(membersOf(screen->getShownTeam()), after) << "too dear";
}

// Weapons go to who leads: the lesson lets somebody with room for one do that, and then only back.
TEST_F(TeamFormationTest, ALessonLeadsToRoomForAWeapon) {
    TutorialModel::run(TutorialModel::Function::Accessor);
    UnitTab::create()->setIndex(1);  // he has looked at his materials
    show(TeamFormationView::create(nullptr));
    app.tap("Slot_1");
    app.tap("btn_TutorialOK");
    app.stepSeconds(1);
    auto* grid = top<TeamFormationView::UnitListView>()->getGrid();
    long free = -1, index = 0;
    for (Quorvane::ISimpleThumbnail* cell : grid->getShown()) {
        EXPECT_TRUE(UnitGrid::unitOf(cell)->getWeapons().empty());
        if (free < 0 && static_cast<ThumbnailViewModel*>(cell)->isEnabled()) free = index;
        ++index;
    }
    ASSERT_GE(free, 0);
    const int leader = UnitGrid::unitOf(grid->getShown()[static_cast<std::size_t>(free)])->getSeq();
    app.tap(grid->getTable()->cellAtIndex(free));
    ASSERT_TRUE(app.reaches("TeamFormationView"));
    EXPECT_EQ(stored(0).front(), leader);
    app.stepSeconds(1);
    app.tap(CaptionBar::getInstance()->getBackButton());
    ASSERT_TRUE(app.reaches("UnitView"));
    app.stepSeconds(1);
    EXPECT_FALSE(TouchInterceptor::isIntercepted());
    EXPECT_EQ(app.server.getWorld().players.at(99).decks[0].members.front(), leader);

    show(TeamFormationView::create(nullptr));
    app.tap("Slot_1");
    app.tap("btn_TutorialOK");
    app.stepSeconds(1);
    app.tap(CaptionBar::getInstance()->getBackButton());
    EXPECT_TRUE(app.reaches("TeamFormationView")) << "who leads now has room, and may stay";
    TutorialModel::run(TutorialModel::Function::None);
}

// ---- In the room of a common battle ----

namespace {

template <class Role>
struct Room : Role {
    using Role::Role;
    void sendUpdateUnit() override { ++told; }
    bool isConnected() override { return isThere; }
    void answer(bool isTaken) { this->unitChangeCallback(isTaken); }
    int told = 0;
    bool isThere = true;
};

class CoopRoomTeamTest : public TeamFormationTest {
protected:
    CoopRoomTeamTest() {
        battle = BattleInformationModel::create();
        battle->setArea(AreaModel::create(1));
        battle->setStage(StageModel::create(1, 1, nullptr));
        before = stored(0);
    }
    template <class Role>
    RefPtr<Room<Role>> enter() {
        auto room = RefPtr<Room<Role>>::adopt(new Room<Role>(battle));
        room->setRoomState(CoopRoomKeeperBase::StateInRoom);
        screen = CoopRoomTeamFormationView::create(room);
        show(screen);
        screen->getKeeper()->swap(0, 0, 2);
        changed = stored(0);
        EXPECT_NE(changed, before);
        return room;
    }

    RefPtr<BattleInformationModel> battle;
    CoopRoomTeamFormationView* screen = nullptr;
    Members before, changed;
};

}  // namespace

TEST_F(CoopRoomTeamTest, AHostTakesHisTeamAtOnce) {
    auto room = enter<CoopRoomKeeperHost>();
    room->getPlayers().pushBack(CoopPlayerModel::create());
    room->getPlayers().pushBack(CoopPlayerModel::create());
    room->setRoomState(CoopRoomKeeperBase::StateBattleRequested);
    app.pressBack();
    app.stepSeconds(1);
    EXPECT_EQ(OnScreen::topScreen(), "TeamFormationView") << "his battle begins";
    room->setRoomState(CoopRoomKeeperBase::StateInRoom);
    app.pressBack();
    ASSERT_TRUE(app.reaches("UnitView"));
    EXPECT_EQ(room->told, 1);
    EXPECT_EQ(membersOf(battle->getTeam()), changed);
    EXPECT_EQ(app.server.getWorld().players.at(99).decks[0].members, changed);
}

TEST_F(CoopRoomTeamTest, AGuestGoesWithWhatHisHostAgreesTo) {
    auto room = enter<CoopRoomKeeperGuest>();
    app.pressBack();
    app.stepSeconds(1);
    EXPECT_EQ(OnScreen::topScreen(), "TeamFormationView") << "the host hasn't answered";
    room->answer(false);
    EXPECT_EQ(stored(0), before);
    EXPECT_EQ(membersOf(battle->getTeam()), before);
    EXPECT_EQ(membersOf(screen->getShownTeam()), before);

    screen->getKeeper()->swap(0, 0, 1);
    const Members next = stored(0);
    app.pressBack();
    room->answer(true);
    ASSERT_TRUE(app.reaches("UnitView"));
    EXPECT_EQ(stored(0), next);
    EXPECT_EQ(room->told, 2);
}

// The answer will never come; he isn't kept waiting for it.
TEST_F(CoopRoomTeamTest, WithoutAConnectionHeJustGoesBack) {
    auto room = enter<CoopRoomKeeperGuest>();
    app.pressBack();
    app.stepSeconds(1);
    ASSERT_EQ(OnScreen::topScreen(), "TeamFormationView");
    room->setRoomState(CoopRoomKeeperBase::StateError);
    room->isThere = false;
    app.pressBack();
    ASSERT_TRUE(app.reaches("UnitView"));
    EXPECT_EQ(stored(0), changed);
}

// A link leads elsewhere before he has decided.
TEST_F(CoopRoomTeamTest, WithoutADecisionAllIsAsBefore) {
    enter<CoopRoomKeeperGuest>();
    DefaultTransition::popToPrevious(true);
    ASSERT_TRUE(app.reaches("UnitView"));
    EXPECT_EQ(stored(0), before);
    EXPECT_EQ(app.server.getWorld().players.at(99).decks[0].members, before);
}
