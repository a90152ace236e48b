/*
 * Checks that marks are kept by category and id in notification_check, and that long lists of ids
 * work with different batch sizes. The fixture creates the table and empties it, so a test sees
 * just its own marks.
 */
#include "Classes/models/Storage/Tables.h"
#include "libs/Quorvane/Notification/NotificationChecker.h"
#include "tests/support/Database.h"

using Ids = NotificationChecker::Ids;

namespace {

constexpr int kStage = NotificationChecker::StoryStage, kGacha = NotificationChecker::Gacha;

class NotificationCheckerTest : public Database {
protected:
    NotificationCheckerTest() {
        Tables::createNotificationCheck(db());
        db()->exec("DELETE FROM notification_check");
    }
};

}  // namespace

TEST_F(NotificationCheckerTest, AMarkBelongsToItsCategory) {
    NotificationChecker::check(kGacha, "");
    EXPECT_TRUE(NotificationChecker::isChecked(kGacha, ""));
    EXPECT_FALSE(NotificationChecker::isChecked(kStage, ""));
    EXPECT_FALSE(NotificationChecker::isChecked(kGacha, "1"));
    NotificationChecker::unCheck(kGacha, "");
    EXPECT_FALSE(NotificationChecker::isChecked(kGacha, ""));
    NotificationChecker::check(kGacha, "");
    EXPECT_TRUE(NotificationChecker::isChecked(kGacha, ""));
}

TEST_F(NotificationCheckerTest, ListsOfAnyLength) {
    Ids ids;
    for (int i = 0; i < 1200; ++i) ids.push_back("1_" + std::to_string(i));
    // 1200 ids take three batches of 500, fit whole into 2000 and need 172 batches of 7. 1_1100
    // falls into the last batch of 500, so a check that stopped earlier would miss its removal.
    for (int batch : {500, 2000, 7, 0}) {
        db()->exec("DELETE FROM notification_check");
        EXPECT_FALSE(NotificationChecker::isChecked(kStage, ids, batch));
        NotificationChecker::check(kStage, ids, batch);
        EXPECT_TRUE(NotificationChecker::isChecked(kStage, ids, batch)) << batch;
        NotificationChecker::unCheck(kStage, "1_1100");
        EXPECT_FALSE(NotificationChecker::isChecked(kStage, ids, batch)) << batch;
    }
    EXPECT_FALSE(NotificationChecker::isChecked(kStage, Ids(), 500));
    // 1_1 is still marked from the last round, yet naming it twice makes the list count as
    // unchecked.
    EXPECT_FALSE(NotificationChecker::isChecked(kStage, {"1_1", "1_1"}, 500));
}
