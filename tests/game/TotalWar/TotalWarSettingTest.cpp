#include "Classes/models/Player/My.h"
#include "Classes/models/TotalWar/TotalWarSettingModel.h"
#include "tests/support/Database.h"

class TotalWarSettingTest : public Database {};

TEST_F(TotalWarSettingTest, ANewPlayersSettingsAreThoseThatWereDownloadedAfterwards) {
    My::forget();  // there are no master data yet
    useSampleMasters();
    ASSERT_TRUE(
        db()->exec("REPLACE INTO mst.total_war_settings VALUES ('DEFAULT_MAX_CORPS_COUNT', '5'), "
                   "('DEFAULT_CORPS_NAME', 'Pack %d'), ('MAX_STATUS_WEIGHT', 'many')"));
    auto* settings = TotalWarSettingModel::getInstance();
    EXPECT_TRUE(settings->load());  // as downloads do it
    EXPECT_EQ(settings->getMaxCorpsCount(), 5);
    EXPECT_EQ(settings->getDefaultCorpsName(), "Pack %d");
    EXPECT_EQ(settings->getMaxStatusWeight(), 0);
    EXPECT_EQ(settings->getDefaultStatusWeight(), 5) << "nobody has set it";
    EXPECT_EQ(settings->getReattackItemCode(), "echo_shell");
}
