/*
 * Plays SQL archives into the attached master schema and checks what becomes of the data and of
 * the archives. An archive that works changes the tables and is deleted, a full disk leaves it for
 * the next attempt, and a bad one takes back the changes of its neighbours too. The fixture builds
 * two small tables for each test, and its helpers write an archive and read back the one cost that
 * the archives change.
 */
#include "tests/support/Database.h"
#include "tests/support/MasterDiff.h"

using Quorvane::File;
using Rows = std::vector<Quorvane::SQLiteManager::Row>;

namespace {

class MasterDiffs : public Database {
protected:
    // The tables must go again in TearDown, since CREATE TABLE without IF NOT EXISTS fails on a
    // table that is still there.
    void SetUp() override {
        EXPECT_TRUE(db()->exec("CREATE TABLE mst.units (character_id INTEGER PRIMARY KEY, cost INTEGER)"));
        EXPECT_TRUE(
            db()->exec("CREATE TABLE mst.settings (setting_id INTEGER, name TEXT, value TEXT, PRIMARY KEY "
                       "(setting_id, name))"));
        EXPECT_TRUE(db()->exec("INSERT INTO mst.units VALUES (1, 3)"));
    }
    void TearDown() override {
        db()->exec("DROP TABLE mst.units");
        db()->exec("DROP TABLE mst.settings");
    }

    static std::string archive(const std::string& name, const std::string& entry, const std::string& sql) {
        std::string path = app->dataFolder() + name;
        writeMasterDiff(path, entry, sql);
        return path;
    }
    // Relies on the single row from SetUp; at() throws if the table is empty or the query fails.
    static std::string cost() { return db()->getValuesForKeys("SELECT cost FROM mst.units").at(0).at(0); }
};

}  // namespace

TEST_F(MasterDiffs, StatementsEndWhereTheLibrarySaysSo) {
    // The quoted text holds a semicolon followed by a line break, so cutting the script at either
    // of them would break the REPLACE in two.
    std::string path = archive("diff_1.zip", "diff_1",
                               "UPDATE units SET cost = 5 WHERE character_id = 1;\r\n"
                               "-- a note\n"
                               "REPLACE INTO settings VALUES (1, 'NOTE', 'a;\nb');\n\n");
    app->write("other.zip", "not ours");
    EXPECT_TRUE(db()->applyDiffs());
    EXPECT_EQ(cost(), "5");
    EXPECT_EQ(db()->getValuesForKeys("SELECT value FROM mst.settings"), (Rows{{"a;\nb"}}));
    EXPECT_FALSE(File::isExist(path));
    EXPECT_TRUE(File::isExist(app->dataFolder() + "other.zip"));
    // The user schema must still accept changes after the diffs have been applied.
    EXPECT_TRUE(db()->exec("CREATE TABLE usr.answers (id INTEGER)"));
    EXPECT_TRUE(db()->exec("DROP TABLE usr.answers"));
}

TEST_F(MasterDiffs, AFullDiskOnlyPutsThemOff) {
    std::string path = archive("diff_1.zip", "diff_1", "UPDATE units SET cost = 9;");
    {
        // The block ends the shortage: once disk is destroyed, the second applyDiffs() below can
        // write again.
        const FullDisk disk;
        EXPECT_FALSE(db()->applyDiffs());
        EXPECT_EQ(db()->getLastErrorCode(), SQLITE_FULL) << "told also after the reopening";
    }
    EXPECT_EQ(cost(), "3");
    EXPECT_TRUE(db()->applyDiffs());
    EXPECT_EQ(cost(), "9");
    EXPECT_FALSE(File::isExist(path));
}

TEST_F(MasterDiffs, ChangeEverythingOrNothing) {
    const char* good = "UPDATE units SET cost = 9;";
    // Each case spoils diff_2, which stands between two good archives. A COMMIT inside it would
    // end the surrounding transaction and keep the change of diff_1, and ATTACH would reach a file
    // outside the masters.
    struct {
        const char* name;
        std::function<void()> prepare;
    } cases[] = {
        {"noise", [] { app->write("diff_2.zip", std::string(1000, '\x5a')); }},
        {"no such entry", [&] { archive("diff_2.zip", "diff_3", good); }},
        {"a failing statement", [&] { archive("diff_2.zip", "diff_2", "UPDATE unknown SET cost = 1;"); }},
        {"a commit halfway",
         [&] { archive("diff_2.zip", "diff_2", "COMMIT; UPDATE unknown SET cost = 1;"); }},
        {"another file",
         [&] { archive("diff_2.zip", "diff_2", "ATTACH '" + app->dataFolder() + "x.db' AS x KEY '';"); }},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.name);
        archive("diff_1.zip", "diff_1", good);
        row.prepare();
        std::string left = archive("diff_3.zip", "diff_3", good);
        EXPECT_FALSE(db()->applyDiffs());
        // diff_1 alone would have made this 9, so 3 proves that its change was undone as well.
        EXPECT_EQ(cost(), "3");
        EXPECT_FALSE(File::isExist(left)) << "it would be played into the next whole file";
    }
}
