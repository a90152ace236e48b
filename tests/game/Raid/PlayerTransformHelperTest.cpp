#include "Classes/Keeper/Answer/PlayerTransformHelper.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

TEST(PlayerTransformHelperTest, RaidTicketsRecoverSinceTheyWereCounted) {
    AppBox app;
    Quorvane::DateTime::setDesignedTime("2024-03-05 12:00:00");
    PlayerModel* player = My::player();
    player->setRaidQuestTicketsMax(5);
    player->setRaidQuestTicketsRecoveryTime(600);
    struct {
        int tickets;
        const char* counted;
        int now, elapsed;
    } cases[] = {
        {2, "2024-03-05 11:35:00", 4, 300},
        {4, "2024-03-05 11:35:00", 5, 300},
        {6, "2024-03-05 11:35:00", 6, 300},  // more than recover by themselves
        {2, "2024-03-05 11:58:20", 2, 100},
        {2, "2024-03-05 12:00:10", 2, -10},  // the server's clock is ahead
    };
    for (const auto& expected : cases) {
        PlayerTransformHelper::transformRaids(Quorvane::Fields(
            engine::ValueMap{{"raid_status", engine::ValueMap{{"tickets", expected.tickets},
                                                              {"tickets_updated_at", expected.counted}}}}));
        EXPECT_EQ(player->getRaidQuestTickets(), expected.now);
        EXPECT_EQ(player->getRaidQuestTicketTimerElapsed(), expected.elapsed);
    }
    player->init();
    Quorvane::DateTime::setDesignedTime("");
}
