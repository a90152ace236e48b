/*
 * Follows a battle's result from the request that reports it to the state it leaves behind. The
 * fixture acts as the keeper's delegate: a test prepares the battle, ends it, answers the recorded
 * request with JSON and then compares the keeper, the battle, My and the stored units. Later parts
 * cover totals over a loop of battles, events, raids and friend requests. My, the user tables and
 * the hooks outlive a single test, so they are reset or put back around the tests.
 */
#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Battle/BattleResult.h"
#include "Classes/models/Coop/BattleGifts.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Coop/CoopUnitModel.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Guide/UnlockContentsModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Ranking/RankingModel.h"
#include "Classes/models/Storage/Tables.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/Quorvane/Network/CCJSONConverter.h"
#include "libs/Quorvane/Text/Number.h"
#include "tests/support/Database.h"
#include "tests/support/SentRequests.h"

#include <gmock/gmock.h>

using engine::Value;
using testing::ElementsAre;
using PlayMode = BattleInformationModel::PlayMode;

namespace {

// Player 5 has fought on 1-2.
class BattleResultKeeperTest : public Database, public BattleResultKeeper::SendResultDelegate {
protected:
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        ASSERT_TRUE(Tables::createUserTables() && Tables::createCacheTables());
        useSampleMasters();
        // The hook supplies the player id, and tests expect it as 5 in the requests. It is read at
        // each call, so the id set in SetUp is the one that counts.
        Quorvane::GameHooks::shared().playerId = [] { return My::player()->getId(); };
    }
    static void TearDownTestSuite() {
        // A newly made GameHooks carries the default, which replaces the suite's function for
        // whatever runs afterwards.
        Quorvane::GameHooks::shared().playerId = Quorvane::GameHooks().playerId;
        My::player()->init();
        Database::TearDownTestSuite();
    }
    void SetUp() override {
        My::player()->init();
        My::player()->setId(5);
        My::player()->setTutorialProgress(0);
        // These lists and the tables below are shared by the tests. A unit left over would appear
        // in a later folder or count as already known, and material counts would add up.
        for (auto* list : {&My::folder(), &My::materialFolder(), &My::latestCaptures()}) list->clear();
        UnitModel::deleteAllInFolder();
        UnitModel::deleteAllInDictionary();
        db()->exec("DELETE FROM usr.material_counter");
        battle = BattleInformationModel::create();
        go(1, 2);
        keeper = BattleResultKeeper::create();
        keeper->setSendResultDelegate(this);
    }
    // An open request can keep a keeper alive beyond the fixture's pointer, so the fixture
    // withdraws as delegate before it is destroyed. The keeper must not be null at this point.
    void TearDown() override { keeper->setSendResultDelegate(nullptr); }

    // Outcomes are appended, so a delegate told twice or told both success and failure would show
    // in the text.
    void successSendResult() override { told += "ok "; }
    void failSendResult(int code) override { told += std::to_string(code) + " "; }

    void go(int quest, int stage) {
        battle->setArea(AreaModel::create(quest));
        battle->setStage(StageModel::create(quest, stage, nullptr));
    }
    // The index is the seat in the room. The player with index 0 is the one a guest's request
    // names as host.
    void meet(int playerId, int index) {
        CoopPlayerModel* player = CoopPlayerModel::create();
        player->setPlayerId(playerId);
        player->setPlayerIndex(index);
        battle->coopPlayers.pushBack(player);
    }
    // Reports the battle with the given result and returns the request still unanswered, so the
    // caller can look at its parameters first and then answer it or let it fail.
    SentRequests::Request& end(int result) {
        battle->setResult(result);
        keeper->sendResult(battle);
        return requests.last();
    }
    // Takes only the content of "value" and wraps it. A test that needs an error code has to
    // answer through end itself.
    void clear(const std::string& answer) { end(Battle::Cleared).answer(R"({"value": )" + answer + "}"); }
    static std::vector<int> ids(const engine::Vector<UnitModel*>& units) {
        std::vector<int> ids;
        for (UnitModel* unit : units) ids.push_back(unit->getId());
        return ids;
    }

    SentRequests requests;
    RefPtr<BattleInformationModel> battle;
    RefPtr<BattleResultKeeper> keeper;
    std::string told;
};

}  // namespace

TEST_F(BattleResultKeeperTest, ADefeatNamesTheBattleAndNothingElse) {
    battle->setFloor(1);
    battle->statistics = {{"turns", 3}};
    SentRequests::Request& sent = end(Battle::GameOver);
    EXPECT_EQ(sent.path, "quest/solo/failure");
    // Comparing the whole text means that a key added to the report of a defeat is noticed, such
    // as host_id or helpers, which a lost solo battle doesn't send.
    EXPECT_EQ(CCJSONConverter::strUnformattedFrom(sent.parameters),
              R"({"battle_count":1,"field_score":0,"player_id":5,"quest_id":1,"scores":[],"stage_id":2,)"
              R"("statistics":{"turns":3},"total_score":0})");
    EXPECT_EQ(keeper->getStatus(), Quorvane::KeeperState::Requesting);

    // This answer has no total of links, so the increment is added to the player's own: 0 + 4 = 4.
    sent.answer(R"({"value": {"links_increment": 4, "stamina": {"stamina": 9, "recovery_speed_sec": 180}}})");
    EXPECT_EQ(told, "ok ");
    EXPECT_EQ(keeper->getStatus(), Quorvane::KeeperState::Idle);
    EXPECT_EQ(My::player()->getLink(), 4);
    EXPECT_EQ(My::player()->getEnergy(), 9);
    EXPECT_EQ(requests.count(), 1u) << "no log was asked for";
}

TEST_F(BattleResultKeeperTest, EachEndHasItsAddress) {
    // The result picks the last part of the path: cleared is complete, game over is failure, and
    // the others end in abort. Solo or not decides the middle part, and host is the id expected in
    // the request.
    const struct {
        int result;
        PlayMode mode;
        const char* path;
        int host;
    } cases[] = {
        {Battle::Cleared, PlayMode::Solo, "quest/solo/complete", 0},
        {Battle::Cleared, PlayMode::Host, "quest/multi/complete", 5},
        {Battle::Cleared, PlayMode::Guest, "quest/multi/complete", 77},
        {Battle::GameOver, PlayMode::Guest, "quest/multi/failure", 77},
        {Battle::GivenUp, PlayMode::Solo, "quest/solo/abort", 0},
        {Battle::RoomClosed, PlayMode::Guest, "quest/multi/abort", 77},
        {Battle::EnemiesEscaped, PlayMode::Solo, "quest/solo/abort", 0},
        {Battle::StillRunning, PlayMode::Solo, "quest/solo/abort", 0},
    };
    // Player 77 has the seat of the host. In the row played as Host the expected id is still 5, so
    // a host names himself whatever the seats say.
    meet(77, 0);
    meet(5, 1);
    for (const auto& row : cases) {
        SCOPED_TRACE(std::string(row.path) + " " + std::to_string(row.result));
        battle->setPlayMode(row.mode);
        // The parameters are copied because looking up a missing key with [] adds it. A solo
        // request has no host_id, and the empty value then reads as 0.
        engine::ValueMap sent = end(row.result).parameters;
        EXPECT_EQ(requests.last().path, row.path);
        EXPECT_EQ(sent["host_id"].asInt(), row.host);
        if (row.result == Battle::Cleared) {
            // The player's own id 5 is left out of the helpers, though both players are in the
            // room.
            EXPECT_EQ(sent["helpers"], Value(engine::ValueVector{77}));
        }
    }
    battle->coopPlayers.clear();
    battle->setPlayMode(PlayMode::Guest);
    EXPECT_EQ(end(Battle::GivenUp).parameters["host_id"].asInt(), 0) << "the host has gone";

    battle->setPlayMode(PlayMode::Solo);
    My::player()->setTutorialProgress(3);
    // The address for progress 3 depends on the tutorial's version, so the expectation is worked
    // out from it and not fixed.
    EXPECT_EQ(end(Battle::Cleared).path,
              AreaModel::getTutorialVersion(true) > 3 ? "quest/solo/complete" : "quest/tutorial/complete");
}

TEST_F(BattleResultKeeperTest, WhatWasRefusedChangesNothing) {
    My::player()->setBit(700);
    // The answer carries a player beside the error code. A refused result must not be applied, so
    // the bits stay at 700 and not 1.
    end(Battle::Cleared).answer(R"({"code": -9000, "value": {"player": {"after": {"bits": 1}}}})");
    EXPECT_EQ(told, "-9000 ");
    EXPECT_EQ(My::player()->getBit(), 700);
    EXPECT_EQ(keeper->getStatus(), Quorvane::KeeperState::Idle);
    // An accepted answer without a player must leave the bits alone too, and not set them to 0 for
    // want of a value.
    clear("{}");
    EXPECT_EQ(My::player()->getBit(), 700) << "the answer names no player";
}

TEST_F(BattleResultKeeperTest, ExperienceRunsThroughTheRanks) {
    // The way leads over three ranks. Rank 1 lacks 100 - 40 = 60, rank 2 takes its whole 200 and
    // rank 3 holds 30, together 290.
    clear(R"({"player": {"before": {"rank": 1, "exp": 40},
                         "after": {"rank": 3, "exp": 30, "bits": 900, "links": 12, "current_stamina": 17}},
              "links_increment": 5})");
    EXPECT_EQ(keeper->getGainedExp(), 60 + 200 + 30);
    EXPECT_THAT(keeper->getRankExperienceMaxes(), ElementsAre(100, 200, 300));
    EXPECT_EQ(keeper->getStartRankExperience(), 40);
    EXPECT_EQ(keeper->getEndRankExperience(), 30);
    EXPECT_EQ(keeper->getGainedLink(), 5);
    EXPECT_EQ(My::player()->getRank(), 3);
    EXPECT_EQ(My::player()->getRankExperience(), 30);
    EXPECT_EQ(My::player()->getBit(), 900);
    // Here the answer brings both a total and an increment. The total 12 becomes the player's
    // links, while the 5 is only reported as gained and not added again.
    EXPECT_EQ(My::player()->getLink(), 12);
    EXPECT_EQ(My::player()->getEnergy(), 17);

    const int highest = PlayerModel::getRankMax();
    const std::string rank = std::to_string(highest);
    keeper = BattleResultKeeper::create();
    clear(R"({"player": {"before": {"rank": )" + rank + R"(, "exp": 40}, "after": {"rank": )" + rank +
          R"(, "exp": 40}}})");
    // The highest rank has nothing left to fill. Start and maximum are 0 there although the answer
    // speaks of 40.
    EXPECT_EQ(keeper->getStartRankExperience(), 0);
    EXPECT_THAT(keeper->getRankExperienceMaxes(), ElementsAre(0));
}

TEST_F(BattleResultKeeperTest, UnitsAndMaterialsAreOwnedAndShown) {
    // A capture from an earlier battle, which this result has to remove from the latest ones.
    My::latestCaptures().pushBack(UnitModel::createFromId(5));
    // The dropped ids name unit 11 twice and an unknown unit 9999, which must not turn up among
    // the gains.
    battle->droppedUnitIds = {1, 11, 11, 9999};
    clear(
        R"({"units": [{"character_id": 9999, "level": 1}, {"character_id": 1, "level": 2, "folder_unit_no": 7}],
              "auto_stack_units": {"drop_auto_stack_units": [{"character_id": 3, "level": 1}],
                                   "treasure_auto_stack_units": [{"character_id": 4, "bug": 6}]},
              "reinforced_material": {"11": 2},
              "treasure": {"bits": 50, "units": [{"character_id": 2, "level": 1, "folder_unit_no": 8}],
                           "reinforced_material": {"11": 1}}})");
    // The gains hold the folder unit 1, the stacked unit 3 and one entry for each of the two
    // materials 11. Unit 2 came from the treasure and is not listed among them.
    EXPECT_THAT(ids(keeper->getGainedUnits()), ElementsAre(1, 3, 11, 11));
    // The player had no 11 before. The first of the pair therefore counts as new, and the second
    // as one already captured.
    EXPECT_FALSE(keeper->getGainedUnits()[2]->isCaptured()) << "the first of its kind";
    EXPECT_TRUE(keeper->getGainedUnits()[3]->isCaptured());
    EXPECT_TRUE(keeper->getHasTreasure());
    // The pair holds the bug first and the character second.
    EXPECT_THAT(battle->treasureAutoStackUnits, ElementsAre(std::make_pair(6, 4)));
    // Only units with a folder_unit_no take a place in the folder. The stacked unit 3 appears
    // among the latest captures but not here.
    EXPECT_THAT(ids(My::folder()), ElementsAre(1, 2));
    EXPECT_THAT(ids(My::latestCaptures()), ElementsAre(1, 3, 2));
    // Materials from the battle and from the treasure go to the same counter, 2 + 1 = 3.
    EXPECT_EQ(My::materialFolderOf(11)->getCount(), 3);
    EXPECT_TRUE(UnitModel::createFromSeq(7)->isCaptured());
}

// In a common battle the answer tells what everybody has won.
TEST_F(BattleResultKeeperTest, FriendsRewardsStayTheirs) {
    // The player's own unit has the number 7 in his folder, and so has the friend's unit in the
    // answer below. Numbers are unique only within one player's folder, so saving the friend's
    // unit would overwrite this one.
    UnitModel* own = UnitModel::createFromId(1, 3);
    own->setSeq(7);
    own->save();
    My::folder().pushBack(own);
    battle->setPlayMode(PlayMode::Host);
    meet(5, 0);
    meet(77, 1);
    clear(R"({"acquired_bits": 500, "treasure": {"bits": 50},
              "clear_bonus": {"5": [{"type": "bit", "value": 100, "count": 1}, {"type": "unit", "value": 9999}],
                              "77": [{"type": "bit", "value": 30, "count": 1}]},
              "clear_bonus_units": [], "clear_bonus_reinforced_material": {},
              "bug_bonus": {"5": [{"type": "unit", "value": 2, "count": 1}],
                            "77": [{"type": "bit", "value": 900, "count": 1},
                                   {"type": "unit", "value": 3, "count": 1}]},
              "bug_units": [{"player_id": 77, "character_id": 3, "level": 4, "folder_unit_no": 7},
                            {"player_id": 5, "character_id": 2, "level": 1, "folder_unit_no": 9}],
              "bug_reinforced_material": {},
              "no_continue_bonus": "", "no_continue_bonus_units": [], "no_continue_bonus_reinforced_material": {},
              "auto_stack_units": {"bonuses": {"clear_bonus_auto_stack_units": [],
                                               "no_continue_bonus_auto_stack_units": [],
                                               "bug_bonus_auto_stack_units": []}}})");
    // The acquired bits include the treasure and the player's own clear bonus, which are shown
    // apart: 500 - 50 - 100 = 350. The friend's 30 and 900 play no part in it.
    EXPECT_EQ(keeper->getGainedBit(), 350);
    EXPECT_THAT(ids(My::folder()), ElementsAre(1, 2));
    EXPECT_EQ(UnitModel::createFromSeq(7)->getId(), 1);
    EXPECT_TRUE(keeper->getHasClearBonus() && keeper->getHasBugBonus() && keeper->getHasDuoBonus());
    // A bonus that wasn't earned may come as an empty text where a map is otherwise sent, and has
    // to be read as none.
    EXPECT_FALSE(keeper->getHasNoContinueBonus());
    ASSERT_EQ(battle->clearBonuses.size(), 2u);
    EXPECT_EQ(battle->clearBonuses[1]->getType(), GiftType::None) << "an unknown unit keeps its place";
    // The bonus refers to the very object in the folder, so a change to the unit is seen in both
    // places.
    EXPECT_EQ(battle->bugBonuses[5]->getUnit(), My::folder()[1]);
    // The friend's unit takes its level from bug_units, matched by his player id, without being
    // added to the folder.
    EXPECT_EQ(battle->bugBonusUpdates[77]->getUnit()->getLevel(), 4);
}

// It stands with whose fox has earned it. Alone, nobody but the player has a place for it.
TEST_F(BattleResultKeeperTest, WhatAHelpersUnitEarnsIsShownToThePlayer) {
    go(3, 1);
    meet(5, 0);
    meet(77, 1);
    CoopUnitModel* fox = CoopUnitModel::create();
    fox->setPlayerId(77);
    fox->setUnitModel(UnitModel::createFromId(1, 1));
    // Unit 1 in the battle belongs to player 77. This ownership, not the answer, is what names the
    // earner when the battle is played together.
    battle->coopUnits.pushBack(fox);
    for (const auto& [mode, earner] : {std::pair(PlayMode::Solo, 5), std::pair(PlayMode::Host, 77)}) {
        battle->setPlayMode(mode);
        // The bonuses are collected in the battle, which both rounds share. Without clearing, the
        // second round would find two.
        battle->unitFormationBonuses.clear();
        // The answer names player 5 in both rounds. Played solo the bonus stays with him, played
        // as host it is placed with 77, the owner of the fox.
        clear(R"({"unit_formation_bonus": {"5": [{"type": "item", "value": 8, "count": 1}]},
                  "unit_formation_units": [], "unit_formation_reinforced_material": {},
                  "auto_stack_units": {"bonuses": {"unit_formation_bonus_auto_stack_units": []}}})");
        ASSERT_EQ(battle->unitFormationBonuses.size(), 1u);
        EXPECT_EQ(battle->unitFormationBonuses[0]->playerId, earner);
    }
}

TEST_F(BattleResultKeeperTest, AClearLeadsOn) {
    // Entries that can't be used are left out: helper 78 comes without units and is missing from
    // the first meetings as well, and of the two items only item 1 remains.
    clear(R"({"unlock_contents": {"unlocked": [{"unlock_content_id": 1, "release_function": "enhance"}],
                                  "all_unlocked": []},
              "next_quest": [{"quest_id": 1, "stage_id": 3}],
              "helpers": [{"player_id": 77, "player_name": "Mira", "first_meeting": true,
                           "helper_units": {"free": {"character_id": 4, "character_level": 9}}},
                          {"player_id": 78, "first_meeting": true}],
              "drop_items": [{"item_id": 1, "item_count": 3}, {"item_id": 9999, "item_count": 1}]})");
    EXPECT_THAT(keeper->releasedFunctions, ElementsAre("enhance"));
    EXPECT_EQ(keeper->getSuggestionStage()->getStageId(), 3);
    ASSERT_EQ(keeper->getHelpers().size(), 1u);
    // The level comes from character_level in helper_units and not from a level of the player.
    EXPECT_EQ(keeper->getHelpers()[0]->getHelper()->getLevel(), 9);
    EXPECT_THAT(keeper->getFirstMetIds(), ElementsAre(77));
    ASSERT_EQ(keeper->getGainedItems().size(), 1u);
    EXPECT_EQ(keeper->getGainedItems()[0]->getCount(), 3);
}

TEST_F(BattleResultKeeperTest, ALogIsSentSixTimesAtMostAndNobodyIsAsked) {
    int questions = 0;
    // Counts the questions put to the player and declines, so a repeated log can't be owed to an
    // answer given here.
    Quorvane::GameHooks::shared().askAgain = [&](const std::function<void()>&) {
        ++questions;
        return false;
    };
    // The area's option is what makes the keeper send a log. The defeat above has none and stops
    // after one request.
    battle->getArea()->setOptions("log");
    battle->battleLogs = {engine::ValueMap{{"turn", 1}}};
    // The answer to the result brings the transaction id, which is then written into the log
    // entries.
    end(Battle::GivenUp).answer(R"({"value": {"quest_transaction_id": "5-1"}})");
    // The screen lets go of its keeper while the log is still open. From here only the request can
    // keep the keeper alive, and the weak pointer watches for its end.
    keeper->setSendResultDelegate(nullptr);
    engine::WeakPtr<BattleResultKeeper> alive(keeper);
    keeper = nullptr;
    for (int i = 0; i < 6; ++i) {
        EXPECT_EQ(requests.last().path, "quest/log");
        EXPECT_EQ(requests.last().parameters["logs"].asVector()[0].asMap()["quest_transaction_id"],
                  Value("5-1"));
        requests.last().fail(-1);
    }
    // One request for the result and six for the log, the first and five repeats.
    EXPECT_EQ(requests.count(), 7u);
    // The function refers to a local variable, so it must be replaced before the test returns.
    Quorvane::GameHooks::shared().askAgain = Quorvane::GameHooks().askAgain;
    EXPECT_EQ(questions, 0);
    // The keeper is expected to be gone once the app has taken a step after the last failure.
    app->step();
    EXPECT_FALSE(alive);
    // TearDown calls through the keeper and needs one.
    keeper = BattleResultKeeper::create();
}

// A guest who goes on alone pays for it: his answer is asked for again, not the battle.
TEST_F(BattleResultKeeperTest, OnlyAResumedBattleThatCostsEnergyAsksForItsLostAnswer) {
    int questions = 0;
    Quorvane::GameHooks::shared().askAgain = [&](const std::function<void()>&) { return ++questions > 0; };
    // The counter runs on over both rounds. The lost answer of the free battle leaves it at 0, and
    // the one that costs 5 energy brings it to 1.
    for (const int energy : {0, 5}) {
        keeper->confirmResumingBattleIsEnabled(1, 2, 0, energy, {});
        requests.last().fail(-1);
        EXPECT_EQ(questions, energy > 0 ? 1 : 0);
    }
    Quorvane::GameHooks::shared().askAgain = Quorvane::GameHooks().askAgain;
}

// ---- Loops ----

TEST_F(BattleResultKeeperTest, ALoopAddsUpWhatItsBattlesBring) {
    AutoPlayModel::setAutomaticallyLoop(true);
    // The total is kept outside the keeper and could hold battles of an earlier test.
    BattleResultKeeper::deleteAutoPlayTotalResult();
    // The bits of player 6 are there to be ignored. Only the 100 of player 5 belong in the total.
    const std::string bonus =
        R"("clear_bonus": {"5": [{"type": "bit", "value": 100}], "6": [{"type": "bit", "value": 9}]},
        "clear_bonus_units": [], "clear_bonus_reinforced_material": {},
        "auto_stack_units": {"bonuses": {"clear_bonus_auto_stack_units": []}})";
    for (int battleNumber : {1, 2}) {
        // The second battle is finished with the loop flag already reset. It must still be added
        // to the total that the first one began.
        if (battleNumber == 2) AutoPlayModel::resetAutomaticallyLoop();  // it was interrupted, and resumed
        // A new keeper for each battle shows that the sum doesn't depend on the keeper's own
        // memory.
        keeper = BattleResultKeeper::create();
        clear(R"({"units": [{"character_id": 1, "level": 1, "folder_unit_no": )" +
              std::to_string(battleNumber) +
              R"(}], "drop_items": [{"item_id": 1, "item_count": 3}], "acquired_bits": 150, )" + bonus + "}");
    }
    keeper->initBattleResultAutoPlaySummary();
    std::map<GiftType, int> total;
    for (GiftItemModel* reward : battle->autoPlayTotalBonuses)
        total[reward->getType()] += reward->getQuantity();
    // Two battles bring a unit, three items and 100 bits each. Equal rewards are merged by adding
    // their quantities, which leaves three entries with 2, 6 and 200.
    EXPECT_EQ(battle->autoPlayTotalBonuses.size(), 3u) << "equal ones are one reward";
    EXPECT_EQ(total,
              (std::map<GiftType, int>{{GiftType::Unit, 2}, {GiftType::Item, 6}, {GiftType::Bit, 200}}));
    // The bits won in the battles themselves are kept apart from the bonuses: 150 - 100 = 50 for
    // each battle, 100 for both.
    EXPECT_EQ(TemporaryStoreModel::getIntegerForKey("TOTAL_RESULT_BIT", 0), 100);
    BattleResultKeeper::deleteAutoPlayTotalResult();
    EXPECT_FALSE(TemporaryStoreModel::getBoolForKey("SHOW_TOTAl_RESULT", false));
}

// Gauges end at 100, 250 and 450 points.
TEST_F(BattleResultKeeperTest, TheGaugesOfALoopBeginWithItsFirstBattle) {
    // Before and after each give the points and the number of gauges already full. The condition
    // is what this battle has earned, so it should equal the difference of the points, as in 300 -
    // 80 = 220.
    const auto points = [](int before, int full, int after, int fullAfter, int condition) {
        return Quorvane::Number::format(condition,
                                        R"({"defrag_ops_points": [{"defrag_ops_schedule_id": 1,
                       "condition_points": [{"condition": "quest_id", "point": %d}], )") +
               Quorvane::Number::format(before, full,
                                        R"("before_point": %d, "before_achievement_gauge": %d, )") +
               Quorvane::Number::format(after, fullAfter, R"("after_point": %d, "after_achievement_gauge": %d,
                       "rewards": [{"type": "link", "value": 5, "gauge": 1}]}]})");
    };
    AutoPlayModel::setAutomaticallyLoop(true);
    // The loop's event result is stored outside the keeper as well, so it is deleted before the
    // first battle and again before the separate case at the end.
    DefragEventModel::deleteAutoPlayDefragResult();
    clear(points(80, 0, 300, 2, 220));
    keeper = BattleResultKeeper::create();
    clear(points(300, 2, 380, 2, 80));
    // The keeper worked out its values when the answer came, so the loop can be ended before they
    // are read.
    AutoPlayModel::resetAutomaticallyLoop();
    // The gauge being filled is one more than the number full: 0 + 1 = 1 from the first battle, 2
    // + 1 = 3 from the second.
    EXPECT_EQ(keeper->getStartGauge(), 1);
    EXPECT_EQ(keeper->getStartPoint(), 80);
    EXPECT_EQ(keeper->getEndGauge(), 3);
    EXPECT_EQ(keeper->getEndPoint(), 380);
    EXPECT_THAT(keeper->getGaugeMins(), ElementsAre(0, 100, 250));
    EXPECT_THAT(keeper->getGaugeMaxes(), ElementsAre(100, 250, 450));
    // The points of both battles count, 220 + 80 = 300, which is also the way from 80 to 380.
    EXPECT_EQ(keeper->getGainedPoint(), 300);
    // Each battle brought one reward for gauge 1, and the loop keeps both under it.
    EXPECT_EQ(battle->defragRewards[1].size(), 2u);
    DefragEventModel::deleteAutoPlayDefragResult();

    keeper = BattleResultKeeper::create();
    clear(points(450, 3, 500, 3, 50));
    // With three of three gauges full there is nothing to show, so no event is set. The player's
    // points are updated nevertheless.
    EXPECT_EQ(keeper->getDefragEventModel(), nullptr) << "all gauges were full before";
    EXPECT_EQ(My::player()->getDefragEventPoints(), 500);
}

// ---- Events ----

TEST_F(BattleResultKeeperTest, MarksHaveTheirGiftsTogether) {
    // The gifts of mark 3 stand apart in the answer with mark 1 between them, and the score is too
    // large for 32 bits.
    clear(R"({"ranking_data": {"is_high_score": true, "new_ranking": 4, "old_ranking": 9,
        "ranking_list": [{"ranking": 0, "player_id": 8},
                         {"ranking": 3, "score": 9000000000, "player_id": 7, "player_name": "Pip", "rank": 12,
                          "party": [{"character_id": 1, "level": 1}, {"character_id": 3, "level": 1}, null,
                                    {"character_id": 5, "level": 1}]}],
        "gifts": [{"evaluation_id": 3, "gift_type": "bit", "gift_value": 10},
                  {"evaluation_id": 1, "gift_type": "stone", "gift_value": 1},
                  {"evaluation_id": 3, "gift_type": "item", "gift_value": 1, "gift_count": 2}]}})");
    ASSERT_EQ(battle->rankingList.size(), 1u) << "who has no place isn't shown";
    const RankingModel* rival = battle->rankingList.front();
    EXPECT_EQ(rival->getScore(), 9000000000);
    EXPECT_EQ(rival->getPlayer()->getRank(), 12);
    // The first three entries of the party form the team, counted from 0, and the fourth is the
    // helper. The null in third place must not move the helper up.
    EXPECT_EQ(rival->getTeam()->getUnit(1)->getId(), 3);
    EXPECT_EQ(rival->getHelper()->getHelper()->getId(), 5);
    ASSERT_EQ(battle->rankingGifts.size(), 2u);
    // The groups are sorted by mark, so mark 1 comes first though it was sent second. A gift of
    // unknown type keeps its entry with the type None.
    EXPECT_EQ(battle->rankingGifts[0]->gifts.front()->getType(), GiftType::None) << "nobody knows stones";
    EXPECT_EQ(battle->rankingGifts[1]->gifts.size(), 2u);
    EXPECT_EQ(My::player()->getRankingInGroup(), 4);
}

TEST_F(BattleResultKeeperTest, ABossIsDiscoveredWhereItsQuestIsKnown) {
    // This piece closes the braces that the test opens, so the two only make valid JSON together.
    const std::string boss =
        R"("raid_discovery_id": 40, "stage_id": 1, "level": 5, "color": "blue", "hp": 900,
                                "start_hp": 900, "player_id": 5, "open_until": "2037-01-01 00:00:00"}}})";
    clear(R"({"raid_data": {"raid_id": 1, "discovery": {"quest_id": 999, )" + boss);
    // Quest 999 isn't known, so the discovery is dropped although its other data are complete.
    EXPECT_FALSE(keeper->getIsRaidDiscovered());
    EXPECT_FALSE(keeper->isRaidKill()) << "without a boss";
}

// ---- Friends ----

TEST_F(BattleResultKeeperTest, WhoIsAskedToBeAFriendIsRemembered) {
    // Keeps the codes handed to the delegate, by player id.
    struct Screen : BattleResultKeeper::BattleResultFriendDelegate {
        void successRequestFriend(const std::map<int, int>& answered) override { codes = answered; }
        std::map<int, int> codes;
    } screen;
    keeper->setBattleResultFriendDelegate(&screen);
    // The list of pending requests is shared state, and the count below is only right if it starts
    // empty.
    My::friendsApplying().clear();
    engine::Vector<FriendModel*> players;
    for (int id : {7, 8}) {
        PlayerModel* player = PlayerModel::create();
        player->setId(id);
        players.pushBack(FriendModel::create());
        players.back()->setPlayer(player);
    }
    keeper->requestFriends(players);
    // Both players are asked in a single request.
    EXPECT_EQ(CCJSONConverter::strUnformattedFrom(requests.last().parameters),
              R"({"player_id":5,"receiver_id":[7,8]})");
    requests.last().answer(R"({"value": [{"receiver_id": 8, "is_friend": true, "is_sent": true},
                                         {"receiver_id": 7}]})");
    // Player 8 is a friend already and gets the code 4002. The entry for 7 has no flags at all,
    // which counts as a request that went out, code 0.
    EXPECT_EQ(screen.codes, (std::map<int, int>{{7, 0}, {8, 4002}}));
    // Only the successful request is remembered as pending, so player 8 doesn't appear.
    ASSERT_EQ(My::friendsApplying().size(), 1u);
    EXPECT_EQ(My::friendsApplying().front()->getPlayer()->getId(), 7);
    // The screen is a local object and the keeper lives on until after the test's body, so the
    // delegate is withdrawn here.
    keeper->setBattleResultFriendDelegate(nullptr);
}
