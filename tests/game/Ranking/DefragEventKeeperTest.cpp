/*
 * Exercises two keepers that turn a server answer into shared player state, one for the rewards of
 * a defrag event and one for weapons. A test lets the keeper send its request, answers it through
 * the recorded requests, then reads the outcome from the keeper, from My or from the weapon
 * models. The tables are created once for the suite, while the rewards remembered in My are
 * emptied after each test.
 */
#include "Classes/Keeper/Ranking/DefragEventKeeper.h"
#include "Classes/Keeper/Unit/WeaponListKeeper.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Storage/Tables.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "tests/support/Database.h"
#include "tests/support/SentRequests.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class RewardListTest : public Database {
protected:
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        ASSERT_TRUE(Tables::createUserTables() && Tables::createCacheTables());
        useSampleMasters();
    }
    // My outlives the fixture. Rewards left in it would let a later keeper of the same event
    // answer without a request, and the request counts would no longer hold.
    ~RewardListTest() override { My::defragEventReward().clear(); }
    // Builds a new keeper for each call, so whatever a second one already knows must come from
    // shared state and not from the first keeper.
    static RefPtr<DefragEventKeeper> keeperOf(int event) {
        DefragEventModel* model = DefragEventModel::create();
        model->setId(event);
        return RefPtr<DefragEventKeeper>::adopt(new DefragEventKeeper(model));
    }
    static std::vector<int> orderOf(DefragEventKeeper* keeper) {
        std::vector<int> order;
        for (const auto* reward : keeper->getRewards()) order.push_back(reward->order);
        return order;
    }

    SentRequests server;
};

}  // namespace

TEST_F(RewardListTest, GaugesAreAskedOnceForEachEvent) {
    auto keeper = keeperOf(4);
    keeper->inquireRewardList();
    // The keys of gauge_rewards become the order of the rewards. They are text but sort as
    // numbers, 2 before 10, and the short goal 30 goes ahead of both.
    server.last().answer(R"({"value": {"point": 12, "achievement_gauge": 0, "rewards": [
        {"gauge": 1, "remaining_points": 88, "gauge_rewards": {"10": {"type": "bit", "value": 1},
        "2": {"type": "bit", "value": 2}, "30": {"type": "bit", "value": 3, "is_short_goal": true}}}]}})");
    EXPECT_THAT(orderOf(keeper), ElementsAre(30, 2, 10));
    EXPECT_EQ(My::player()->getDefragEventGauge(), 1);
    auto again = keeperOf(4), other = keeperOf(5);
    again->inquireRewardList();
    EXPECT_THAT(orderOf(again), ElementsAre(30, 2, 10));
    EXPECT_EQ(server.count(), 1u);
    // Event 4 was served from memory, so the count stayed at 1. Event 5 has not been asked for yet
    // and raises it to 2.
    other->inquireRewardList();
    EXPECT_EQ(server.count(), 2u);
}

TEST_F(RewardListTest, WeaponsAreThoseOfTheAnswer) {
    auto* keeper = WeaponListKeeper::create();
    keeper->getWeapons();
    // One of the two items and one of the two action_required entries are left afterwards, and the
    // null among the accessors is passed over without losing the weapon behind it.
    server.last().answer(R"({"value": {"items": {"garden_key": 3, "unknown": 1},
        "action_required": [{"accessor_id": 1, "unit_accessor_id": 7}, {"accessor_id": 9999, "unit_accessor_id": 8}],
        "list": [{"accessors": [null, {"accessor_id": 2, "unit_accessor_id": 9, "folder_unit_no": 4, "slot": 1}]}]}})");
    EXPECT_EQ(My::items().size(), 1u);
    EXPECT_EQ(WeaponModel::getNotPossessedWeapons().size(), 1u);
    ASSERT_NE(WeaponModel::createFromUnitWeaponId(9), nullptr);
    EXPECT_EQ(WeaponModel::createFromUnitWeaponId(9)->getFolderUnitNo(), 4);
    keeper->getWeapons();
    // The second answer replaces the items of the first, so garden_key has to be gone.
    server.last().answer(R"({"value": {"items": []}})");
    EXPECT_TRUE(My::items().empty()) << "an empty map may come as a list";
}
