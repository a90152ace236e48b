#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "tests/support/AppBox.h"

#include <thread>

using Quorvane::File;
using Quorvane::SQLiteManager;
using Rows = std::vector<SQLiteManager::Row>;

namespace {

// Opening derives three keys, so the tests of a suite share one folder and drop their tables.
class Database : public testing::Test {
protected:
    static void SetUpTestSuite() {
        app = std::make_unique<AppBox>();
        SQLiteManager::getInstance();
        ASSERT_TRUE(db()->reopen());
    }
    static void TearDownTestSuite() {
        db()->close();
        app.reset();
    }
    static SQLiteManager* db() { return SQLiteManager::getInstance(); }

    static std::unique_ptr<AppBox> app;
};
std::unique_ptr<AppBox> Database::app;

}  // namespace

TEST_F(Database, ValuesOfEveryKindComeBackAsTexts) {
    ASSERT_TRUE(db()->createTable("CREATE TABLE IF NOT EXISTS kinds (id INTEGER, a, b, c, d, e, f TEXT)"));
    EXPECT_TRUE(
        db()->replaceValues("REPLACE INTO kinds VALUES (?, ?, ?, ?, ?, ?, ?)",
                            {1, Value(), static_cast<unsigned char>(200), 5000000000LL, 0.1f, true, ""}));
    EXPECT_EQ(db()->getValuesForKeys("SELECT * FROM kinds WHERE id = ?", {1}),
              (Rows{{"1", "0", "200", "5000000000", "0.100000001490116", "1", ""}}));
    auto maps = db()->getValueMapsForKeys("SELECT a, b AS second FROM kinds WHERE e = ?", {Value(1)});
    EXPECT_TRUE(maps.empty()) << "values are compared as texts";
    maps = db()->getValueMapsForKeys("SELECT a, b AS second FROM kinds WHERE id = ?", {1});
    ASSERT_EQ(maps.size(), 1u);
    EXPECT_EQ(maps[0]["a"].asString() + maps[0]["second"].asString(), "0200");
    EXPECT_TRUE(db()->exec("DROP TABLE kinds"));
}

TEST_F(Database, OnlyTheFirstStatementRunsAndRowsAreNoSuccess) {
    EXPECT_TRUE(db()->exec("CREATE TABLE first (id INTEGER); CREATE TABLE second (id INTEGER)"));
    EXPECT_TRUE(db()->getValuesForKeys("SELECT id FROM second").empty());
    EXPECT_EQ(db()->getLastErrorCode(), 1);
    EXPECT_EQ(db()->getLastErrMsg(), "no such table: second");
    EXPECT_TRUE(db()->exec("SELECT id FROM first"));
    EXPECT_EQ(db()->getLastErrorCode(), 0);
    EXPECT_TRUE(db()->exec("INSERT INTO first VALUES (1)"));
    EXPECT_FALSE(db()->exec("SELECT id FROM first"));
    EXPECT_FALSE(db()->exec(" \n-- nothing"));
    EXPECT_TRUE(db()->exec("DROP TABLE first"));
}

TEST_F(Database, AQueryThatBreaksOffGivesNoRows) {
    EXPECT_TRUE(db()->getValuesForKeys("SELECT 1 UNION ALL SELECT abs(-9223372036854775808)").empty());
    EXPECT_EQ(db()->getLastErrorCode(), 1);
}

TEST_F(Database, AQuoteInAPathIsPartOfThePath) {
    std::string path = app->dataFolder() + "it's.db";
    EXPECT_TRUE(db()->attach(path, "extra", "key"));
    EXPECT_TRUE(db()->exec("CREATE TABLE extra.t (id INTEGER)"));
    EXPECT_GT(File::sizeOf(path), 0);
    EXPECT_TRUE(db()->exec("DETACH extra"));
}
