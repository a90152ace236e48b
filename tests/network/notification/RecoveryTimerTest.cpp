/*
 * Plays the recovery of energy and raid tickets against a set clock that moves with the frames or
 * apart from them. play() moves both by tenths of a second, while leaveFor() makes the clock jump
 * between two frames, a gap the timer has to make up for. The timers are shared instances that
 * work on the global player, so a test sets its start values first.
 */
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Player/RecoveryTimer.h"
#include "platform/engine/base/Clock.h"
#include "tests/support/AppBox.h"

namespace {

class RecoveryTimerTest : public testing::Test {
protected:
    RecoveryTimerTest() {
        setClock(1000);
        player->setEnergyMax(50);
        player->setEnergyTimerMax(180);
        EnergyTimer::getInstance()->start();
    }
    ~RecoveryTimerTest() override { engine::setSystemTimeForTest(0); }

    void setClock(double seconds) {
        clock = seconds;
        engine::setSystemTimeForTest(static_cast<std::int64_t>(clock * 1e6));
    }
    void fill(int energy, int elapsed) {
        player->setEnergy(energy);
        player->setEnergyTimerElapsed(elapsed);
    }
    // Frames and clock together.
    void play(float seconds) {
        for (int i = 0; i < static_cast<int>(seconds * 10); ++i) {
            setClock(clock + 0.1);
            app.step(1, 0.1f);
        }
    }
    // Only the clock goes on, as in the background.
    void leaveFor(double seconds) {
        // The second of play lets the timer run on the fresh values before the jump, and it counts
        // too: 170 + 1 + 399 = 570 s is three intervals of 180 and 30 s over, within the tolerance
        // around 29.
        play(1);
        setClock(clock + seconds);
        app.step(1, 0.1f);
    }

    AppBox app;
    // Declared after app, so the box is open when the player is fetched.
    PlayerModel* player = My::player();
    double clock = 0;
};

}  // namespace

TEST_F(RecoveryTimerTest, CountsTheTimeAway) {
    const struct {
        const char* what;
        int energy, elapsed;
        double away;
        int energyAfter, elapsedAfter;
    } cases[] = {
        {"three points and a rest", 10, 170, 399, 13, 29},
        {"exactly one point", 10, 0, 179, 11, 0},
        {"not past the maximum", 49, 0, 3 * 180 + 50, 50, 0},
        {"a clock that jumped by years", 10, 0, 2e9, 50, 0},
        {"more than the maximum stays", 60, 5, 400, 60, 0},
    };
    for (const auto& row : cases) {
        fill(row.energy, row.elapsed);
        leaveFor(row.away);
        // Read before the extra frames, which would add to it. Rows that expect 0 read it again
        // afterwards, when a full count has been cleared.
        int elapsed = player->getEnergyTimerElapsed();
        play(0.5f);  // a full count is cleared within 0.2 s
        EXPECT_EQ(player->getEnergy(), row.energyAfter) << row.what;
        EXPECT_NEAR(row.elapsedAfter ? elapsed : player->getEnergyTimerElapsed(), row.elapsedAfter, 1)
            << row.what;
    }
}

TEST_F(RecoveryTimerTest, GoesOnWhenTheClockIsSetBack) {
    fill(13, 30);
    play(1);
    setClock(clock - 3600);
    // 30 + 1 + 180 = 211 s hold one interval, so the hour taken off the clock neither cancels time
    // nor halts the count until the clock has caught up.
    play(180);
    EXPECT_EQ(player->getEnergy(), 14);
}

TEST_F(RecoveryTimerTest, NothingRecoversWithoutAnInterval) {
    player->setRaidQuestTickets(3);
    player->setRaidQuestTicketTimerElapsed(20);
    RaidTicketTimer::getInstance()->start();
    play(5);
    EXPECT_EQ(player->getRaidQuestTickets(), 3);
    EXPECT_EQ(player->getRaidQuestTicketTimerElapsed(), 0);
    // Now 5 s hold one whole interval of 3 s, which gives one ticket.
    player->setRaidQuestTicketsRecoveryTime(3);
    play(5);
    EXPECT_EQ(player->getRaidQuestTickets(), 4);
}
