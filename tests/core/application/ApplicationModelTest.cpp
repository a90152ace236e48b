/*
 * Covers what the application remembers between runs and what it looks up while running: resource
 * versions, constants of the master data, pending events and notices. Versions and constants come
 * from two tables made for each test, and a second model or a second load shows what was really
 * stored. Pending events and notices live in the model alone.
 */
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Model/VersionModel.h"
#include "tests/support/Database.h"

using Quorvane::ApplicationModel;
using Quorvane::DateTime;

namespace {

class ApplicationModelTest : public Database {
protected:
    void SetUp() override {
        EXPECT_TRUE(db()->exec("CREATE TABLE resource_versions (key TEXT PRIMARY KEY, value INTEGER)"));
        EXPECT_TRUE(db()->exec("CREATE TABLE mst.settings (setting_id INTEGER, name TEXT, value TEXT)"));
    }
    void TearDown() override {
        db()->exec("DROP TABLE resource_versions");
        db()->exec("DROP TABLE mst.settings");
    }
};

}  // namespace

TEST_F(ApplicationModelTest, KeepsTheVersionsThatWereSaved) {
    ApplicationModel model;
    EXPECT_FALSE(model.load());
    // Three versions are set but two are saved, so the next model finds 12 and 7, and 0 for the
    // font.
    model.setMasterDataVersion(12);
    model.setTutorialDLFileVersion(7);
    model.setFontDLFileVersion(3);
    EXPECT_TRUE(model.saveMasterDataVersion());
    EXPECT_TRUE(model.saveTutorialDLFileVersion());
    // A row with an unknown key must not disturb the reading.
    EXPECT_TRUE(db()->exec("INSERT INTO resource_versions VALUES ('another', 5)"));

    ApplicationModel later;
    // There is no call of load() here: a new model knows the saved versions by itself.
    EXPECT_EQ(later.getMasterDataVersion(), 12);
    EXPECT_EQ(later.getTutorialDLFileVersion(), 7);
    EXPECT_EQ(later.getFontDLFileVersion(), 0);
    later.setTutorialDLFileVersion(8);
    later.setMasterDataVersion(13);
    // Brings the master data version back from 13 to the stored 12 but leaves the tutorial's
    // unsaved 8 alone.
    EXPECT_TRUE(later.loadInfoVersions());
    EXPECT_EQ(later.getMasterDataVersion(), 12);
    EXPECT_EQ(later.getTutorialDLFileVersion(), 8);
}

TEST_F(ApplicationModelTest, NewSettingsReplaceTheOldOnesWhole) {
    // Setting 1 has two names and setting 2 just one, which shows whether a load replaces or
    // merges. The text '15x' counts as 15, by its leading digits.
    EXPECT_TRUE(db()->exec(
        "INSERT INTO mst.settings VALUES (1, 'RANK', '15x'), (1, 'GONE', 'a'), (2, 'RANK', '20')"));
    ApplicationModel model;
    model.setMasterDataSettingId(1);
    EXPECT_TRUE(model.loadMasters());
    // Held as a reference across the next load on purpose: that load must neither clear nor free
    // the map it points to.
    const ValueMap& before = model.getConstants();
    EXPECT_EQ(model.getConstantAsInt("RANK", 3), 15);
    EXPECT_EQ(model.getConstantAsString("GONE", "-"), "a");

    model.setMasterDataSettingId(2);
    EXPECT_TRUE(model.loadMasters());
    EXPECT_EQ(model.getConstantAsInt("RANK", 3), 20);
    // Setting 2 lacks this name, so the default comes back and not the "a" of setting 1.
    EXPECT_EQ(model.getConstantAsString("GONE", "-"), "-");
    EXPECT_EQ(engine::lookup(before, "GONE").asString(), "a")
        << "another thread may still read the former ones";

    // No row has this id. The load fails and the constants of setting 2 stay in use.
    model.setMasterDataSettingId(3);
    EXPECT_FALSE(model.loadMasters());
    EXPECT_EQ(model.getConstantAsInt("RANK", 3), 20);
}

TEST_F(ApplicationModelTest, PendingEventsWaitForTheirScreen) {
    ApplicationModel model;
    model.addPendingEvents("UNLOCK_STORY_CHAPTER", 3);
    // The later item is the one handed out, and a single consume clears the event although it was
    // added twice.
    model.addPendingEvents("UNLOCK_STORY_CHAPTER", 4);
    EXPECT_TRUE(model.hasPendingEvents("UNLOCK_STORY_CHAPTER"));
    EXPECT_EQ(model.getPendingEventItem("UNLOCK_STORY_CHAPTER").asInt(), 4);
    model.consumePendingEvents("UNLOCK_STORY_CHAPTER");
    EXPECT_FALSE(model.hasPendingEvents("UNLOCK_STORY_CHAPTER"));
    EXPECT_TRUE(model.getPendingEventItem("UNLOCK_STORY_CHAPTER").isNull());
}

TEST_F(ApplicationModelTest, ShowsTheNoticeInForceElseTheLast) {
    ApplicationModel model;
    EXPECT_EQ(model.getCurrentInfoVersion().versionNo, 0);
    DateTime now = DateTime::now(true);
    // Notices 1 and 3 are over, and 2 runs from yesterday until tomorrow. Once 2 has ended as
    // well, 3 is chosen although 2 ended later, so the end date does not decide which is the last.
    model.getInfoVersions() = {{1, 0, now.addDays(-9), now.addDays(-8)},
                               {2, 0, now.addDays(-1), now.addDays(1)},
                               {3, 0, now.addDays(-7), now.addDays(-6)}};
    EXPECT_EQ(model.getCurrentInfoVersion().versionNo, 2);
    model.getInfoVersions()[1].endDate = now.addSeconds(-1);
    EXPECT_EQ(model.getCurrentInfoVersion().versionNo, 3);
    EXPECT_FALSE(model.saveInfoVersions()) << "no table holds them";
    EXPECT_EQ(ApplicationModel::version()->description(), "7.10.0.0");
}
