#include "Classes/models/Storage/Tables.h"
#include "libs/Quorvane/Application/BuildSettings.h"
#include "tests/support/Database.h"

#include <algorithm>

using Rows = std::vector<Quorvane::SQLiteManager::Row>;

namespace {

class TablesTest : public Database {
protected:
    static Rows query(const std::string& sql) { return db()->getValuesForKeys(sql); }
    static std::vector<std::string> columnsOf(const std::string& sql) {
        std::vector<std::string> names;
        for (const auto& row : query(sql)) names.push_back(row[1]);
        return names;
    }
};

}  // namespace

TEST_F(TablesTest, AFreshDeviceGetsEveryTable) {
    EXPECT_TRUE(Tables::createAll());
    auto count = [](const std::string& schema) {
        return query("SELECT name FROM " + schema + ".sqlite_master WHERE type = 'table'").size();
    };
    EXPECT_EQ(count("main"), 13u);
    EXPECT_EQ(count("usr"), 29u);
    EXPECT_EQ(count("mst"), 223u);
    // Some models leave out the schema: only one table may answer then.
    EXPECT_EQ(query("SELECT name FROM mst.sqlite_master WHERE type = 'table' AND name IN (SELECT name FROM "
                    "main.sqlite_master UNION SELECT name FROM usr.sqlite_master)"),
              Rows{});
    // Names that are also words of the language.
    EXPECT_EQ(columnsOf("PRAGMA mst.table_info(gacha_layouts)"),
              (std::vector<std::string>{"gacha_schedule_id", "gacha_id", "order", "priority"}));
    EXPECT_TRUE(db()->exec("INSERT INTO mst.quest_additional_bonuses (quest_id, \"group\") VALUES (1, 'a')"));

    EXPECT_FALSE(Tables::createMasters()) << "the loading page's table exists already";
    EXPECT_TRUE(Tables::createUserTables());
    EXPECT_EQ(query("SELECT version FROM main.versions"), (Rows{{"6"}}));
    EXPECT_TRUE(Tables::createCacheTables());
    EXPECT_EQ(query("SELECT version FROM usr.versions"), (Rows{{"29"}, {"29"}}));
    EXPECT_EQ(query("SELECT * FROM mst.quest_additional_bonuses").size(), 1u);
}
