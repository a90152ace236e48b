#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Coop/CoopRoomListView.h"
#include "Classes/View/Coop/CoopRoomSearchDialogLayer.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/RTC/RealTimeBehavior.h"
#include "platform/engine/runtime/Director.h"
#include "platform/kits/realtime/Service.h"
#include "tests/support/Partner.h"
#include "tests/support/WorldBox.h"

using engine::realtime::Service;
using Quorvane::RTC::Photon::RealtimeClient;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class RoomListTest : public testing::Test {
protected:
    struct Home : Quorvane::ViewBase {
        std::string getViewId() const override { return "Home"; }
    };
    using Wishes = std::map<std::string, std::string>;

    RoomListTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
        battle = BattleInformationModel::create();
        battle->setPlayMode(BattleInformationModel::PlayMode::Guest);
        battle->setTeam(My::currentTeam());
        keeper = RefPtr<CoopRoomListKeeper>::adopt(new CoopRoomListKeeper(battle));
    }

    Partner& open(const char* name, int playerId, Wishes wishes = {}, int area = 1, int version = 1,
                  bool isFast = false) {
        CoopPlayerModel* host = CoopPlayerModel::create();
        host->setEnableLobbyChat(true);
        host->setEnableBattleSpeed(isFast);
        host->setPlayerName(name);
        host->setPlayerId(playerId);
        host->setLeader(UnitModel::createFromId(4));
        host->setAreaId(area);
        host->setStageId(1);
        host->setMultiVersion(version);
        hosts.push_back(std::make_unique<Partner>(app, host->convertToHeavyString()));
        hosts.back()->open("", wishes);
        return *hosts.back();
    }
    void enterList() {
        engine::Director::getInstance()->runWithScene(MainScene::scene(engine::make<Home>()));
        app.stepSeconds(1);
        DefaultTransition::pushTo(CoopRoomListView::create(keeper), true);
        EXPECT_TRUE(app.reaches("CoopRoomListView"));
        EXPECT_TRUE(
            app.waitUntil([this] { return keeper->getRoomState() == CoopRoomListKeeper::ListStateReady; }));
        app.stepSeconds(3);
    }
    std::vector<std::string> listed(const CoopRoomListKeeper::Rooms& rooms) const {
        std::vector<std::string> names;
        for (CoopPlayerModel* room : rooms)
            names.push_back(room->getPlayerName() + (room->getMatchedFilter() ? "" : " (closed)"));
        return names;
    }

    void TearDown() override { RealtimeClient::getInstance()->destroy(); }

    WorldBox app;
    std::vector<std::unique_ptr<Partner>> hosts;
    RefPtr<BattleInformationModel> battle;
    RefPtr<CoopRoomListKeeper> keeper;
};

}  // namespace

TEST_F(RoomListTest, AGuestFindsARoomAndComesBack) {
    open("Wren", 7);
    open("Picky", 8, {{"seekOptionRank", "900"}});
    open("Juniper", 98);  // a friend of hers
    open("Elsewhere", 9, {}, 4);
    open("Old", 10, {}, 1, 0);
    enterList();
    EXPECT_THAT(listed(keeper->getRooms()),
                ElementsAre("Juniper", "Wren", "Elsewhere", "Old", "Picky (closed)"));
    keeper->setSearchAreaId(4);
    keeper->refreshRoomList();
    EXPECT_THAT(listed(keeper->getRooms()), ElementsAre("Elsewhere"));
    keeper->setSearchAreaId(-1);
    keeper->refreshRoomList();

    const auto rooms = keeper->getRooms();
    ASSERT_EQ(rooms.size(), 5u);
    EXPECT_EQ(keeper->select(rooms[3]), CoopRoomListKeeper::Gone) << "another version";
    EXPECT_EQ(keeper->select(rooms[4]), CoopRoomListKeeper::NotAdmitted);
    hosts[0]->leave();
    app.stepSeconds(0.5f);
    app.tapText("Wren");
    EXPECT_TRUE(app.waitUntil([] { return !OnScreen::dialogText().empty(); })) << "the room is closed";
    EXPECT_EQ(battle->getRoom(), nullptr);
    app.tap("btnCenter1");
    app.stepSeconds(1);
    app.tapText("Juniper");
    ASSERT_TRUE(app.reaches("CoopRoomView"));
    EXPECT_EQ(battle->getRoom()->getPlayerId(), 98);
    EXPECT_EQ(battle->getArea()->getAreaId(), 1);
    EXPECT_EQ(battle->getStage()->getStageId(), 1);

    DefaultTransition::popToPrevious(true);
    ASSERT_TRUE(app.reaches("CoopRoomListView"));
    EXPECT_EQ(battle->getRoom(), nullptr);
    app.pressBack();
    ASSERT_TRUE(app.reaches("Home"));
    EXPECT_TRUE(RTC::getRTC(battle)->isDestroy());
}

TEST_F(RoomListTest, EachConditionIsAboutTheLeaderOrTheRank) {
    keeper->init();
    CoopPlayerModel* guest = battle->getMyOwnModel();
    UnitModel* leader = guest->getLeader();
    const int rank = guest->getPlayerRank(), rarity = leader->getRarity(), bug = leader->getBug();
    const int color = 1 << (static_cast<int>(leader->getColor()) - 1);
    auto one = [](const char* key, int value) { return Wishes{{key, std::to_string(value)}}; };
    const struct {
        Wishes wishes;
        bool isAdmitted;
    } cases[] = {{{}, true},
                 {one("seekOptionRank", rank + 10), true},
                 {one("seekOptionRank", rank + 11), false},
                 {one("seekOptionRare", rarity), true},
                 {one("seekOptionRare", rarity + 1), false},
                 {one("seekOptionBug", bug), true},
                 {one("seekOptionBug", bug + 1), false},
                 {one("seekOptionBugMax", 1), leader->isBugMax()},
                 {one("seekOptionLevel", 1), leader->getLevel() == leader->getLevelMax()},
                 {one("seekOptionColor", color), true},
                 {one("seekOptionColor", 15 - color), false}};
    for (const auto& [wishes, isAdmitted] : cases)
        EXPECT_EQ(keeper->matchedRoomFilter(wishes), isAdmitted) << testing::PrintToString(wishes);
}

// Who talks but isn't fast is marked where the fast are; a friend's badge bobs.
TEST_F(RoomListTest, MarksLeaveNoGap) {
    open("Juniper", 98, {}, 1, 1, true);
    open("Wren", 7);
    enterList();
    const auto talking = OnScreen::nodesShowing("We talk"), fast = OnScreen::nodesShowing("Twice as fast");
    ASSERT_EQ(talking.size(), 2u);
    ASSERT_EQ(fast.size(), 1u);
    auto left = [](const Node* node) { return node->convertToWorldSpace(Vec2()).x; };
    EXPECT_LT(left(talking[0]), left(fast[0]) - 100);
    EXPECT_NEAR(left(talking[1]), left(fast[0]), 1);

    const auto badges = OnScreen::nodesShowing("Friend");
    ASSERT_EQ(badges.size(), 1u);
    const float before = badges[0]->convertToWorldSpace(Vec2()).y;
    EXPECT_TRUE(
        app.waitUntil([&] { return std::abs(badges[0]->convertToWorldSpace(Vec2()).y - before) > 1; }, 2));
}

TEST_F(RoomListTest, AtMostThirtyAreShown) {
    for (int i = 0; i < 31; ++i) open("Open", 200 + i);
    open("Picky", 8, {{"seekOptionRare", "9"}});
    open("Open", 200);  // again: her old room is still listed
    enterList();
    EXPECT_EQ(keeper->getRooms().size(), 30u);
    EXPECT_THAT(listed(keeper->getRooms()), testing::Not(testing::Contains("Picky (closed)")));
    EXPECT_EQ(keeper->getAllRoomList().size(), 32u);
}

// A lost connection ends the search once; whoever leaves needn't wait for anybody.
TEST_F(RoomListTest, ALostConnectionLeadsBack) {
    RealtimeClient::getInstance()->init(nullptr);  // somebody has left one behind
    RealtimeClient::getInstance()->start("before", "", 4, false, 0);
    enterList();
    EXPECT_THAT(keeper->getRooms(), IsEmpty());
    Service::shared().cutOff(Service::shared().sessionOf(battle->getMyOwnModel()->convertToHeavyString()));
    app.stepSeconds(25);
    EXPECT_NE(OnScreen::dialogText().find("[1040]"), std::string::npos) << OnScreen::dialogText();
    app.tap("btnCenter1");
    ASSERT_TRUE(app.reaches("Home"));

    Service::shared().setReachable(false);
    DefaultTransition::pushTo(CoopRoomListView::create(keeper), true);
    EXPECT_TRUE(app.waitUntil([] { return OnScreen::dialogText().find("[1023]") != std::string::npos; }));
    app.tap("btnCenter1");
    ASSERT_TRUE(app.reaches("Home"));
}

TEST_F(RoomListTest, OnlyQuestsForSeveralAreSearched) {
    bool isKnown = false;
    BackgroundCommunicator::getInstance()->inquireQuests([&] { isKnown = true; }, nullptr, true);
    ASSERT_TRUE(app.waitUntil([&] { return isKnown; }));
    const auto areas = CoopRoomSearchDialogLayer::getAreas();
    ASSERT_GT(areas.size(), 1u);
    for (std::size_t i = 1; i < areas.size(); ++i)
        EXPECT_GE(areas[i - 1]->getPriority(), areas[i]->getPriority());
    for (EventAreaModel* area : areas)
        EXPECT_NE(area->getTarget(), QuestTarget::SingleOnly) << area->getName();
}
