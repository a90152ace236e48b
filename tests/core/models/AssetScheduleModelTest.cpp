/*
 * Checks which scheduled asset counts as current and which as next at a given moment. Five rows of
 * two types go into the table, then each case sets the clock and asks for both. The current one is
 * the latest to have started among those still running, and the next one has yet to start.
 */
#include "Classes/models/Resource/AssetScheduleModel.h"
#include "Classes/models/Storage/Tables.h"
#include "tests/support/Database.h"

using Quorvane::DateTime;
using testing::ElementsAre;

namespace {

class AssetScheduleModelTest : public Database {};

TEST_F(AssetScheduleModelTest, TheLastToStartIsTheCurrentOne) {
    ASSERT_TRUE(Tables::createAssetSchedules(db()));
    ASSERT_TRUE(
        db()->exec("INSERT INTO mst.asset_schedules (filename, type, start_date, end_date) VALUES "
                   "('over', 'bgm', '2017-01-01 00:00:00', '2017-05-31 23:59:59'), "
                   "('usual', 'bgm', '2017-01-01 00:00:00', '2018-01-01 00:00:00'), "
                   "('june', 'bgm', '2017-06-01 00:00:00', '2017-07-01 00:00:00'), "
                   "('july', 'bgm', '2017-07-01 00:00:01', '2017-08-01 00:00:00'), "
                   "('call', 'title_call', '2017-01-01 00:00:00', '2018-01-01 00:00:00')"))
        << db()->getLastErrMsg();
    using Type = AssetScheduleModel::Type;
    // In the first case "over" and "usual" began together, but "over" ends in that very second and
    // "usual" is chosen. A start counts from its own second: "june" takes over at 00:00:00. Once
    // "july" has ended, "usual" returns because it still runs.
    const struct {
        const char* now;
        Type type;
        std::string current, next;
    } cases[] = {{"2017-05-31 23:59:59", Type::Bgm, "usual", "june"},
                 {"2017-06-01 00:00:00", Type::Bgm, "june", "july"},
                 {"2017-07-01 00:00:01", Type::Bgm, "july", ""},
                 {"2017-09-01 00:00:00", Type::Bgm, "usual", ""},
                 {"2016-01-01 00:00:00", Type::TitleCall, "", "call"},
                 {"2017-09-01 00:00:00", Type::Background, "", ""}};
    // No schedule is turned into an empty name, so the empty strings in the table mean that null
    // is expected.
    auto name = [](AssetScheduleModel* schedule) { return schedule ? schedule->getFilename() : ""; };
    for (const auto& each : cases) {
        DateTime::setDesignedTime(each.now);
        EXPECT_EQ(name(AssetScheduleModel::getCurrentAsset(each.type)), each.current) << each.now;
        EXPECT_EQ(name(AssetScheduleModel::getNextAsset(each.type)), each.next) << each.now;
    }
    // The set time is static and would otherwise stay in force for the tests that follow.
    DateTime::resetForTest();
}

}  // namespace
