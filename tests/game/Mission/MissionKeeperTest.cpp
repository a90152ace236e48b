/*
 * Tests how missions are fetched, received, checked and merged with what the server says. One
 * signed-in world serves the whole suite, while each test has its own keeper and counters. A test
 * changes the server's world, refreshes so that the client learns of it, acts through the keeper
 * and waits for the delegate's answer. The last test goes round the server and gives handmade
 * answers to the merge itself.
 */
#include "Classes/Keeper/Mission/MissionKeeper.h"
#include "Classes/Keeper/Mission/MissionMerge.h"
#include "Classes/models/Mission/DailyMissionModel.h"
#include "Classes/models/Mission/Missions.h"
#include "Classes/models/Mission/WeeklyMissionModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "tests/support/WorldBox.h"

#include <gtest/gtest.h>

#include <memory>

namespace {

// A newcomer, and what the server says of his missions.
class MissionKeeperTest : public testing::Test, protected MissionKeeper::Delegate {
protected:
    // The world lasts for all tests of the suite, so rewards and progress carry over from one to
    // the next. That is why the tests compare links and bits with a value read just before.
    static void SetUpTestSuite() {
        app = std::make_unique<WorldBox>();
        app->signIn();
    }
    static void TearDownTestSuite() { app.reset(); }
    // The fixture itself is the delegate, so the callbacks below count for the test that is
    // running.
    void SetUp() override { keeper->setDelegate(this); }

    // The four kinds of success share one counter, so a request has to be waited for before the
    // next is sent.
    void successInquireMissions() override { ++answers; }
    void successReceive() override { ++answers; }
    void successCollectivelyReceive() override { ++answers; }
    void successCompleteClientEvent() override { ++answers; }
    void failReceive(int code) override { lastCode = code; }

    // Waits for exactly this number and then sets the counter back, so that the next wait starts
    // from 0. A failed assertion leaves only this helper, not the test that called it.
    void wait(int expected) {
        ASSERT_TRUE(app->waitUntil([&] { return answers == expected; }));
        answers = 0;
    }
    void refresh() {
        keeper->inquireMissions();
        wait(1);
    }
    // The server has seen it done.
    static void complete(const std::string& mission) {
        // Changes the server alone; the client goes on with its old list until refresh() is
        // called. The key is a text such as "2" for an ordinary mission and "daily-2" for a daily
        // one.
        app->server.change([&](world::World& world) {
            world.players[My::player()->getId()].missions[mission].completed_at = 1;
        });
    }
    // The type is needed as well as the id, since the kinds are numbered apart and mission 1
    // exists as normal and as daily. Gives null when the player's list lacks it.
    static MissionModel* mission(MissionType type, int id) {
        for (MissionModel* found : My::missions().of(type)) {
            if (found->getMissionId() == id) return found;
        }
        return nullptr;
    }

    static inline std::unique_ptr<WorldBox> app;
    RefPtr<MissionKeeper> keeper = MissionKeeper::create();
    int answers = 0, lastCode = 0;
};

}  // namespace

TEST_F(MissionKeeperTest, EachRewardComesOnceAndTheExamOpensTheNextLevel) {
    refresh();
    ASSERT_TRUE(mission(MissionType::Normal, 1));
    EXPECT_EQ(My::missions().nextGuideMission()->getMissionId(), 1);
    EXPECT_FALSE(mission(MissionType::Normal, 4)) << "the second level isn't open";
    EXPECT_FALSE(My::missions().of(MissionCategoryType::Daily).empty());

    for (const char* id : {"1", "2", "3"}) complete(id);
    // The three completions have to reach the client before their rewards can be received.
    refresh();
    const int links = My::player()->getLink();
    for (int id : {1, 2, 3}) {
        keeper->receive(mission(MissionType::Normal, id));
        wait(1);
        EXPECT_EQ(mission(MissionType::Normal, id)->getStatus(), MissionState::Received);
    }
    // The three rewards make 50 links together, and the last of them moves the player on to guide
    // category 2.
    EXPECT_EQ(My::player()->getLink(), links + 50);
    EXPECT_EQ(My::player()->getCurrentGuideMissionCategoryId(), 2);
    // A reward taken before is refused with a code, and the links stay at the same sum.
    keeper->receive(mission(MissionType::Normal, 1));
    ASSERT_TRUE(app->waitUntil([&] { return lastCode != 0; }));
    EXPECT_EQ(My::player()->getLink(), links + 50);
    refresh();
    // The list with the newly opened level comes only with a refresh, and then leads to mission 6.
    EXPECT_EQ(My::missions().nextGuideMission()->getMissionId(), 6);
}

TEST_F(MissionKeeperTest, APageIsReceivedAtOnceKindByKind) {
    complete("daily-1");
    complete("daily-2");
    refresh();
    const int bits = My::player()->getBit();
    keeper->collectivelyReceive(MissionModel::Category::createFromType(MissionCategoryType::Daily));
    wait(1);
    EXPECT_EQ(My::player()->getBit(), bits + 2000);
    // Received ids are kept by kind: two daily ones here, and none among the ordinary ones.
    EXPECT_EQ(keeper->getReceivedDailyMissonIds().size(), 2u);
    EXPECT_TRUE(keeper->getReceivedMissonIds().empty());
    EXPECT_EQ(mission(MissionType::Daily, 1)->getStatus(), MissionState::Received);
    EXPECT_EQ(mission(MissionType::Normal, 12)->getStatus(), MissionState::New);
    refresh();
    constexpr int kAllLanterns = 32;
    EXPECT_EQ(mission(MissionType::Normal, kAllLanterns)->getProgress(), 0)
        << "asks for rewards of its own page";
}

TEST_F(MissionKeeperTest, WhatOnlyTheGameNoticesIsReported) {
    refresh();
    keeper->completeClientEvent("use_recommend_edit");
    wait(1);
    // Completed as soon as the answer is there, without a refresh. The second look, after one,
    // shows that the server holds it too.
    EXPECT_EQ(mission(MissionType::Normal, 14)->getStatus(), MissionState::Completed);
    refresh();
    EXPECT_EQ(mission(MissionType::Normal, 14)->getStatus(), MissionState::Completed);

    // Seen here, and not lost when the server doesn't know of it
    MissionModel* seen = mission(MissionType::Normal, 13);
    // The first mission comes from the player's list, the second is made from its mission id
    // alone.
    keeper->check(engine::Vector<MissionModel*>{seen, MissionModel::createFromId(8)});
    refresh();
    EXPECT_EQ(mission(MissionType::Normal, 13)->getStatus(), MissionState::Checked);
    // The mission made from its id alone must not have left a record under -1.
    EXPECT_FALSE(MissionModel::create(-1));
}

// The kinds are numbered apart, and only the kinds that an answer names lose what it no longer has.
TEST_F(MissionKeeperTest, TheListIsMergedKindByKind) {
    struct Entry {
        int mission, progress;
        const char *checked, *completed;
    };
    // Every record has the player mission id 900 whatever its kind, so a merge that mixed the
    // kinds would overwrite one with another. Of the required 3, a progress of 2 is unfinished and
    // 3 is full.
    auto list = [](const Entry& entry) {
        ValueMap record{{"player_mission_id", 900},
                        {"mission_id", entry.mission},
                        {"conditions", entry.progress},
                        {"required_count", 3},
                        {"begin_date", "2020-01-01 00:00:00"},
                        {"expired_date", "2037-01-01 00:00:00"},
                        {"checked_date", entry.checked},
                        {"completed_date", entry.completed}};
        return Value(ValueMap{{"any", ValueVector{Value(record)}}});
    };
    auto merge = [](const ValueMap& kinds) { return mergeMissions(Quorvane::Fields(Value(kinds)), true); };
    auto completedOf = [](const MissionMerge& merged) {
        std::vector<MissionType> types;
        for (const MissionModel* mission : merged.completed) types.push_back(mission->getType());
        return types;
    };
    const char *const nine = "2020-02-01 09:00:00", *const ten = "2020-02-01 10:00:00";
    MissionMerge merged = merge({{"normal", list({1, 2, ten, ""})},
                                 {"daily", list({1, 2, "", ""})},
                                 {"weekly", list({1, 2, "", ""})}});
    // Three records under the one id 900 stay three missions. None is reported as completed or
    // advanced, since there was nothing before to compare with.
    EXPECT_EQ(merged.missions.size(), 3u);
    EXPECT_TRUE(merged.completed.empty() && merged.advancedGuideMissions.empty()) << "they are new";

    // The ordinary mission was looked at at ten and now comes with nine, so nine is kept. The
    // weekly kind is named but empty, so its record 900 goes.
    merged = merge({{"normal", list({1, 3, nine, ten})},
                    {"daily", list({1, 3, "", ten})},
                    {"weekly", Value(ValueMap{{"any", ValueVector()}})}});
    EXPECT_EQ(completedOf(merged), std::vector<MissionType>{MissionType::Daily});
    ASSERT_EQ(merged.advancedGuideMissions.size(), 1u) << "told as progress, not as completed";
    EXPECT_EQ(merged.advancedGuideMissions[0]->getCheckedDate().toString(), nine)
        << "the earlier look counts";
    EXPECT_FALSE(WeeklyMissionModel::create(900));

    // Daily and weekly are not named here, so the daily record stays stored although the merged
    // list has one entry. The later look at ten doesn't replace nine.
    merged = merge({{"normal", list({1, 3, ten, ten})}});
    EXPECT_EQ(merged.missions.size(), 1u);
    EXPECT_TRUE(DailyMissionModel::create(900)) << "not spoken of";
    EXPECT_EQ(MissionModel::create(900)->getCheckedDate().toString(), nine);
}
