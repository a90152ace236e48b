#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Mediator/BattleKeeper.h"
#include "Classes/Keeper/Answer/PlayerTransformHelper.h"
#include "Classes/Keeper/Battle/JsonNetworkMediator.h"
#include "Classes/Keeper/Raid/AttackBoosterKeeper.h"
#include "Classes/Keeper/Raid/RaidBossKeeper.h"
#include "Classes/Keeper/Raid/RaidBossListKeeper.h"
#include "Classes/Keeper/Raid/RaidRescueKeeper.h"
#include "Classes/Keeper/Raid/RaidTicketKeeper.h"
#include "Classes/Keeper/Ranking/RankingTableKeeper.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Area/RaidAreaModel.h"
#include "Classes/models/Quest/Area/RankingAreaModel.h"
#include "Classes/models/Quest/Stage/RaidStageModel.h"
#include "Classes/models/Storage/Tables.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/Quorvane/Network/CCJSONConverter.h"
#include "platform/engine/node/Node.h"
#include "tests/support/Database.h"
#include "tests/support/SentRequests.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// Player 5 has found a boss on 1-1.
class RaidKeepersTest : public Database {
protected:
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        ASSERT_TRUE(Tables::createUserTables() && Tables::createCacheTables());
        useSampleMasters();
        db()->exec(
            "INSERT INTO mst.raid_expanded_stages (raid_id, quest_id, stage_id, level, hp, turns, "
            "participants_max) VALUES (3, 1, 1, 1, 5000000000, 8, 10)");
        Quorvane::GameHooks::shared().playerId = [] { return 5; };
        My::player()->setId(5);
    }
    static void TearDownTestSuite() {
        Quorvane::GameHooks::shared().playerId = Quorvane::GameHooks().playerId;
        My::player()->init();
        My::items().clear();
        Database::TearDownTestSuite();
    }

    static RaidModel* makeBoss() {
        RaidModel* boss = RaidModel::createFromId(3, 1, 1, 1, UnitModel::createFromId(21, 1)->getColor());
        boss->setHostId(5);
        boss->setRaidDiscoveryId(77);
        return boss;
    }
    static BattleInformationModel* fight(RaidModel* boss) {
        BattleInformationModel* battle = BattleInformationModel::create();
        battle->setArea(AreaModel::create(1));
        RaidStageModel* stage = RaidStageModel::create();
        stage->setRaidModel(boss);
        battle->setStage(stage);
        return battle;
    }

    SentRequests requests;
};

TEST_F(RaidKeepersTest, ABossIsTheFirstFloorsEnemyOfItsLevel) {
    RefPtr<RaidModel> boss = makeBoss();
    EXPECT_EQ(boss->getUnitId(), 21);
    EXPECT_EQ(boss->getMaxHp(), 5000000000);
    EXPECT_EQ(boss->getTurn(), 8);
    EXPECT_EQ(boss->getParticipantsMax(), 10);
    EXPECT_FALSE(boss->getRaidName().empty());
    RefPtr<RaidModel> unknown = RaidModel::createFromId(3, 1, 1, 2, boss->getColor());
    EXPECT_EQ(unknown->getUnitId(), 1);
    EXPECT_EQ(unknown->getMaxHp(), 0);
}

TEST_F(RaidKeepersTest, EqualDamageSharesARankAndThePlayerComesFirst) {
    RefPtr<RaidModel> boss = makeBoss();
    RefPtr<RaidBossKeeper> keeper = RefPtr<RaidBossKeeper>::adopt(new RaidBossKeeper(fight(boss)));
    keeper->bossShow(77, 5);
    requests.last().answer(R"({"value": {"hp": 4000000000, "participations": [
        {"player_id": 1, "dealt_damage": 900, "party": [
            {"character_id": 1, "level": 1, "owner": 1}, {"character_id": 2, "level": 1, "owner": 1},
            {"character_id": 3, "level": 1, "owner": 1}, {"character_id": 4, "level": 1, "owner": 9}]},
        {"player_id": 2, "dealt_damage": 900, "party": [
            {"character_id": 1, "level": 1, "owner": 2}, {"character_id": 2, "level": 1, "owner": 2}]},
        {"player_id": 5, "dealt_damage": 500, "attacks": 3, "boost": true, "party": []},
        {"player_id": 4, "dealt_damage": 100, "party": []}, {"player_id": 6}]}})");
    EXPECT_EQ(boss->getCurrentHp(), 4000000000);
    EXPECT_EQ(boss->getChallenge(), 3);
    EXPECT_TRUE(boss->isBooster());
    EXPECT_EQ(keeper->participantCount, 5);
    std::vector<int> players, ranks;
    for (RaidParticipationsModel* entry : keeper->getParticipationsList()) {
        players.push_back(entry->getPlayer()->getId());
        ranks.push_back(entry->getRank());
    }
    EXPECT_THAT(players, ElementsAre(5, 1, 2, 5));
    EXPECT_THAT(ranks, ElementsAre(2, 1, 1, 2));
    RaidParticipationsModel* first = keeper->getParticipationsList()[1];
    EXPECT_EQ(first->getTeam()->getUnit(2)->getId(), 3);
    EXPECT_EQ(first->getHelper()->getHelper()->getId(), 4);
    RaidParticipationsModel* second = keeper->getParticipationsList()[2];
    EXPECT_EQ(second->getTeam()->getUnit(1), nullptr);
    EXPECT_EQ(second->getHelper()->getHelper()->getId(), 2) << "the last of his own";
    EXPECT_EQ(keeper->getParticipationsList()[0]->getTeam(), My::currentTeam());
}

TEST_F(RaidKeepersTest, ABosssItemsAreGivenOnce) {
    RefPtr<RaidModel> boss = makeBoss();
    RefPtr<RaidBossListKeeper> keeper =
        RefPtr<RaidBossListKeeper>::adopt(new RaidBossListKeeper(fight(boss)));
    const int links = My::player()->getLink();
    const std::string answer = R"({"value": {"links": 0, "chips_mvp": {"boost": 3, "normal": 7},
        "player": {"before": {"rank": 2}, "after": {"rank": 3, "exp": 10, "current_stamina": 20}},
        "rewards": {"defeat": {"items_discovery": [{"item_id": 1, "item_count": 2}],
                               "items_mvp": [{"item_id": 1, "item_count": 3}, {"item_id": 9999, "item_count": 1}],
                               "items_participation": []},
                    "defeated_enemies": [{"defeated_enemies": 10, "gifts": [{"title": "A"}, {"title": "B"}]}],
                    "points": [{"points": 500, "gifts": []}]}}})";
    for (int time = 0; time < 2; ++time) {
        keeper->collect(boss);
        EXPECT_EQ(requests.last().parameters["raid_discovery_id"].asInt(), 77);
        requests.last().answer(answer);
        RaidCollectModel* brought = keeper->getCollectModel();
        EXPECT_TRUE(brought->isWin());
        EXPECT_EQ(brought->getChipsMvp(), 10);
        EXPECT_EQ(brought->getEndRank(), 3);
        ASSERT_EQ(brought->getItems().size(), 1u);
        EXPECT_EQ(brought->getItems()[0]->getCount(), 5);
        ASSERT_EQ(brought->getAccessionBonus().size(), 2u);
        EXPECT_EQ(brought->getAccessionBonus()[0]->kind, RaidCollectModel::AccessionBonus::DefeatedEnemies);
        EXPECT_THAT(brought->getAccessionBonus()[0]->rewardTitles, ElementsAre("A", "B"));
        ASSERT_EQ(My::items().size(), 1u);
        EXPECT_EQ(My::items()[0]->getCount(), 5);
    }
    EXPECT_EQ(My::player()->getLink(), links);
    EXPECT_EQ(My::player()->getRank(), 3);
}

TEST_F(RaidKeepersTest, WhatWasReportedBeforeAnInterruptionCountsOnce) {
    RefPtr<BattleKeeper> keeper = BattleKeeper::create();
    const auto reported = [&](long long total) {
        keeper->sendRaidDamage(77, 5, Quorvane::DateTime::now(true), total);
        return requests.last().parameters["damage"].asLong();
    };
    EXPECT_EQ(reported(700), 700);
    requests.last().fail(-1);
    EXPECT_EQ(reported(700), 700);
    requests.last().answer(R"({"value": {}})");
    EXPECT_EQ(reported(1000), 300);
    requests.last().answer(R"({"value": {}})");
    keeper = BattleKeeper::create();  // the battle goes on from its backup
    EXPECT_EQ(reported(900), 0);
    requests.last().answer(R"({"value": {}})");
    EXPECT_EQ(reported(1200), 200);
    BattleKeeper::forgetReportedDamage();
    EXPECT_EQ(reported(50), 50);
}

TEST_F(RaidKeepersTest, TheOthersEventsReachTheBattle) {
    struct Scene : Node, BattleKeeper::Delegate {
        void successRaidEvents(const Quorvane::DateTime&,
                               const std::vector<BattleKeeper::RaidEvent>& news) override {
            events = news;
        }
        std::vector<BattleKeeper::RaidEvent> events;
    };
    RefPtr<Scene> scene = RefPtr<Scene>::adopt(new Scene);
    RefPtr<BattleKeeper> keeper = BattleKeeper::create();
    keeper->setDelegate(scene);
    keeper->sendRaidEvents(77, 5, Quorvane::DateTime::now(true));
    requests.last().answer(R"({"value": {"events": {
        "a": [{"type": "battle", "player_name": "Aki", "damage": 5, "remaining_hp": 95}, {"type": "join"}],
        "b": [{"type": "escape"}]}}})");
    ASSERT_EQ(scene->events.size(), 3u);
    EXPECT_EQ(scene->events[0].remainingHp, 95);
    EXPECT_EQ(scene->events[1].type, 1);
    EXPECT_EQ(scene->events[1].damage, 0);
    EXPECT_EQ(scene->events[2].type, 2);
    keeper->sendRaidEvents(77, 5, Quorvane::DateTime::now(true));
    requests.last().answer(R"({"code": 3806, "value": {}})");
    ASSERT_EQ(scene->events.size(), 1u) << "the boss is down";
    EXPECT_EQ(scene->events[0].playerId, 5);
    EXPECT_EQ(scene->events[0].remainingHp, 0);
}

TEST_F(RaidKeepersTest, ARankingHasTheBestAndThoseAroundThePlayer) {
    RefPtr<RankingTableKeeper> keeper = RankingTableKeeper::create();
    keeper->inquire(1);
    requests.last().answer(R"({"value": {
        "all": {"top10": [], "periphery": []}, "ranking_data": {"group_ranking": 3, "total_ranking": 99, "is_fixed": 1},
        "group": {"top10": [{"player_id": 1, "ranking": 1, "score": 9000000000, "rank": 12, "party": []}],
                  "periphery": [{"player_id": 5, "ranking": 3, "party": []}]}}})");
    EXPECT_TRUE(keeper->getTotalRankingTopRankers().empty());
    ASSERT_EQ(keeper->getGroupRankingTopRankers().size(), 1u);
    EXPECT_EQ(keeper->getGroupRankingTopRankers()[0]->getScore(), 9000000000);
    EXPECT_EQ(keeper->getGroupRankingTopRankers()[0]->getPlayer()->getRank(), 12);
    EXPECT_EQ(keeper->getGroupRankingMyself()[0]->getTeam(), My::currentTeam());
    EXPECT_EQ(My::player()->getRankingInTotal(), 99);
    RankingAreaModel* race = RankingAreaModel::create();
    race->setEnd(Quorvane::DateTime::now(true).addDays(-1));
    EXPECT_EQ(race->getState(), RankingAreaModel::Result) << "and its places are final";
    RankingAreaModel::setRankingFixed(std::nullopt);
}

TEST_F(RaidKeepersTest, BoostersTicketsAndHelpAreTheServers) {
    RefPtr<RaidModel> boss = makeBoss();
    RefPtr<RaidRescueKeeper> rescue = RaidRescueKeeper::create(boss);
    rescue->sendRaidHelpFriend(77);
    EXPECT_EQ(requests.last().path, "raid/help/friends");
    requests.last().answer(R"({"value": {"help": {"friends": "2030-01-01 12:00:00"}}})");
    EXPECT_EQ(boss->getNextHelpFriend().toString(), "2030-01-01 12:00:00");
    EXPECT_EQ(boss->getNextHelpAll(), Quorvane::DateTime::min());
    rescue->sendRaidHelpJoin("d", "h");
    EXPECT_EQ(requests.last().parameters["raid_host_code"].asString(), "h");
    EXPECT_EQ(requests.last().parameters.count("raid_discovery_id"), 0u);

    RefPtr<AttackBoosterKeeper> boosters = AttackBoosterKeeper::create();
    boosters->sendRechargeBooster();
    requests.last().answer(R"({"value": {"boosts": 3, "polygons": {"polygon": 7}}})");
    EXPECT_EQ(My::player()->getRaidAttackBoosters(), 3);
    EXPECT_EQ(My::player()->getPolygonPurchased(), 7);
    My::player()->setRaidQuestTickets(2);
    RefPtr<RaidTicketKeeper> tickets = RaidTicketKeeper::create();
    tickets->sendRechargeTicket();
    requests.last().answer(R"({"value": {"polygons": {"polygon": 6}}})");
    EXPECT_EQ(My::player()->getRaidQuestTickets(), 2);
    EXPECT_EQ(My::player()->getPolygonPurchased(), 6);
}

TEST_F(RaidKeepersTest, TheBareReportNamesTheHostOfARoom) {
    auto sender = RefPtr<Battle::JsonNetworkMediator>::adopt(new Battle::JsonNetworkMediator);
    int refusal = 0;
    sender->setCompleteCallback(nullptr, [&refusal](int code) { refusal = code; });
    sender->sendComplete({7}, {1, 2, 9}, BattleInformationModel::PlayMode::Solo, {});
    EXPECT_EQ(requests.last().path, "quest/solo/complete");
    EXPECT_EQ(requests.last().parameters.count("host_id"), 0u);
    requests.last().answer(R"({"code": 5, "value": {}})");
    EXPECT_EQ(refusal, 5);
    sender->sendGiveup(1, {1, 2, 9}, BattleInformationModel::PlayMode::Guest, {});
    EXPECT_EQ(requests.last().path, "quest/multi/abort");
    EXPECT_EQ(requests.last().parameters["host_id"].asInt(), 9);
    requests.last().answer(R"({"value": {}})");
}

TEST_F(RaidKeepersTest, ARaidWithoutRecoveryGivesNoTickets) {
    const auto setRecovery = [](const char* seconds) {
        db()->exec("UPDATE mst.raids SET ticket_recovery_in_seconds = " + std::string(seconds));
    };
    setRecovery("0");
    ASSERT_FALSE(RaidAreaModel::getAvailableAreas().empty());
    PlayerTransformHelper::transformRaids(Quorvane::Fields(CCJSONConverter::dictionaryFrom(
        R"({"raid_status": {"tickets": 2, "tickets_updated_at": "2024-03-05 11:35:00"}})")));
    EXPECT_EQ(My::player()->getRaidQuestTickets(), 2);
    EXPECT_GT(My::player()->getRaidQuestTicketTimerElapsed(), 1);
    setRecovery("1800");
}

}  // namespace
