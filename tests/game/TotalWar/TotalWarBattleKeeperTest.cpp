/*
 * Follows the result of a battle from the keeper to the server and back into the player's data.
 * The tests build a finished battle, let the keeper send its result, and answer the recorded
 * request themselves with fixed JSON. What the answer brings is then read from the keeper's
 * collected gains and from the player. The player and the items are global, so they are reset
 * between the tests.
 */
#include "Classes/Keeper/TotalWar/TotalWarBattleKeeper.h"
#include "Classes/models/Battle/BattleResult.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/TotalWarStageModel.h"
#include "Classes/models/Storage/Tables.h"
#include "Classes/models/TotalWar/TotalWarModel.h"
#include "Classes/models/TotalWar/TotalWarSettingModel.h"
#include "tests/support/Database.h"
#include "tests/support/SentRequests.h"

namespace {

class TotalWarBattleKeeperTest : public Database {
protected:
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        ASSERT_TRUE(Tables::createUserTables() && Tables::createCacheTables());
        useSampleMasters();
    }
    // Without this the links and items of one test would be there at the start of the next.
    void TearDown() override {
        My::player()->init();
        My::items().clear();
    }
    static BattleInformationModel* won() {
        BattleInformationModel* battle = BattleInformationModel::create();
        TotalWarStageModel* stage = TotalWarStageModel::create();
        // The experience comes from the stage and not from the answer: the gains show these 120
        // again, whatever the player's "exp" says.
        stage->setRankExperience(120);
        stage->setTotalWarModel(TotalWarModel::create());
        battle->setArea(AreaModel::create(81));
        battle->setStage(stage);
        battle->setResult(Battle::Cleared);
        return battle;
    }

    SentRequests requests;
};

}  // namespace

TEST_F(TotalWarBattleKeeperTest, AVictoryIsCollected) {
    RefPtr<TotalWarBattleKeeper> keeper = TotalWarBattleKeeper::create(won());
    keeper->sendResult(false);
    // There is nothing to collect until the answer has come, so a caller must be ready for null.
    EXPECT_FALSE(keeper->getCollect());
    requests.last().answer(R"({"value": {
        "chips": 30, "points": 5000000000, "is_item_over_limit": true, "new_record": true,
        "player": {"before": {"rank": 20, "exp": 90, "links": 10}, "after": {"rank": 21, "exp": 4, "links": 14}},
        "rewards": {"defeat": {"items": [{"item_id": 1, "item_count": 3}, {"item_id": 9999, "item_count": 1}]}},
        "beginners_bonus_items": [{"item_id": 1}]}})");
    const TotalWarCollectModel* gains = keeper->getCollect();
    ASSERT_TRUE(gains);
    EXPECT_EQ(gains->getChips(), 30);
    // More than 32 bits can hold, so the points need a 64-bit type all the way from the JSON.
    EXPECT_EQ(gains->getPoints(), 5000000000);
    EXPECT_TRUE(gains->isItemOverLimit);
    EXPECT_EQ(gains->getStartRank(), 20);
    EXPECT_EQ(gains->getEndRank(), 21);
    // The difference between the two states of the player: 14 - 10 = 4.
    EXPECT_EQ(gains->getLinks(), 4);
    EXPECT_TRUE(gains->shouldShowExperience());
    EXPECT_EQ(gains->getExperience(), 120);
    ASSERT_EQ(keeper->getCollect()->getItems().size(), 1u) << "the master data lack the other one";
    EXPECT_EQ(keeper->getCollect()->getItems()[0]->getCount(), 3);
    EXPECT_TRUE(keeper->getBattleInformationModel()->getTotalWarModel()->isNewRecord);
    EXPECT_EQ(My::player()->getInformationBanners().size(), 2u) << "two quests have opened for beginners";
}

// The login has brought the prizes of a victory that the server knew; they are only shown.
TEST_F(TotalWarBattleKeeperTest, PrizesComeOnceWhoeverHasFelledTheGiant) {
    const std::string answer = R"({"value": {"chips": 30, "stamina": {"stamina": 12},
        "player": {"before": {"links": 10}, "after": {"links": 14, "bits": 7, "current_stamina": 9}},
        "rewards": {"defeat": {"items": [{"item_id": 1, "item_count": 3}]}},
        "items": [{"item_id": 1, "count": 3}]}})";
    // Both rows get the same answer, and the gains are shown in both. Only the result that isn't
    // booked yet changes the player, whose links rise to 14. The booked one leaves the 0 that
    // init() has set, or the prizes would count twice.
    const struct {
        const char* what;
        int result;
        bool isBooked;
        int links;
    } cases[] = {
        {"given up after the horn has felled it", Battle::GivenUp, false, 14},
        {"booked before the login", Battle::Cleared, true, 0},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.what);
        // Each row has to start from 0, or the links of the first would still be there in the
        // second.
        My::player()->init();
        const RefPtr<BattleInformationModel> battle = won();
        battle->setResult(row.result);
        RefPtr<TotalWarBattleKeeper> keeper = TotalWarBattleKeeper::create(battle);
        keeper->sendResult(false, row.isBooked);
        requests.last().answer(answer);
        ASSERT_TRUE(keeper->getCollect());
        EXPECT_EQ(keeper->getCollect()->getItems().size(), 1u);
        EXPECT_EQ(My::player()->getLink(), row.links);
        // The answer names two values, and the one under "stamina", 12, prevails over the player's
        // "current_stamina" of 9.
        EXPECT_EQ(My::player()->getEnergy(), row.isBooked ? 0 : 12) << "recovered since the record";
    }
}
