/*
 * Tests how levels open one after another, how the mission list is sorted, and that each criterion
 * has one destination row. The two helpers build missions from a wished state and group them into
 * levels, so a test reads as a table of states.
 */
#include "Classes/View/Mission/MissionDestinations.h"
#include "Classes/View/Mission/MissionView.h"
#include "Classes/models/Mission/MissionLevels.h"

#include <gmock/gmock.h>

using Quorvane::DateTime;
using testing::ElementsAre;

namespace {

constexpr auto kNew = MissionState::New, kWaiting = MissionState::Completed,
               kReceived = MissionState::Received, kSeen = MissionState::Checked;

// Sets the dates step by step, relying on the order New, Checked, Completed, Received of the
// states. For kWaiting the mission gets a checked and a completed date but no received one. The
// expectation catches a state that dates can't produce this way.
MissionModel* mission(MissionState state, int priority = 0, int id = 0) {
    const DateTime past = DateTime::now(true).addDays(-1);
    MissionModel* mission = MissionModel::create();
    mission->setMissionId(id);
    mission->setPriority(priority);
    mission->setBeginDate(past);
    if (state >= kSeen) mission->setCheckedDate(past);
    if (state >= kWaiting) mission->setCompletedDate(past);
    if (state >= kReceived) mission->setReceivedDate(past);
    EXPECT_EQ(mission->getStatus(), state);
    return mission;
}

// The outer index 0 becomes level 1, and most limits how many levels count.
MissionLevels levels(const std::vector<std::vector<MissionState>>& states, int most = 9) {
    Missions::Levels levels;
    for (std::size_t i = 0; i < states.size(); ++i) {
        auto& missions = levels[static_cast<int>(i) + 1];
        for (MissionState state : states[i]) missions.pushBack(mission(state));
    }
    return MissionLevels(levels, most);
}

}  // namespace

TEST(MissionLevelsTest, LastOnesOpenTheNextLevel) {
    // Level 1 is fully received, so 2 is current. Level 2 still has a waiting and a new mission,
    // so 3 stays closed.
    const MissionLevels guide = levels({{kReceived, kReceived}, {kReceived, kWaiting, kNew}, {kNew}});
    EXPECT_EQ(guide.current(), 2);
    EXPECT_TRUE(guide.isOpen(2));
    EXPECT_FALSE(guide.isOpen(3));
    EXPECT_FALSE(guide.isLastOpen(2)) << "a reward is still to be taken";
    EXPECT_FALSE(guide.isLastOpen(3)) << "there is nothing before it, but its level is closed";
    EXPECT_TRUE(levels({{kReceived}, {kNew}}).isLastOpen(2));
    // The last of the three missions stands apart, which leaves two ordinary ones.
    EXPECT_EQ(guide.ordinaryOf(2).size(), 2u);
    EXPECT_EQ(guide.receivedOf(2), 1);
    EXPECT_FALSE(guide.isAllReceived());
}

TEST(MissionLevelsTest, NoLevelsAndEmptyOnes) {
    const MissionLevels none;
    EXPECT_EQ(none.current(), 1);
    EXPECT_EQ(none.count(), 0);
    EXPECT_EQ(none.lastOf(1), nullptr);
    EXPECT_FALSE(none.isAllReceived());
    // An empty level holds nobody up: from the received level 1 the way leads past 2 to 3.
    const MissionLevels gap = levels({{kReceived}, {}, {kNew}});
    EXPECT_EQ(gap.current(), 3);
    EXPECT_TRUE(gap.isOpen(3) && gap.isLastOpen(2));
    // With a limit of 2 the third level doesn't count, so current stays at 2.
    const MissionLevels done = levels({{kReceived}, {kReceived}, {kReceived}}, 2);
    EXPECT_EQ(done.current(), 2);
    EXPECT_TRUE(done.isAllReceived());
}

TEST(MissionViewTest, WhatWaitsComesFirst) {
    Vector<MissionModel*> missions = {
        mission(kReceived, 0, 9), mission(kWaiting, 1, 2),  mission(kWaiting, 1, 1), mission(kNew, 0, 3),
        mission(kSeen, 9, 4),     mission(kReceived, 1, 6), mission(kReceived, 1, 5)};
    missions[0]->setAchievementCriterionType(AchievementCriterionType::NormalCategoryAllClear);
    missions[6]->setNextId(7);
    MissionView::sort(missions);
    std::vector<int> order;
    for (const MissionModel* mission : missions) order.push_back(mission->getMissionId());
    // Mission 9 is received, but its all-clear criterion puts it first. Then come the waiting 1
    // and 2, by id as their priorities are equal, then 3 and 4 by priority, then the received 6.
    // Mission 5 is received and has a next one, so it is dropped.
    EXPECT_THAT(order, ElementsAre(9, 1, 2, 3, 4, 6));
}

TEST(MissionDestinationsTest, EachCriterionHasOneRow) {
    // Runs from 1 up to UnitSell, so a criterion numbered above that would not be covered.
    for (int type = 1; type <= static_cast<int>(AchievementCriterionType::UnitSell); ++type)
        EXPECT_EQ(MissionDestinations::rowsOf(static_cast<AchievementCriterionType>(type)), 1) << type;
}
