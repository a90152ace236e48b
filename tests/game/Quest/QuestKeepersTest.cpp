// What the quest screens ask of their controllers: which quests there are, who may enter, who may help.
#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/Keeper/Quest/HelperListKeeper.h"
#include "Classes/Keeper/Quest/QuestKeeper.h"
#include "Classes/Keeper/Quest/StageListKeeper.h"
#include "Classes/models/Enemy/EnemyModel.h"
#include "Classes/models/Profile/CustomTitleModel.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Quest/Area/RaidAreaModel.h"
#include "Classes/models/Quest/Stage/RaidStageModel.h"
#include "Classes/models/Raid/RaidModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "tests/game/Quest/QuestRows.h"
#include "tests/support/SentRequests.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// The fixture is the delegate of the keepers under test. What they report goes into one log,
// success as a word and failure as its code, each with a space behind it. Tests compare the whole
// text, so an extra or a missing report fails as well as a wrong one.
class QuestKeepersTest : public QuestRows,
                         public QuestKeeper::Delegate,
                         public AreaListKeeper::Delegate,
                         public StageListKeeper::Delegate,
                         public HelperListKeeper::Delegate {
protected:
    // The base class goes first, because it puts the sample masters in place whose tutorial rows
    // are changed here. The quest list is reached through a static accessor and may still be
    // filled by an earlier test.
    void SetUp() override {
        QuestRows::SetUp();
        log.clear();
        My::quests().clear();
        tutorialVersion(5);
    }
    void TearDown() override {
        My::quests().clear();
        My::helpers().clear();
        AreaModel::clearCache();
        QuestRows::TearDown();
    }
    // Changes the options of the tutorial quests in the masters, from which the checks for
    // entering a stage take their version. The cache of areas has to be emptied afterwards, or
    // areas made before would keep the former options.
    static void tutorialVersion(int version) {
        run("UPDATE mst.quests SET options = 'tutorial_ver" + std::to_string(version) +
            "' WHERE quest_type = 'tutorial'");
        AreaModel::clearCache();
    }

    void questListUpdated() override { log += "updated "; }
    void failRetrieveQuestList(int code) override { log += std::to_string(code) + " "; }
    void showOnInit() override {}
    void successSelect() override { log += "chosen "; }
    void failSelect(int code) override { log += std::to_string(code) + " "; }
    void helperCandidatesUpdated() override { log += "helpers "; }
    void failRetrieveHelperCandidates(int code) override { log += std::to_string(code) + " "; }
    // Hands the log over and leaves it empty, so a check sees just what came since the last one.
    // The waits for a log that isn't empty depend on this too: a report left unread would end them
    // at once.
    std::string told() { return std::exchange(log, ""); }

    std::string log;
};

// A keeper of the quest list whose answers are read.
struct QuestList {
    QuestList(QuestKeeper::Delegate* screen) {
        keeper->setDelegate(screen);
        keeper->init();
    }
    // Takes the fixture off the keeper, so an answer that comes in late doesn't reach a test that
    // has ended.
    ~QuestList() { keeper->setDelegate(nullptr); }
    RefPtr<QuestKeeper> keeper = RefPtr<QuestKeeper>::adopt(new QuestKeeper);
};

// A server's answer with one stage, 1001-1, in the given state, and with the reward address that
// getRewardUrl() is asked for later.
std::string progress(const std::string& completed) {
    return R"({"value": {"quests": [{"quest_id": 1001, "stage_id": 1, "completed": ")" + completed +
           R"("}], "quest_rewards": {"1001": "https://rewards"}, "ranking_data": {"is_fixed": 1}}})";
}

}  // namespace

TEST_F(QuestKeepersTest, TheListIsFreshForHalfAnHourOfTheSameHour) {
    SentRequests server;
    quest(1001, "normal");
    schedule(1001, "2020-01-01 00:00:00", "2020-12-31 00:00:00");
    stage(1001, 1);
    QuestList list(this);
    // The limit is exact to the second: 10:20:00 to 10:50:00 is 1800 seconds and still fresh, one
    // second more is not. From 10:59 to 11:00 only a minute passes, but the hour is another one.
    // An event that has ended makes a list of one minute old, while a raid that has ended does
    // not.
    struct {
        const char *stored, *now;
        bool isAsked;
        QuestType ended = QuestType::Normal;  // of an event that is over for a minute
    } cases[] = {
        {"2020-06-03 10:20:00", "2020-06-03 10:50:00", false},
        {"2020-06-03 10:20:00", "2020-06-03 10:50:01", true},
        {"2020-06-03 10:59:00", "2020-06-03 11:00:00", true},
        {"2020-06-03 10:20:00", "2020-06-03 10:21:00", true, QuestType::Event},
        {"2020-06-03 10:20:00", "2020-06-03 10:21:00", false, QuestType::Raid},
    };
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.now);
        now(expected.stored);
        // Makes the first request of the case go to the server, whatever the case before has left.
        // The time has been set by then, so the answer counts from `stored`.
        QuestKeeper::clearCache();
        list.keeper->requestQuestList();
        server.last().answer(progress("new"));
        ASSERT_TRUE(app->waitUntil([this] { return !log.empty(); }));
        EXPECT_EQ(told(), "updated ");
        now(expected.now);
        // `Normal`, the default, stands for a case without an ended event. The event is put in
        // after the first answer, so that it is in the list which the second request judges.
        if (expected.ended != QuestType::Normal) {
            EventAreaModel* event = EventAreaModel::create();
            event->setType(expected.ended);
            event->setEnd(date("2020-06-03 10:20:00"));
            My::quests().pushBack(event);
        }
        // Just the requests sent from here on matter. The screen hears "updated" in both cases,
        // with a new answer or with the list that is still fresh, so it needn't know which it was.
        const std::size_t before = server.count();
        list.keeper->requestQuestList();
        EXPECT_EQ(server.count() > before, expected.isAsked);
        if (expected.isAsked) server.last().answer(progress("new"));
        ASSERT_TRUE(app->waitUntil([this] { return !log.empty(); }));
        EXPECT_EQ(told(), "updated ");
    }
    EXPECT_EQ(QuestKeeper::getRewardUrl(1001), "https://rewards");
    EXPECT_EQ(QuestKeeper::getRewardUrl(1), "");

    // An answer counts also when the screen has gone; a refused one changes nothing.
    list.keeper->setDelegate(nullptr);
    // Nobody is told this time, so the test can't wait for the log and looks at the stored
    // progress instead.
    QuestKeeper::clearCache();
    list.keeper->requestQuestList();
    server.last().answer(progress("clear"));
    EXPECT_TRUE(app->waitUntil(
        [] { return StageModel::create(1001, 1, nullptr)->getStatus() == QuestStatus::Clear; }));
    // The stage may be clear already while the list still counts as due. Waiting for both keeps
    // the end of this update from falling behind the clearCache() below, where it could make the
    // list fresh again.
    ASSERT_TRUE(app->waitUntil([] { return !QuestKeeper::shouldUpdate(); }));
    list.keeper->setDelegate(this);
    QuestKeeper::clearCache();
    list.keeper->requestQuestList();
    server.last().fail(-1);
    EXPECT_EQ(told(), "-1 ");
    // The list stays due after a refusal, so the next request asks the server once more, and until
    // then the old quests remain for the screens.
    EXPECT_TRUE(QuestKeeper::shouldUpdate());
    EXPECT_FALSE(My::quests().empty());
}

// The new progress is written on another thread, while screens read.
TEST_F(QuestKeepersTest, NoStageLooksLockedMeanwhile) {
    SentRequests server;
    std::string quests;
    quest(1001, "normal");
    // The database starts with stages 1 to 3 as clear and the server reports all 150 as clear.
    // Stage 3 is therefore available before and after an update, and must be so at each moment
    // between.
    for (int number = 1; number <= 150; ++number) {
        if (number < 4) stage(1001, number, "clear");
        quests += (number > 1 ? "," : "") +
                  std::string(R"({"quest_id": 1001, "completed": "clear", "stage_id": )") +
                  std::to_string(number) + "}";
    }
    QuestList list(this);
    for (int i = 0; i < 10; ++i) {
        QuestKeeper::clearCache();
        list.keeper->requestQuestList();
        server.last().answer(R"({"value": {"quests": [)" + quests + "]}}");
        // The check stands inside the condition so that it runs at each turn of the wait, while
        // the other thread may be writing. An update that deleted the old progress first and wrote
        // the new one later could be caught in the gap.
        ASSERT_TRUE(app->waitUntil([&] {
            EXPECT_TRUE(StageModel::create(1001, 3, nullptr)->isAvailable());
            return !log.empty();
        }));
        told();
    }
    QuestKeeper::clearCache();
    list.keeper->requestQuestList();
    // This answer names stage 1 alone. Stage 3 has to lose its progress although nothing is said
    // of it, because an answer replaces the stored progress and isn't added to it.
    server.last().answer(progress("new"));
    ASSERT_TRUE(app->waitUntil([this] { return !log.empty(); }));
    EXPECT_FALSE(StageModel::create(1001, 3, nullptr)->isAvailable())
        << "the server doesn't know it any more";
}

TEST_F(QuestKeepersTest, EachQuestIsInOneList) {
    using List = AreaListKeeper::AreaListType;
    using Tile = QuestTileType;
    // Kind and tile settle the list together. A normal quest is in `Normal`, `Story` or `Event`
    // depending on its tile, and the special tile keeps normal and event quests out of the lists
    // but leaves a guerilla in `Event`.
    struct {
        QuestType kind;
        Tile tile;
        bool isEvent;
        List list;  // `Ranking`: none
    } cases[] = {
        {QuestType::Normal, Tile::Normal, false, List::Normal},
        {QuestType::Normal, Tile::Daily, false, List::Normal},
        {QuestType::Normal, Tile::Story, false, List::Story},
        {QuestType::Normal, Tile::Event, true, List::Event},
        {QuestType::Normal, Tile::Special, true, List::Ranking},
        {QuestType::Event, Tile::Event, true, List::Event},
        {QuestType::Event, Tile::Daily, true, List::Daily},
        {QuestType::Event, Tile::Reinforced, true, List::Enhance},
        {QuestType::Event, Tile::Special, true, List::Ranking},
        {QuestType::Guerilla, Tile::Special, true, List::Event},
        {QuestType::Lock, Tile::Lock, false, List::Lock},
        {QuestType::Loop, Tile::Tower, true, List::Tower},
        {QuestType::WeeklyAccessor, Tile::Accessor, false, List::Weapon},
        {QuestType::Raid, Tile::Event, true, List::Ranking},
    };
    // Open to everybody.
    struct Plain : AreaModel {
        bool isAvailable() override { return true; }
        bool isVisible() override { return true; }
    };
    // The same two answers for an event area. They are written out again because the classes have
    // different bases.
    struct Event : EventAreaModel {
        bool isAvailable() override { return true; }
        bool isVisible() override { return true; }
    };
    // Numbers are given in the order of the table, the first row getting 2001. The loop that
    // checks counts again from 2000, so the order of the rows is what ties a result to its case.
    int id = 2000;
    for (const auto& expected : cases) {
        RefPtr<AreaModel> area =
            expected.isEvent ? RefPtr<AreaModel>::adopt(new Event) : RefPtr<AreaModel>::adopt(new Plain);
        area->setAreaId(++id);
        area->setType(expected.kind);
        area->setTileType(expected.tile);
        // Each area goes in twice, so a list that doesn't drop duplicates has its number two times
        // and fails the check for exactly one entry.
        My::quests().pushBack(area);
        My::quests().pushBack(area);
    }
    AreaListKeeper* keeper = AreaListKeeper::create(BattleInformationModel::create());
    std::map<int, std::vector<List>> found;
    // One keeper goes through the types by number, from 0 to `TotalWar`, and init() has to fill
    // `areas` anew for the type just set. An area that two types took would get two entries in
    // `found`.
    for (int type = 0; type <= static_cast<int>(List::TotalWar); ++type) {
        keeper->setAreaListType(static_cast<List>(type));
        keeper->init();
        for (AreaModel* area : keeper->areas) found[area->getAreaId()].push_back(keeper->getAreaListType());
    }
    id = 2000;
    for (const auto& expected : cases) {
        ++id;
        // An area that was in no list has no entry yet, and found[id] then makes an empty one, so
        // the check works for it too.
        if (expected.list == List::Ranking)
            EXPECT_TRUE(found[id].empty()) << id;
        else
            EXPECT_THAT(found[id], ElementsAre(expected.list)) << id;
    }
}

TEST_F(QuestKeepersTest, WhoMayEnterAStage) {
    PlayerModel* player = My::player();
    quest(1001, "normal");
    stage(1001, 1, "new");
    // Rank 29 misses the needed 30 by one. Cost 60 passes with energy 70, even above the maximum
    // of 50, but with 40 it is 2001, as a maximum of 50 can't hold 60. Cost 20 with energy 10 is
    // 2000, since the maximum would hold it. A stage both closed and used up reports the closing,
    // 2971, not 2925. In version 4 neither of these two stops the player.
    struct {
        int rank, cost, energy, energyMax;
        bool isClosed, isUsedUp;
        int code, codeInFormerVersions;
    } cases[] = {
        {29, 0, 9, 9, false, false, 2908, 2908},    {30, 0, 9, 9, false, false, 0, 0},
        {30, 60, 70, 50, false, false, 0, 0},       {30, 60, 40, 50, false, false, 2001, 2001},
        {30, 20, 10, 50, false, false, 2000, 2000}, {30, 0, 9, 9, true, true, 2971, 0},
        {30, 0, 9, 9, false, true, 2925, 0},
    };
    run("DELETE FROM mst.stage_schedules WHERE quest_id = 1001");
    for (const auto& expected : cases) {
        player->setRank(expected.rank);
        player->setEnergyMax(expected.energyMax);
        player->setEnergy(expected.energy);
        // The closed month contains the fixture's 2020-06-03 12:30. The other cases delete the
        // row, which would otherwise remain from the case before.
        if (expected.isClosed)
            insert("mst.stage_schedules (quest_id, stage_id, view_type, close_start_date, close_end_date)",
                   "1001, 1, 1, '2020-06-01 00:00:00', '2020-06-30 00:00:00'");
        else
            run("DELETE FROM mst.stage_schedules WHERE quest_id = 1001");
        BattleInformationModel* battle = BattleInformationModel::create();
        battle->setArea(AreaModel::create(1001));
        battle->setHelper(FriendModel::create());
        StageListKeeper* keeper = StageListKeeper::create(battle);
        keeper->setDelegate(this);
        keeper->init();
        StageModel* stage = keeper->getStages().front();
        // These numbers are set on the model after init() has built the list, so the case holds
        // whatever the master row says.
        stage->setNeedRank(30);
        stage->setCost(expected.cost);
        stage->setLimitCount(3);
        stage->setIsReachLimit(expected.isUsedUp);
        keeper->select(stage);
        EXPECT_EQ(told(), expected.code == 0 ? "chosen " : std::to_string(expected.code) + " ");
        // This holds for the refused cases as well, so select() drops the helper no matter how its
        // checks end.
        EXPECT_FALSE(battle->getHelper()) << "that of an earlier choice";
        // canSelect() returns the verdict as a code, with 0 for yes. It mustn't report to the
        // delegate, or its word would turn up in the log of the next case. Version 5 is put back
        // for the select() that follows.
        tutorialVersion(4);
        EXPECT_EQ(keeper->canSelect(stage), expected.codeInFormerVersions);
        tutorialVersion(5);
    }
}

TEST_F(QuestKeepersTest, ARaidsBossIsLookedForFirst) {
    SentRequests server;
    My::player()->setRank(1);
    My::player()->setEnergyMax(50);
    My::player()->setEnergy(10);
    BattleInformationModel* battle = BattleInformationModel::create();
    RaidAreaModel* area = RaidAreaModel::create();
    area->setType(QuestType::Raid);
    battle->setArea(area);
    StageListKeeper* keeper = StageListKeeper::create(battle);
    keeper->setDelegate(this);
    RaidStageModel* stage = RaidStageModel::create();
    stage->setArea(area);
    // Rank 1 is below 9 and the maximum of 50 is below the cost of 51. A raid refuses this with
    // 2002, not with the 2908 or 2001 of ordinary stages, and before the server has answered
    // anything.
    stage->setNeedRank(9);
    stage->setCost(51);
    keeper->select(stage);
    EXPECT_EQ(told(), "2002 ");
    stage->setNeedRank(0);
    // Energy 10 is still less than the cost of 20, which is a refusal with 2000 for an ordinary
    // stage, but the raid can be chosen. The choice is reported once the server has answered, and
    // "no raid" is an answer too: it leaves the stage without a raid model.
    stage->setCost(20);
    keeper->select(stage);
    server.last().answer(R"({"value": {"raid_data": null}})");
    EXPECT_EQ(told(), "chosen ");
    EXPECT_FALSE(stage->getRaidModel());
    keeper->select(stage);
    // The hit points don't fit into 32 bits. The raid belongs to player 10, the fixture's own, and
    // therefore counts as joined although there were no attacks. Without a defeated date it comes
    // out as escaped.
    server.last().answer(R"({"value": {"raid_data": {"color": "blue", "hp": 7000000000, "player_id": 10,
        "reward_collectable": true, "defeated_date": "", "participation": {"attacks": 0}}}})");
    EXPECT_EQ(told(), "chosen ");
    RaidModel* raid = stage->getRaidModel();
    ASSERT_TRUE(raid);
    EXPECT_EQ(raid->getColor(), UnitColor::Blue);
    EXPECT_EQ(raid->getCurrentHp(), 7000000000);
    EXPECT_EQ(raid->getState(), RaidModel::State::Escaped);
    EXPECT_TRUE(raid->isJoin()) << "the player's own";
    keeper->select(stage);
    // A code inside a well-formed answer is passed on as a failure, and the stage isn't chosen.
    server.last().answer(R"({"code": 2930, "value": {}})");
    EXPECT_EQ(told(), "2930 ");
}

TEST_F(QuestKeepersTest, HelpersComeInTheirOrder) {
    SentRequests server;
    BattleInformationModel* battle = BattleInformationModel::create();
    battle->setArea(AreaModel::create());
    battle->setStage(StageModel::create());
    auto keeper = RefPtr<HelperListKeeper>::adopt(new HelperListKeeper(battle));
    keeper->setDelegate(this);
    // Some entries here are of no use and must not spoil the rest: rental 7 with character 99999
    // makes no helper, a null stands among the accessors, and the red unit has character 0. The
    // titles come once as a word and once as a list.
    const char* answer = R"({"value": {
        "rentals": [{"unit_rental_id": 7, "character_id": 99999, "level": 1},
                    {"unit_rental_id": 8, "character_id": 1, "level": 1, "daily_count": 1, "daily_rentable_count": 3}],
        "helpmates": [{"player_id": 20, "titles": "none", "helper_units": {"free": {"character_id": 1,
            "character_level": 1, "limit_plus": 3, "accessors": [null, {"accessor_id": 1, "slot": 3}]},
            "red": {"character_id": 0}}}],
        "friends": [{"player_id": 30, "titles": [1, 2, 3]}]}})";
    // -100 is the player number of a rental, 10 the player's own. The order is the player, then
    // rentals, helpmates and friends, whatever order the answer has.
    struct {
        AreaModel::HelperType who;
        std::vector<int> players;
    } cases[] = {{AreaModel::HelperType::Candidates, {-100, 20, 30}},
                 {AreaModel::HelperType::Own, {10}},
                 {AreaModel::HelperType::OwnAndCandidates, {10, -100, 20, 30}}};
    // The same keeper is asked three times, so its list has to be made anew for an answer and
    // mustn't grow.
    for (const auto& expected : cases) {
        battle->getArea()->setHelperType(expected.who);
        keeper->requestHelperCandidates();
        server.last().answer(answer);
        EXPECT_EQ(told(), "helpers ");
        std::vector<int> players;
        for (FriendModel* helper : keeper->helperCandidates) players.push_back(helper->getPlayer()->getId());
        EXPECT_EQ(players, expected.players);
    }
    // The list is that of the last case: the player at 0, rental 8 at 1, helpmate 20 at 2, friend
    // 30 at 3.
    FriendModel* rental = keeper->helperCandidates[1];
    EXPECT_EQ(rental->getRentalId(), 8);
    EXPECT_TRUE(rental->getHelper(UnitColor::Yellow));
    FriendModel* helpmate = keeper->helperCandidates[2];
    EXPECT_FALSE(helpmate->getHelper(UnitColor::Red));
    // A limit_plus of 3 gives 102, so it is added to 99.
    EXPECT_EQ(helpmate->getHelper()->getPlusLimit(), 102);
    // The accessor names slot 3 and comes second, after the null, but is found in the first weapon
    // slot.
    EXPECT_TRUE(helpmate->getHelper()->getWeaponSlots()[0]->getWeapon());
    EXPECT_TRUE(My::player()->getHelperUnitSeqs().empty()) << "looking changes nothing";

    keeper->requestHelperCandidates();
    server.last().fail(-1);
    EXPECT_EQ(told(), "-1 ");
    // The four of the last good answer stay when a request fails.
    EXPECT_EQ(keeper->helperCandidates.size(), 4u);
}
