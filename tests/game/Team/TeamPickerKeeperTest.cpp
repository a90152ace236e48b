#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Keeper/Team/TutorialTeamPickerKeeper.h"
#include "Classes/models/Enemy/EnemyModel.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "Classes/models/Quest/Stage/RaidStageModel.h"
#include "Classes/models/Raid/RaidModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "tests/support/FullDevice.h"
#include "tests/support/SentRequests.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

#include <memory>
#include <optional>

using testing::ElementsAre;

namespace {

// A newcomer with the units 1, 2 and 3 in front of the first stage, which costs 3.
class TeamPickerKeeperTest : public testing::Test, public TeamPickerKeeper::Delegate {
protected:
    static void SetUpTestSuite() {
        app = std::make_unique<WorldBox>();
        app->signIn();
    }
    static void TearDownTestSuite() { app.reset(); }

    void SetUp() override {
        My::player()->setEnergy(20);
        TemporaryStoreModel::deleteFromDB("LAST_SELECTED_MEMBERS_AT_EACH_QUEST");
        BattleMediator::deleteStashedData();
        information = BattleInformationModel::create();
        information->setArea(AreaModel::create(1));
        information->setStage(StageModel::create(1, 1, nullptr));
        keeper = TeamPickerKeeper::create(information);
        keeper->setDelegate(this);
    }
    void TearDown() override {
        if (keeper) keeper->setDelegate(nullptr);
    }

    void successPrepare() override { log += "prepared "; }
    void approvedBattle() override {
        log += "approved ";
        if (leavesAtOnce) keeper = nullptr;
    }
    void battleAborted(int code) override {
        log += std::to_string(code) + " ";
        if (startsAgain) keeper->requestSoloStart();
    }
    void successLoadLastSelectedMembers() override { log += "loaded "; }
    void failLoadLastSelectedMembers(int code) override { log += std::to_string(code) + " "; }
    void successCopyClearParty() override { log += "copied "; }
    void failCopyClearParty(int code) override { log += std::to_string(code) + " "; }
    void successPhotonRequest() override { log += "lobby "; }
    void failPhotonRequest(int code) override { log += "no lobby " + std::to_string(code) + " "; }
    void successInviteRequest() override { log += "invited "; }
    void successGoBattleDirect() override { log += "direct "; }
    void failGoBattleDirect(int code) override { log += std::to_string(code) + " "; }
    std::string told() { return std::exchange(log, ""); }

    static FriendModel* helperOf(int player, UnitModel* unit) {
        FriendModel* helper = FriendModel::create();
        helper->setPlayer(PlayerModel::create());
        helper->getPlayer()->setId(player);
        helper->setHelper(unit);
        return helper;
    }
    std::vector<int> teamAt(std::size_t index) {
        std::vector<int> seqs;
        for (int place = 0; place < 3; ++place) {
            UnitModel* unit = keeper->getTeams()[index]->getUnit(place);
            seqs.push_back(unit ? unit->getSeq() : 0);
        }
        return seqs;
    }
    static void remember(const std::string& json) {
        TemporaryStoreModel::setStringForKey("LAST_SELECTED_MEMBERS_AT_EACH_QUEST", json);
    }

    static inline std::unique_ptr<WorldBox> app;
    RefPtr<BattleInformationModel> information;
    RefPtr<TeamPickerKeeper> keeper;
    std::string log;
    bool leavesAtOnce = false, startsAgain = false;
};

}  // namespace

TEST_F(TeamPickerKeeperTest, TheWorldOpensTheBattle) {
    information->setHelper(helperOf(1, UnitModel::createFromId(6)));
    keeper->init();
    ASSERT_TRUE(keeper->getSelectedTeam());
    EXPECT_FALSE(keeper->hasLastSelectedMembers());
    keeper->requestSoloPrepare();
    ASSERT_TRUE(app->waitUntil([this] { return !log.empty(); }));
    EXPECT_EQ(told(), "prepared ");
    EXPECT_EQ(information->getScannedStaminaCost(), 3);
    ASSERT_EQ(information->floorEnemies.size(), 2u);
    keeper->requestSoloStart();
    ASSERT_TRUE(app->waitUntil([this] { return !log.empty(); }));
    EXPECT_EQ(told(), "approved ");
    EXPECT_EQ(My::player()->getEnergy(), 17);
    EXPECT_TRUE(keeper->hasLastSelectedMembers());

    const std::vector<int> used = teamAt(0);
    keeper->loadLastSelectedMembers(1);
    EXPECT_EQ(told(), "loaded ");
    EXPECT_EQ(teamAt(1), used);
    EXPECT_EQ(keeper->getTeams()[1]->getName(), My::teams()[1]->getName());
    EXPECT_TRUE(app->server.unknownPaths().empty());
}

TEST_F(TeamPickerKeeperTest, ARoomAsksForItsLobbyFirst) {
    keeper->requestMultiInvite();
    ASSERT_TRUE(app->waitUntil([this] { return log == "lobby invited "; })) << log;
    EXPECT_EQ(information->getLobbyScaleOutMax(), 4);
    EXPECT_FALSE(keeper->getInviteMessage().empty());

    SentRequests server;
    told();
    app->step(2);
    keeper->requestMultiPhoton();
    keeper->requestMultiInvite();
    app->step(3);
    server.last().answer(R"({"code": 1, "value": {}})");
    app->step(3);
    EXPECT_EQ(server.count(), 1u) << "without a lobby nobody is invited";
    EXPECT_EQ(told(), "no lobby 1 ");
}

// The lesson about key quests lends the key.
TEST_F(TeamPickerKeeperTest, ALessonAsksInItsOwnWay) {
    SentRequests server;
    TutorialModel::run(TutorialModel::Function::LockQuest);
    keeper = TeamPickerKeeper::create(information);
    auto* lesson = dynamic_cast<TutorialTeamPickerKeeper*>(keeper.get());
    ASSERT_TRUE(lesson);
    keeper->requestSoloPrepare();
    TutorialModel::complete(TutorialModel::Function::LockQuest);
    app->step(3);
    EXPECT_EQ(server.last().path, "quest/solo/tutorial_scan");
    My::items().clear();
    My::items().pushBack(ItemModel::createFromCode("stamina_potion", false));
    lesson->prepare1st();
    ASSERT_TRUE(My::itemOf("garden_key"));
    EXPECT_EQ(My::itemOf("garden_key")->getCount(), 1);
    lesson->cleanup();
    EXPECT_FALSE(My::itemOf("garden_key"));
    EXPECT_EQ(My::items().size(), 1u);
}

TEST_F(TeamPickerKeeperTest, OneScanHoweverOftenItStarts) {
    SentRequests server;
    My::player()->setEnergy(50);
    keeper->init();
    UnitModel* leader = information->getTeam()->getLeader();
    leader->getWeaponSlots()[1]->setWeapon(WeaponModel::createFromId(1));
    leader->getWeaponSlots()[2]->setWeapon(WeaponModel::createFromId(2));
    keeper->setHelper(helperOf(1, UnitModel::createFromId(6)));
    keeper->requestSoloPrepare();
    keeper->requestSoloStart();
    app->step(3);
    ASSERT_EQ(server.count(), 1u) << "the start waits for the scan";
    EXPECT_EQ(server.last().path, "quest/solo/scan");
    EXPECT_EQ(server.last().parameters["current_stamina"].asInt(), 50);
    EXPECT_EQ(server.last().parameters.count("unit_rental_id"), 0u);
    EXPECT_FALSE(BattleMediator::hasStashedData()) << "there is no battle yet that could be interrupted";
    server.last().answer(R"({"value": {"stamina_cost": 5, "enemies": {"10": [], "2": [], "1": [
        {"states": [{"character_id": 101, "level": 1}]}]}}})");
    ASSERT_EQ(information->floorEnemies.size(), 3u);
    EXPECT_EQ(information->floorEnemies[0].size(), 1u);

    app->step(3);
    ASSERT_EQ(server.last().path, "quest/solo/crack");
    EXPECT_TRUE(BattleMediator::hasStashedData()) << "before the answer, which may get lost";
    server.last().answer(R"({"code": 2914, "value": {}})");
    EXPECT_EQ(told(), "prepared 2914 ");
    EXPECT_EQ(My::player()->getEnergy(), 50);
    keeper->requestSoloStart();
    app->step(3);
    ASSERT_EQ(server.count(), 3u);
    EXPECT_EQ(server.last().path, "quest/solo/crack");
    EXPECT_EQ(server.last().parameters["stamina"].asInt(), 5);
    const engine::ValueVector party = server.last().parameters["party"].asVector();
    EXPECT_EQ(party.back().asMap().at("index").asInt(), 4);
    EXPECT_EQ(party.back().asMap().at("player_id").asInt(), 1);
    const engine::ValueVector weapons = party[0].asMap().at("accessors").asVector();
    ASSERT_EQ(weapons.size(), 2u);
    EXPECT_EQ(weapons[0].asMap().at("slot").asInt(), 1);
    EXPECT_EQ(weapons[1].asMap().at("accessor_id").asInt(), 2);
    leavesAtOnce = true;
    server.last().answer(R"({"value": {}})");
    EXPECT_EQ(told(), "approved ");
    EXPECT_EQ(My::player()->getEnergy(), 47);
    EXPECT_FALSE(keeper);
    app->step(3);
}

TEST_F(TeamPickerKeeperTest, AFailedScanDropsTheStartAndLeavesTheWayFree) {
    SentRequests server;
    keeper->init();
    keeper->requestSoloStart();
    app->step(3);
    startsAgain = true;
    server.last().fail(-1);
    startsAgain = false;
    app->step(3);
    ASSERT_EQ(server.count(), 2u);
    EXPECT_EQ(server.last().path, "quest/solo/scan");
    server.last().answer(R"({"value": {"stamina_cost": 3}})");
    app->step(3);
    EXPECT_EQ(server.last().path, "quest/solo/crack");
    EXPECT_EQ(told(), "-1 prepared ");

    // Nobody hears what comes after the picker has gone.
    keeper = nullptr;
    server.last().answer(R"({"value": {}})");
    EXPECT_EQ(told(), "");
    EXPECT_EQ(My::player()->getEnergy(), 20);
}

// The program couldn't find the battle again. But a start that may be paid already is asked for once more.
TEST_F(TeamPickerKeeperTest, OnAFullDeviceNoBattleIsPaidFor) {
    SentRequests server;
    const auto start = [&] {
        keeper->requestSoloStart();
        app->step(3);
    };
    keeper->init();
    keeper->requestSoloPrepare();
    app->step(3);
    server.last().answer(R"({"value": {"stamina_cost": 3}})");
    app->step(3);
    {
        const FullDevice full;
        start();
        EXPECT_EQ(told(), "prepared -9998 ");
        EXPECT_EQ(server.count(), 1u);
    }
    EXPECT_FALSE(BattleMediator::hasStashedData());
    start();
    ASSERT_EQ(server.last().path, "quest/solo/crack");
    server.last().fail(-1);
    const std::string token = server.last().getToken();
    const FullDevice full;
    start();
    EXPECT_EQ(server.count(), 3u);
    EXPECT_EQ(server.last().getToken(), token);
    server.last().answer(R"({"value": {}})");
    EXPECT_EQ(told(), "-1 approved ");
}

TEST_F(TeamPickerKeeperTest, AKeyQuestTellsWhatIsLeft) {
    SentRequests server;
    My::player()->setPolygonHandout(100);
    ItemModel* potion = ItemModel::createFromCode("stamina_potion", false);
    My::items().pushBack(potion);
    const auto start = [&](const char* answer) {
        keeper->init();
        keeper->requestSoloStart();
        app->step(3);
        if (server.last().path == "quest/solo/scan")
            server.last().answer(R"({"value": {"stamina_cost": 3}})");
        app->step(3);
        server.last().answer(answer);
    };
    start(R"({"value": {"lock": {"free_unlock_capacity": 2, "polygons": {"polygon_handout": 70},
                                 "items": {"garden_key": 4, "unknown": 1}}}})");
    EXPECT_EQ(My::player()->getCountOfFreeUnlockable(), 2);
    EXPECT_EQ(My::player()->getPolygon(), 70);
    ASSERT_EQ(My::items().size(), 1u);
    EXPECT_EQ(My::itemOf("garden_key")->getCount(), 4);
    start(R"({"value": {"lock": {"items": []}}})");
    EXPECT_TRUE(My::items().empty());
}

TEST_F(TeamPickerKeeperTest, ARaidsBossComesAsItWasFound) {
    SentRequests server;
    information->getArea()->setType(QuestType::Raid);
    RaidStageModel* stage = RaidStageModel::create();
    stage->setType(StageType::Raid);
    stage->setRaidModel(RaidModel::create());
    stage->getRaidModel()->setRaidDiscoveryId(77);
    stage->getRaidModel()->setLevel(2);
    information->setStage(stage);
    keeper->init();
    keeper->requestSoloStart();
    app->step(3);
    EXPECT_EQ(server.last().parameters["raid_discovery_id"].asInt(), 77);
    server.last().answer(R"({"value": {"raid_data": {}, "enemies": {"1": [
        {"states": [{"character_id": 101, "level": 1}]}, {"states": [{"character_id": 101, "level": 2}]}]}}})");
    ASSERT_EQ(information->floorEnemies.size(), 1u);
    ASSERT_EQ(information->floorEnemies[0].size(), 1u);
    EXPECT_EQ(information->floorEnemies[0][0]->getSoulList().front()->getLevel(), 2);
    app->step(3);
    stage->setCost(5);
    server.last().answer(R"({"value": {"raid_data": {"hp": 5000000000, "raid_host_id": 1,
        "raid_discovery": {"open_until": "2024-03-06 00:00:00"}, "raid_status": {"tickets": 2}}}})");
    EXPECT_EQ(stage->getRaidModel()->getCurrentHp(), 5000000000);
    EXPECT_EQ(My::player()->getRaidQuestTickets(), 2);
    EXPECT_EQ(My::player()->getEnergy(), 20) << "the finder pays";
}

TEST_F(TeamPickerKeeperTest, ATraversalHasItsOwnRequestsAndCostsNothing) {
    SentRequests server;
    TraversalAreaModel* area = TraversalAreaModel::create();
    area->setType(QuestType::Traversal);
    area->setAreaId(1);
    area->setScheduleId(6);
    information->setArea(area);
    keeper->init();
    keeper->requestSoloStart();
    app->step(3);
    EXPECT_EQ(server.last().path, "traversal/scan");
    EXPECT_EQ(server.last().parameters["traversal_schedule_id"].asInt(), 6);
    EXPECT_EQ(server.last().parameters.count("current_stamina"), 0u);
    server.last().answer(R"({"value": {}})");
    app->step(3);
    EXPECT_EQ(server.last().path, "traversal/crack");
    const engine::ValueMap member = server.last().parameters["party"].asVector()[0].asMap();
    EXPECT_EQ(server.last().parameters["deck"].asVector()[0].asInt(), teamAt(0)[0]);
    EXPECT_EQ(member.at("index").asInt(), 1);
    EXPECT_EQ(member.count("folder_unit_no") + member.count("potential_bug"), 0u);
    server.last().answer(R"({"value": {}})");
    EXPECT_EQ(told(), "prepared approved ");
    EXPECT_EQ(My::player()->getEnergy(), 20);
}

TEST_F(TeamPickerKeeperTest, WhoIsLeftOfTheLastTeamClosesUp) {
    struct {
        const char* record;
        std::vector<int> team;  // empty: as before
        int helper;
    } cases[] = {
        {R"({"1-1": {"third": 2}})", {2, 0, 0}, 0},
        {R"({"1-1": {"leader": 99, "second": 3, "third": 1, "helper": 2}})", {3, 1, 0}, 2},
        {R"({"1-1": {"leader": 1, "helper": 99}})", {1, 0, 0}, 0},
        {R"({"1-1": {"leader": 98, "second": 99}})", {}, 0},
        {R"({"1-1": 5, "1-2": {"leader": 1}})", {}, 0},
        {R"({"1-2": {"leader": 1}})", {}, 0},
    };
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.record);
        remember(expected.record);
        keeper->init();
        keeper->setHelper(nullptr);
        const std::vector<int> before = teamAt(0);
        keeper->loadLastSelectedMembers(0);
        EXPECT_EQ(told(), expected.team.empty() ? "9999 " : "loaded ");
        EXPECT_EQ(teamAt(0), expected.team.empty() ? before : expected.team);
        ASSERT_EQ(keeper->getHelper() != nullptr, expected.helper != 0);
        if (expected.helper != 0) {
            EXPECT_EQ(keeper->getHelper()->getHelper()->getSeq(), expected.helper);
        }
    }
    remember(R"({"1-1": {"leader": 1, "helper": 2}})");
    information->getArea()->setThreeMembers(true);
    keeper->loadLastSelectedMembers(0);
    EXPECT_FALSE(keeper->getHelper()) << "where three fight, nobody helps";
}

TEST_F(TeamPickerKeeperTest, ACopiedPartyTakesTheBestOfEachUnit) {
    const engine::Vector<UnitModel*> folder = My::folder();
    My::folder().clear();
    const auto own = [](int seq, int id, int level, int attackPlus = 0) {
        UnitModel* unit = UnitModel::createFromId(id, level);
        unit->setSeq(seq);
        unit->setAttackPlusCount(attackPlus);
        My::folder().pushBack(unit);
    };
    own(11, 1, 1);
    own(12, 1, 2);
    own(13, 1, 2, 9);
    own(14, 1, 2, 9);
    own(15, 2, 1);
    keeper->init();
    struct {
        std::vector<int> ids, team;
        int helper;
    } cases[] = {{{1, 1, 2, 1}, {13, 14, 15}, 12},
                 {{-1, 3, 2, 2}, {15, 0, 0}, 0},
                 {{2, 2, -1, -1}, {15, 0, 0}, 0},
                 {{-1, -1, -1, 1}, {}, 0},
                 {{1, 1, 1}, {}, 0}};
    for (const auto& expected : cases) {
        keeper->setHelper(nullptr);
        keeper->copyClearParty(0, expected.ids);
        EXPECT_EQ(told(), expected.team.empty() ? "9999 " : "copied ");
        if (!expected.team.empty()) {
            EXPECT_EQ(teamAt(0), expected.team);
        }
        EXPECT_EQ(keeper->getHelper() ? keeper->getHelper()->getHelper()->getSeq() : 0, expected.helper);
    }
    My::folder() = folder;
}

TEST_F(TeamPickerKeeperTest, TheOwnHelperIsSomebodyElse) {
    keeper->init();
    FriendModel* own = helperOf(My::player()->getId(), UnitModel::createFromSeq(teamAt(0)[0]));
    keeper->setHelper(own);
    EXPECT_TRUE(keeper->isHelperInTeam());
    keeper->requestSoloStart();
    EXPECT_EQ(told(), "2004 ");
    keeper->setHelper(helperOf(My::player()->getId(), nullptr));
    EXPECT_FALSE(keeper->getHelper()) << "nobody is lent";
    EXPECT_FALSE(keeper->isHelperInTeam());
    for (const char* password : {"", "123", "12345", "12a4", "１２"})
        EXPECT_FALSE(keeper->isPasswordValid(password));
    EXPECT_TRUE(keeper->isPasswordValid("0420"));
}

TEST_F(TeamPickerKeeperTest, ADirectBattleBringsItsParty) {
    SentRequests server;
    keeper->init();
    AreaModel* area = information->getArea();
    StageModel* stage = information->getStage();
    keeper->goBattleDirect(2, 1, 1, 1);
    EXPECT_EQ(information->getArea()->getAreaId(), 2);
    server.last().answer(R"({"code": 2914, "value": {}})");
    EXPECT_EQ(told(), "2914 ");
    EXPECT_EQ(information->getArea(), area);
    EXPECT_EQ(information->getStage(), stage) << "a retry is the old battle's";

    const std::string me = std::to_string(My::player()->getId());
    const auto unit = [&](int seq, const std::string& owner) {
        return R"({"character_id": 1, "level": 1, "limit_plus": 10, "folder_unit_no": )" +
               std::to_string(seq) + R"(, "owner": )" + owner + "}";
    };
    struct {
        std::string party;
        int members, helper;
        bool isOwn;
    } cases[] = {
        {unit(1, me) + "," + unit(2, me) + "," + unit(3, me) + "," + unit(4, me), 3, 4, true},
        {unit(1, me) + "," + unit(2, me) + "," + unit(9, "1"), 2, -1, false},
    };
    for (const auto& expected : cases) {
        keeper->goBattleDirect(1, 2, 1, 1);
        server.last().answer(R"({"value": {"stamina_cost": 1, "party": [)" + expected.party + "]}}");
        EXPECT_EQ(told(), "direct ");
        int members = 0;
        for (int place = 0; place < 3; ++place) members += information->getTeam()->getUnit(place) ? 1 : 0;
        EXPECT_EQ(members, expected.members);
        ASSERT_TRUE(information->getHelper());
        EXPECT_EQ(information->getHelper()->getHelper()->getSeq(), expected.helper);
        EXPECT_EQ(information->getHelper()->getHelper()->getPlusLimit(), 109);
        const std::string record =
            TemporaryStoreModel::getStringForKey("LAST_SELECTED_MEMBERS_AT_EACH_QUEST", "");
        EXPECT_EQ(record.find("helper") != std::string::npos, expected.isOwn) << record;
    }
}
