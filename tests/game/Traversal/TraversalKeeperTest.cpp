/*
 * Plays one challenge from the choice of a difficulty to the server's answer, with the answers
 * written by hand. The keeper works on a user database and sample masters that are set up once for
 * the suite, and SentRequests holds what it sends. The steps build on each other: the difficulty
 * decides which boards can be found, the board gives the price, and the answer replaces the model.
 */
#include "Classes/Keeper/Traversal/TraversalKeeper.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Storage/Tables.h"
#include "tests/support/Database.h"
#include "tests/support/SentRequests.h"

// The event of the sample data: boards 71 and 72 by daylight, 73 by night.
class TraversalKeeperTest : public Database {
protected:
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        ASSERT_TRUE(Tables::createUserTables() && Tables::createCacheTables());
        useSampleMasters();
    }
    static void TearDownTestSuite() {
        // The player outlives the suite, so he is reset here and a later suite doesn't begin with
        // the energy left by this one.
        My::player()->init();
        Database::TearDownTestSuite();
    }
};

TEST_F(TraversalKeeperTest, AChallengeCostsEnergyAndBringsTheBoardsAnew) {
    SentRequests requests;
    RefPtr<TraversalKeeper> keeper = TraversalKeeper::create(TraversalModel::createFromId(1));
    keeper->selectDifficulty(99);
    EXPECT_EQ(keeper->getSelectedDifficulty(), nullptr);
    keeper->selectDifficulty(1);
    using Line = TraversalAreaModel::TraversalLineType;
    RefPtr<TraversalAreaModel> board = keeper->getAreaOf(Line::Three);
    ASSERT_NE(board, nullptr);
    EXPECT_EQ(keeper->getAreaOf(Line::Five), nullptr);
    // One point short sends nothing, and exactly the price is enough.
    My::player()->setEnergy(board->getChallengeEnergy() - 1);
    keeper->challenge(board);
    EXPECT_EQ(requests.count(), 0u);
    My::player()->setEnergy(board->getChallengeEnergy());
    keeper->challenge(board);
    ASSERT_EQ(requests.count(), 1u);
    // Held by a RefPtr, so that the old model's address can't be given to the new one and make the
    // comparison below meaningless.
    RefPtr<TraversalModel> before = keeper->getTraversalModel();
    requests.last().answer(R"({"value": {"stamina": {"stamina": 3}, "traversals": [
        {"traversal_schedule_id": 1, "quest_id": 71, "line": 0, "max_line": 0, "in_progress": 1, "stages": []}]}})");
    EXPECT_NE(keeper->getTraversalModel(), before);
    ASSERT_NE(keeper->getSelectedDifficulty(), nullptr);
    EXPECT_EQ(keeper->getSelectedDifficulty()->traversalDifficultyId, 1);
    EXPECT_TRUE(keeper->getAreaOf(Line::Three)->getInProgress());
    EXPECT_EQ(My::player()->getEnergy(), 3);

    // The rewards are grouped by line: rows for 3, 1 and 3 give two keys, and key 3 holds two
    // rewards.
    keeper->inquireRewardList(board);
    requests.last().answer(R"({"value": {"traversal_reward_list": [{"line": 3, "type": "bit", "value": 1},
        {"line": 1, "type": "bit", "value": 2}, {"line": 3, "type": "bit", "value": 3}]}})");
    EXPECT_EQ(keeper->getTraversalRewards().size(), 2u);
    EXPECT_EQ(keeper->getTraversalRewards()[3].size(), 2u);
}
