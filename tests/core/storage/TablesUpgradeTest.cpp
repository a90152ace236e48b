#include "Classes/models/Storage/Tables.h"
#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Storage/File.h"
#include "tests/support/Database.h"
#include "tests/support/MasterDiff.h"

#include <sqlcipher/sqlite3.h>
#include <unistd.h>

#include <filesystem>
#include <map>
#include <optional>
#include <set>

using Quorvane::File;
using Quorvane::SQLiteManager;
using Rows = std::vector<SQLiteManager::Row>;

namespace {

using Files = std::map<std::string, std::string>;  // by name

// Sees the files before every change that the library makes to them: what a process leaves that is killed
// there.
class DiskWatch {
public:
    explicit DiskWatch(std::function<void()> beforeChange) {
        before() = std::move(beforeChange);
        replace("write", call<0, ssize_t, int, const void*, size_t>);
        replace("pwrite", call<1, ssize_t, int, const void*, size_t, off_t>);
        replace("pwrite64", call<2, ssize_t, int, const void*, size_t, off_t>);
        replace("ftruncate", call<3, int, int, off_t>);
        replace("unlink", call<4, int, const char*>);
    }
    ~DiskWatch() {
        sqlite3_vfs* disk = sqlite3_vfs_find(nullptr);
        disk->xSetSystemCall(disk, nullptr, nullptr);
    }

private:
    static std::function<void()>& before() {
        static std::function<void()> function;
        return function;
    }
    template <int which, class Result, class... Arguments>
    static Result call(Arguments... arguments) {
        before()();
        return reinterpret_cast<Result (*)(Arguments...)>(original[which])(arguments...);
    }
    template <class Function>
    void replace(const char* name, Function* function) {
        sqlite3_vfs* disk = sqlite3_vfs_find(nullptr);
        original[count++] = disk->xGetSystemCall(disk, name);
        disk->xSetSystemCall(disk, name, reinterpret_cast<sqlite3_syscall_ptr>(function));
    }

    static inline sqlite3_syscall_ptr original[5];
    int count = 0;
};

class TablesUpgradeTest : public Database {
protected:
    // Hundreds of starts: in memory where there is such a folder, and with keys that are quick to derive.
    static void SetUpTestSuite() {
        if (std::filesystem::is_directory("/dev/shm")) setenv("TMPDIR", "/dev/shm", 1);
        Database::SetUpTestSuite();
        unsetenv("TMPDIR");
        setKeySteps(4);
    }
    static void TearDownTestSuite() {
        setKeySteps(64000);
        Database::TearDownTestSuite();
    }
    void SetUp() override { restore({}); }

    static void setKeySteps(int count) {
        EXPECT_TRUE(db()->exec("PRAGMA cipher_default_kdf_iter = " + std::to_string(count)));
    }
    static Rows query(const std::string& sql) { return db()->getValuesForKeys(sql); }
    static void run(std::initializer_list<const char*> statements) {
        for (const char* sql : statements)
            EXPECT_TRUE(db()->exec(sql)) << sql << ": " << db()->getLastErrMsg();
    }
    static Files files() {
        Files found;
        for (const auto& entry : std::filesystem::directory_iterator(app->dataFolder())) {
            if (entry.is_regular_file()) found[entry.path().filename()] = File::read(entry.path());
        }
        return found;
    }
    static void restore(const Files& files, bool areWhole = true) {
        db()->close();
        for (const auto& entry : std::filesystem::directory_iterator(app->dataFolder())) {
            if (entry.is_regular_file()) std::filesystem::remove(entry);
        }
        for (const auto& [name, bytes] : files) app->write(name, bytes);
        EXPECT_TRUE(db()->reopen() || !areWhole);
    }
    // As at every start.
    static void start() {
        Tables::migrateTables();
        Tables::upgradeCacheSchemaIfNecessary();
        Tables::fillupUserTablesIfNecessary();
    }
    // What a device has that wasn't started for years.
    static void makeOldFiles() {
        run({"CREATE TABLE main.versions (version INTEGER)", "INSERT INTO main.versions VALUES (5)",
             "CREATE TABLE accounts (account_id INTEGER PRIMARY KEY, password TEXT)",
             "INSERT INTO accounts VALUES (7, '')", "CREATE TABLE players (player_id INTEGER PRIMARY KEY)",
             "INSERT INTO players VALUES (7)", "CREATE TABLE secrets (value TEXT)"});
        db()->replaceValues("INSERT INTO secrets VALUES (?)", {Quorvane::BuildSettings::consistencyMarker});
        Tables::createPlayerMissions(db());
        run({"CREATE TABLE usr.versions (version INTEGER)", "INSERT INTO usr.versions VALUES (28)",
             "INSERT INTO usr.player_missions (player_mission_id, mission_id) VALUES (9, 9)",
             "CREATE TABLE player_missions_bk AS SELECT * FROM usr.player_missions",  // of an upgrade that
                                                                                      // failed
             "DELETE FROM usr.player_missions",
             "INSERT INTO usr.player_missions (player_mission_id, mission_id) VALUES (1, 1), (2, 2)",
             "CREATE TABLE usr.resource_versions (master_data_version INTEGER, localized_text_version "
             "INTEGER, "
             "foreground_dl_file_version INTEGER, background_dl_file_version INTEGER)",
             "INSERT INTO usr.resource_versions VALUES (12, 3, 40, 41)",
             "CREATE TABLE usr.temporary_store (key TEXT PRIMARY KEY, value BLOB)",
             "INSERT INTO usr.temporary_store VALUES ('BATTLE_STASHED_DATA', 'x')"});
    }
    static void expectUpgraded(const std::string& battle = "x") {
        EXPECT_EQ(query("SELECT version FROM main.versions"), (Rows{{"6"}}));
        EXPECT_EQ(query("SELECT version FROM usr.versions"), (Rows{{"29"}}));
        EXPECT_EQ(query("SELECT account_id, player_id FROM accounts, players"), (Rows{{"7", "7"}}));
        EXPECT_EQ(query("SELECT key, value FROM resource_versions ORDER BY value"),
                  (Rows{{"localized_text_version", "3"},
                        {"master_data_version", "12"},
                        {"foreground_dl_file_version", "40"},
                        {"background_dl_file_version", "41"}}));
        EXPECT_EQ(query("SELECT * FROM main.temporary_store"), (Rows{{"BATTLE_STASHED_DATA", battle}}));
        EXPECT_EQ(query("SELECT mission_id FROM usr.player_missions ORDER BY mission_id"),
                  (Rows{{"1"}, {"2"}}));
        EXPECT_EQ(query("SELECT name FROM sqlite_master WHERE name = 'player_missions_bk'"), Rows{});
        EXPECT_EQ(query("SELECT name FROM sqlite_master WHERE type = 'table'").size(), 13u);
        EXPECT_TRUE(Tables::isConsistent());
    }
};

}  // namespace

TEST_F(TablesUpgradeTest, NothingIsLostWhereverTheProcessIsKilled) {
    makeOldFiles();
    std::set<Files> states;
    {
        DiskWatch watch([&] { states.insert(files()); });
        start();
    }
    expectUpgraded();
    EXPECT_GT(states.size(), 100u);
    for (const Files& state : states) {
        restore(state);
        start();
        expectUpgraded();
        if (HasFailure()) break;
    }
}

TEST_F(TablesUpgradeTest, AFullDiskOnlyPutsTheUpgradeOff) {
    makeOldFiles();
    const std::string battle(200000, 'x');
    db()->replaceValues("REPLACE INTO usr.temporary_store VALUES ('BATTLE_STASHED_DATA', ?)", {battle});
    Files old = files();
    int pages = std::stoi(query("PRAGMA main.page_count").at(0).at(0)), putOff = 0;
    for (int more : {0, 1, 2, 3, 5, 8, 12, 16, 20, 30, 40, 48, 52, 56, 60, 70, 80}) {
        SCOPED_TRACE(more);
        restore(old);
        query("PRAGMA main.max_page_count = " + std::to_string(pages + more));
        start();
        putOff += Tables::shouldUpdateCacheSchema();
        restore(files());
        start();
        expectUpgraded(battle);
    }
    EXPECT_GT(putOff, 5);
}

TEST_F(TablesUpgradeTest, ADamagedCacheIsMadeAnew) {
    ASSERT_TRUE(Tables::createUserTables() && Tables::createCacheTables());
    for (int i = 0; i < 300; ++i) {
        db()->replaceValues("INSERT INTO usr.folders (folder_unit_no, character_id) VALUES (?, ?)", {i, i});
    }
    const Files whole = files();
    const std::string& cache = whole.at("Osmeric.db");
    constexpr std::size_t kPage = 4096;
    for (std::size_t page = 1; page < cache.size() / kPage; page += 7) {
        SCOPED_TRACE(page);
        Files damaged = whole;
        damaged["Osmeric.db"][page * kPage + 100] ^= 1;
        restore(damaged, false);
        start();
        restore(files());
        EXPECT_TRUE(db()->exec("DELETE FROM usr.folders")) << db()->getLastErrMsg();
        EXPECT_EQ(query("PRAGMA usr.quick_check"), (Rows{{"ok"}}));
    }
}

// The account and the battle outlive a damaged page, and so they do a process that is killed while the file
// is made anew, and a full device.
TEST_F(TablesUpgradeTest, ADamagedMainFileIsMadeAnewWithWhatCanBeRead) {
    constexpr std::size_t kPage = 1024;
    constexpr int kFiles = 150, kMostOnAPage = 80;
    ASSERT_TRUE(Tables::createUserTables() && Tables::createCacheTables());
    run({"INSERT INTO accounts VALUES (7, 'secret')", "INSERT INTO players VALUES (7)"});
    for (const char* key : {"before", "BATTLE_STASHED_DATA", "after"})
        db()->replaceValues("INSERT INTO temporary_store VALUES (?, ?)", {key, std::string(5000, 'x')});
    for (int i = 0; i < kFiles; ++i)
        db()->replaceValues("INSERT INTO download_resources VALUES (?, 'http', 1)", {std::to_string(i)});
    EXPECT_FALSE(Tables::repairUserTables()) << "it is whole";
    const Files whole = files();
    const std::size_t pages = whole.at("Vantrel.db").size() / kPage;
    std::size_t repaired = 0, lostTables = 0;
    std::set<Files> states;
    for (std::size_t page = 1; page < pages; ++page) {
        SCOPED_TRACE(page);
        Files damaged = whole;
        damaged["Vantrel.db"][page * kPage + 100] ^= 4;
        restore(damaged, false);
        const bool isNeeded =
            query("SELECT password FROM accounts").empty() || query("SELECT * FROM players").empty();
        if (repaired == 0) {
            const FullDisk disk;
            EXPECT_FALSE(Tables::repairUserTables());
        }
        EXPECT_EQ(files().at("Vantrel.db"), damaged["Vantrel.db"]);
        {
            std::optional<DiskWatch> watch;
            if (repaired == 0) watch.emplace([&] { states.insert(files()); });
            if (Tables::repairUserTables() == isNeeded) ADD_FAILURE() << "account readable: " << !isNeeded;
        }
        if (isNeeded) {
            EXPECT_EQ(files().at("Vantrel.db"), damaged["Vantrel.db"]);
            continue;
        }
        ++repaired;
        restore(files());
        EXPECT_EQ(query("PRAGMA main.quick_check"), (Rows{{"ok"}}));
        EXPECT_EQ(query("SELECT account_id, password, player_id FROM accounts, players"),
                  (Rows{{"7", "secret", "7"}}));
        EXPECT_TRUE(Tables::isConsistent());
        const std::size_t entries = query("SELECT 1 FROM temporary_store").size();
        const std::size_t listed = query("SELECT 1 FROM download_resources").size();
        lostTables += entries == 0 || listed == 0;
        EXPECT_TRUE(entries == 0 || entries >= 2) << entries;
        EXPECT_EQ(query("SELECT 1 FROM temporary_store WHERE length(value) = 5000").size(), entries);
        EXPECT_TRUE(listed == 0 || listed >= kFiles - kMostOnAPage) << listed;
        run({"REPLACE INTO temporary_store VALUES ('BATTLE_STASHED_DATA', 'the next')"});
        if (HasFailure()) break;
    }
    EXPECT_GT(repaired, pages / 2);
    EXPECT_EQ(lostTables, 2u) << "each by its first page";
    EXPECT_GT(states.size(), 10u);
    for (const Files& state : states) {
        restore(state, false);
        Tables::repairUserTables();
        EXPECT_EQ(query("SELECT account_id, player_id FROM accounts, players"), (Rows{{"7", "7"}}));
        EXPECT_EQ(query("PRAGMA main.quick_check"), (Rows{{"ok"}}));
        if (HasFailure()) break;
    }
}

// Of what was written last, one page never reached the disk: the index lacks a key that its table has.
TEST_F(TablesUpgradeTest, AMainFileWithAKeyTwiceIsMadeAnewWithTheLaterRow) {
    constexpr std::size_t kPage = 1024;
    ASSERT_TRUE(Tables::createUserTables() && Tables::createCacheTables());
    run({"INSERT INTO accounts VALUES (7, 'secret')", "INSERT INTO players VALUES (7)"});
    db()->replaceValues("INSERT INTO temporary_store VALUES ('long', ?)", {std::string(5000, 'x')});
    const std::size_t index = std::stoul(
        query("SELECT rootpage FROM sqlite_master WHERE name = 'sqlite_autoindex_temporary_store_1'")[0][0]);
    const std::string before = files().at("Vantrel.db").substr((index - 1) * kPage, kPage);
    run({"REPLACE INTO temporary_store VALUES ('BATTLE_STASHED_DATA', 'old')"});
    Files damaged = files();
    damaged["Vantrel.db"].replace((index - 1) * kPage, kPage, before);
    restore(damaged);
    run({"REPLACE INTO temporary_store VALUES ('BATTLE_STASHED_DATA', 'new')"});
    damaged = files();
    damaged["Vantrel.db"][damaged["Vantrel.db"].size() - 500] ^= 4;
    restore(damaged, false);
    EXPECT_TRUE(Tables::repairUserTables());
    EXPECT_EQ(query("SELECT value FROM temporary_store WHERE key > 'A' AND key < 'C'"), (Rows{{"new"}}));
}

TEST_F(TablesUpgradeTest, WhatAKilledTransactionOverSeveralFilesLeavesGoesAway) {
    ASSERT_TRUE(Tables::createUserTables() && Tables::createCacheTables());
    std::set<Files> states;
    {
        DiskWatch watch([&] { states.insert(files()); });
        ASSERT_TRUE(db()->beginTransaction());
        run({"INSERT INTO resource_versions VALUES ('master_data_version', 12)",
             "INSERT INTO usr.decks (deck_no) VALUES (1)"});
        ASSERT_TRUE(db()->commit());
    }
    std::size_t withJournal = 0;
    for (const Files& state : states) {
        restore(state);
        for (const auto& file : state) withJournal += file.first.find("-mj") != std::string::npos;
        for (const auto& file : files()) EXPECT_EQ(file.first.find("-mj"), std::string::npos) << file.first;
        EXPECT_EQ(query("SELECT * FROM resource_versions").size(), query("SELECT * FROM usr.decks").size());
    }
    EXPECT_GT(withJournal, 0u);
}

TEST_F(TablesUpgradeTest, FormerDownloadsBecomeTables) {
    makeOldFiles();
    db()->replaceValues(
        "INSERT INTO usr.temporary_store VALUES (?, ?), (?, ?), (?, ?)",
        {"DOWNLOAD_FILE_VERSIONS",
         R"({"/data/images/Units/Unit0001.png": "http://a/1", "/data/images/BGM/b.cks": "http://a/2"})",
         "INCOMPLETE_DOWNLOAD_FILES", R"({"http://a/2": true})", "UNIT_RESOLUTION_SETTINGS",
         R"({"1": true, "2": false})"});
    start();
    EXPECT_EQ(query("SELECT short_path, url, size FROM download_resources ORDER BY url"),
              (Rows{{"Units/Unit0001.png", "http://a/1", "0"}, {"BGM/b.cks", "http://a/2", "0"}}));
    EXPECT_EQ(query("SELECT * FROM download_resource_statuses"), (Rows{{"Units/Unit0001.png", "1"}}));
    EXPECT_EQ(query("SELECT * FROM high_resolution_settings"), (Rows{{"Units/Unit0001.png", "1"}}));
}

TEST_F(TablesUpgradeTest, CurrentFilesStayAsTheyAre) {
    EXPECT_FALSE(Tables::isConsistent());
    ASSERT_TRUE(Tables::createUserTables() && Tables::createCacheTables());
    run({"INSERT INTO resource_versions VALUES ('master_data_version', 12)",
         "INSERT INTO usr.decks (deck_no) VALUES (1)"});
    Files before = files();
    start();
    EXPECT_TRUE(files() == before);
    EXPECT_TRUE(Tables::isConsistent());

    // A former layout under the current version.
    run({"DROP TABLE resource_versions", "CREATE TABLE resource_versions (master_data_version INTEGER)"});
    start();
    run({"INSERT INTO resource_versions VALUES ('master_data_version', 12)"});

    run({"UPDATE secrets SET value = 'another build'", "INSERT INTO secrets VALUES ('tessarune-dev-01')"});
    EXPECT_FALSE(Tables::isConsistent());
}

TEST_F(TablesUpgradeTest, AMasterFileWithTooFewTablesIsBroken) {
    std::filesystem::remove(SQLiteManager::getMasterDataPath());
    EXPECT_TRUE(Tables::isBroken());
    EXPECT_TRUE(Tables::createMasters());
    EXPECT_FALSE(Tables::isBroken());
    Rows tables = query("SELECT name FROM mst.sqlite_master WHERE type = 'table'");
    for (std::size_t i = 188; i < tables.size(); ++i) db()->exec("DROP TABLE mst." + tables[i][0]);
    EXPECT_FALSE(Tables::isBroken());
    db()->exec("DROP TABLE mst." + tables[0][0]);
    EXPECT_TRUE(Tables::isBroken());
}

TEST_F(TablesUpgradeTest, AMasterFileWithADamagedPageIsBroken) {
    ASSERT_TRUE(Tables::createMasters());
    Files damaged = files();
    std::string& masters = damaged["talvek_mst.db"];
    masters[masters.size() - 500] ^= 4;
    restore(damaged, false);
    EXPECT_TRUE(Tables::isBroken());
}

// Each table as an old version had it, before all that the schema can have gained since.
TEST_F(TablesUpgradeTest, StoredTablesGetTheColumnsThatTheyLack) {
    ASSERT_TRUE(Tables::createUserTables() && Tables::createCacheTables());
    std::map<std::string, std::set<std::string>> columns;
    auto readColumns = [](const std::string& table) {
        std::set<std::string> names;
        for (const auto& row : query("PRAGMA table_info(" + table + ")")) names.insert(row[1]);
        return names;
    };
    for (const auto& row : query("SELECT name FROM sqlite_master WHERE type = 'table'")) {
        const std::string& table = row[0];
        if (table == "versions" || table == "secrets") continue;
        columns[table] = readColumns(table);
        std::string key;
        for (const auto& column : query("PRAGMA table_info(" + table + ")"))
            if (column[5] != "0") key += (key.empty() ? "" : ", ") + column[1];
        ASSERT_TRUE(db()->exec("DROP TABLE " + table));
        ASSERT_TRUE(db()->exec("CREATE TABLE " + table + " (" + key + ", PRIMARY KEY (" + key + "))"));
        ASSERT_TRUE(db()->exec("INSERT INTO " + table + " DEFAULT VALUES"));
    }
    run({"UPDATE main.versions SET version = 5", "UPDATE usr.versions SET version = 28",
         "DROP TABLE usr.player_missions",
         "CREATE TABLE usr.player_missions (player_mission_id INTEGER PRIMARY KEY, mission_id INTEGER)",
         "INSERT INTO usr.player_missions VALUES (1, 1), (2, 2)"});
    start();
    EXPECT_FALSE(Tables::shouldUpdateUserTables() || Tables::shouldUpdateCacheSchema());
    for (const auto& [table, names] : columns) {
        EXPECT_EQ(readColumns(table), names) << table;
        EXPECT_EQ(query("SELECT * FROM " + table).size(), 1u) << table;
    }
    EXPECT_EQ(query("SELECT mission_id FROM usr.player_missions"), (Rows{{"1"}, {"2"}}));
}
