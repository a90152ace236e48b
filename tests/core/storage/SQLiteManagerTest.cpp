/*
 * Exercises the SQLite wrapper through the connection that the Database fixture supplies: how
 * values are bound and read back, which results count as success, how threads share a transaction,
 * and how files are opened, keyed, dropped and converted. Queries return rows of texts, and an
 * empty result can mean either no rows or an error, so many tests look at the last error code as
 * well. Tests that close the connection, damage a file or open another one end with reopen(), and
 * tables made on the way are dropped, so that the next test finds the usual state.
 */
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "tests/support/Database.h"

#include <thread>

using Quorvane::File;
using Quorvane::SQLiteManager;
using Rows = std::vector<SQLiteManager::Row>;

namespace {

class SQLiteManagerTest : public Database {};

}  // namespace

TEST_F(SQLiteManagerTest, ValuesOfEveryKindComeBackAsTexts) {
    // Columns a to e have no declared type, so SQLite stores what is bound without converting it.
    ASSERT_TRUE(db()->createTable("CREATE TABLE IF NOT EXISTS kinds (id INTEGER, a, b, c, d, e, f TEXT)"));
    EXPECT_TRUE(
        db()->replaceValues("REPLACE INTO kinds VALUES (?, ?, ?, ?, ?, ?, ?)",
                            {1, Value(), static_cast<unsigned char>(200), 5000000000LL, 0.1f, true, ""}));
    // NULL is read as "0", the unsigned char as a number and not a character, and 5000000000 shows
    // that 64 bits survive. 0.1f is widened to a double, which makes its rounding error visible in
    // 15 digits.
    EXPECT_EQ(db()->getValuesForKeys("SELECT * FROM kinds WHERE id = ?", {1}),
              (Rows{{"1", "0", "200", "5000000000", "0.100000001490116", "1", ""}}));
    // The id column is INTEGER, so SQLite converts the bound text "1" before comparing. Column e
    // has no type, so its number 1 does not equal that text.
    auto maps = db()->getValueMapsForKeys("SELECT a, b AS second FROM kinds WHERE e = ?", {Value(1)});
    EXPECT_TRUE(maps.empty()) << "values are compared as texts";
    maps = db()->getValueMapsForKeys("SELECT a, b AS second FROM kinds WHERE id = ?", {1});
    ASSERT_EQ(maps.size(), 1u);
    EXPECT_EQ(maps[0]["a"].asString() + maps[0]["second"].asString(), "0200");
    EXPECT_TRUE(db()->exec("DROP TABLE kinds"));
}

TEST_F(SQLiteManagerTest, OnlyTheFirstStatementRunsAndRowsAreNoSuccess) {
    EXPECT_TRUE(db()->exec("CREATE TABLE first (id INTEGER); CREATE TABLE second (id INTEGER)"));
    EXPECT_TRUE(db()->getValuesForKeys("SELECT id FROM second").empty());
    // 1 is SQLITE_ERROR, the general code that a missing table gives.
    EXPECT_EQ(db()->getLastErrorCode(), 1);
    EXPECT_EQ(db()->getLastErrMsg(), "no such table: second");
    // exec() succeeds only when the statement runs to its end at the first step. An empty table
    // does that; after the INSERT below, the same SELECT delivers a row first and counts as a
    // failure.
    EXPECT_TRUE(db()->exec("SELECT id FROM first"));
    EXPECT_EQ(db()->getLastErrorCode(), 0);
    EXPECT_TRUE(db()->exec("INSERT INTO first VALUES (1)"));
    EXPECT_FALSE(db()->exec("SELECT id FROM first"));
    // Blanks and a comment compile to no statement at all, which is not a success either.
    EXPECT_FALSE(db()->exec(" \n-- nothing"));
    EXPECT_TRUE(db()->exec("DROP TABLE first"));
}

TEST_F(SQLiteManagerTest, AQueryThatBreaksOffGivesNoRows) {
    // The first half delivers a row before abs() overflows, as the smallest 64-bit integer has no
    // positive counterpart. That row must be thrown away, or a broken result would look complete.
    EXPECT_TRUE(db()->getValuesForKeys("SELECT 1 UNION ALL SELECT abs(-9223372036854775808)").empty());
    EXPECT_EQ(db()->getLastErrorCode(), 1);
}

TEST_F(SQLiteManagerTest, AQuoteInAPathIsPartOfThePath) {
    // Inside an SQL string the quote has to be doubled, otherwise it would end the path early.
    std::string path = app->dataFolder() + "it's.db";
    EXPECT_TRUE(db()->attach(path, "extra", "key"));
    EXPECT_TRUE(db()->exec("CREATE TABLE extra.t (id INTEGER)"));
    // The size proves that the table went into the file of exactly this name.
    EXPECT_GT(File::sizeOf(path), 0);
    EXPECT_TRUE(db()->exec("DETACH extra"));
}

TEST_F(SQLiteManagerTest, OtherThreadsWriteAfterTheTransactionButReadMeanwhile) {
    ASSERT_TRUE(db()->exec("CREATE TABLE turns (id INTEGER)"));
    ASSERT_TRUE(db()->beginTransaction());
    ASSERT_TRUE(db()->exec("INSERT INTO turns VALUES (1)"));
    std::atomic<int> rowsSeen{0};
    // Both threads use one connection, so the reader sees row 1 before it is committed. The loop
    // below waits for that and would not end if reading blocked during a transaction.
    std::thread other([&] {
        rowsSeen = static_cast<int>(db()->getValuesForKeys("SELECT id FROM turns").size());
        // Has to wait until the rollback. Had it run earlier, row 2 would have vanished together
        // with row 1.
        EXPECT_TRUE(db()->exec("INSERT INTO turns VALUES (2)"));
    });
    while (!rowsSeen) std::this_thread::yield();
    // A second begin on the same thread is refused and does not nest; the first transaction stays
    // open for the rollback.
    EXPECT_FALSE(db()->beginTransaction());
    EXPECT_TRUE(db()->rollback());
    other.join();
    EXPECT_EQ(db()->getValuesForKeys("SELECT id FROM turns"), (Rows{{"2"}}));
    EXPECT_FALSE(db()->commit());
    EXPECT_TRUE(db()->exec("DROP TABLE turns"));
}

TEST_F(SQLiteManagerTest, ATransactionThatTheLibraryUndidStoresNoSecondHalf) {
    ASSERT_TRUE(db()->exec("CREATE TABLE halves (id INTEGER PRIMARY KEY)"));
    ASSERT_TRUE(db()->beginTransaction());
    EXPECT_TRUE(db()->exec("INSERT INTO halves VALUES (1)"));
    // The conflict makes SQLite end the transaction by itself, which takes row 1 away.
    EXPECT_FALSE(db()->exec("INSERT OR ROLLBACK INTO halves VALUES (1)"));  // as a full disk does
    // With no transaction left, SQLite would store this row on its own at once. It must be refused
    // until the caller has learned from commit() that the transaction failed.
    EXPECT_FALSE(db()->exec("INSERT INTO halves VALUES (2)"));
    EXPECT_FALSE(db()->commit());
    EXPECT_TRUE(db()->getValuesForKeys("SELECT id FROM halves").empty());
    EXPECT_TRUE(db()->exec("DROP TABLE halves"));
}

// One connection for two threads: nothing may be lost, mixed up or stored by halves.
TEST_F(SQLiteManagerTest, ABackupIsWrittenWhileTheGameSavesAndReopens) {
    ASSERT_TRUE(db()->exec("CREATE TABLE saves (name TEXT PRIMARY KEY, value INTEGER)"));
    const char* save = "REPLACE INTO saves VALUES (?, ?)";
    std::atomic<int> failures{0};
    // Called from both threads, which is why the counter is atomic.
    auto check = [&](bool isFine) { failures += isFine ? 0 : 1; };
    std::thread worker([&] {
        for (int i = 1; i <= 200; ++i) {
            check(db()->beginTransaction());
            check(db()->replaceValues(save, {"backup", i}));
            check(db()->commit());
        }
    });
    for (int i = 1; i <= 200; ++i) {
        check(db()->beginTransaction());
        check(db()->replaceValues(save, {"first", i}));
        check(db()->replaceValues(save, {"second", i}));
        check(db()->commit());
        // Happens at 50, 100, 150 and 200, when the worker may be inside a transaction. Reopening
        // must wait for it, or its row would be lost and its commit would fail.
        if (i % 50 == 0) check(db()->reopen());
    }
    worker.join();
    EXPECT_EQ(failures, 0);
    // Opening once more makes the query below read what has reached the file.
    EXPECT_TRUE(db()->reopen());
    EXPECT_EQ(db()->getValuesForKeys("SELECT name, value FROM saves ORDER BY name"),
              (Rows{{"backup", "200"}, {"first", "200"}, {"second", "200"}}));
    EXPECT_TRUE(db()->exec("DROP TABLE saves"));
}

TEST_F(SQLiteManagerTest, KeptStatementsFollowChangesOfTheirTables) {
    ASSERT_TRUE(db()->exec("CREATE TABLE changing (id INTEGER)"));
    ASSERT_TRUE(db()->replaceValues("INSERT INTO changing VALUES (?)", {5}));
    EXPECT_EQ(db()->getValuesForKeys("SELECT * FROM changing"), (Rows{{"5"}}));
    ASSERT_TRUE(db()->exec("ALTER TABLE changing ADD COLUMN name TEXT"));
    // The same text was run before the table grew, so a kept statement has to be compiled again to
    // give two columns. The new column is NULL in the old row, read as "0".
    EXPECT_EQ(db()->getValuesForKeys("SELECT * FROM changing"), (Rows{{"5", "0"}}));
    // Fewer values than the last time: the rest is NULL, not what was bound before.
    ASSERT_TRUE(db()->replaceValues("INSERT INTO changing VALUES (?, ?)", {6, "x"}));
    ASSERT_TRUE(db()->replaceValues("INSERT INTO changing VALUES (?, ?)", {7}));
    EXPECT_EQ(db()->getValuesForKeys("SELECT name FROM changing WHERE id = ?", {7}), (Rows{{"0"}}));
    EXPECT_TRUE(db()->exec("DROP TABLE changing"));
}

TEST_F(SQLiteManagerTest, WhatAKilledProcessLeftDoesNotSpoilTheNextFile) {
    std::string path = SQLiteManager::getCacheDataPath();
    ASSERT_TRUE(db()->exec("CREATE TABLE usr.old (id INTEGER)"));
    ASSERT_TRUE(db()->close());
    // Stands in for the journal of an interrupted write. SQLite could try to play such a leftover
    // back into a new file of the same name.
    File::write(path + "-journal", File::read(path));
    EXPECT_TRUE(SQLiteManager::dropDatabase(path));
    EXPECT_FALSE(File::isExist(path + "-journal"));
    // The file is gone already, and dropping nothing is reported as false.
    EXPECT_FALSE(SQLiteManager::dropDatabase(path));
    // This query has no rows, so it would succeed on an open connection; only the closed one makes
    // it fail.
    EXPECT_FALSE(db()->exec("SELECT 1 WHERE 0"));
    EXPECT_NE(db()->getLastErrorCode(), 0) << "closed";
    EXPECT_TRUE(db()->reopen());
    EXPECT_TRUE(db()->getValuesForKeys("SELECT * FROM usr.old").empty());
}

TEST_F(SQLiteManagerTest, ADamagedFileIsReportedAndLeftAlone) {
    // The good bytes are kept in memory and written back at the end, as later tests need the user
    // file.
    std::string path = SQLiteManager::getUserDataPath(), good = File::read(path);
    std::string noise(4096, '\0');
    unsigned state = 1;
    // A fixed seed gives the same noise on every run. Unsigned arithmetic wraps by definition, and
    // the shift takes the top 8 of 32 bits.
    for (char& byte : noise) byte = static_cast<char>((state = state * 1664525 + 1013904223) >> 24);
    db()->close();
    File::write(path, noise);
    EXPECT_FALSE(db()->reopen());
    EXPECT_TRUE(db()->getValuesForKeys("SELECT account_id FROM accounts").empty());
    // 26 is SQLITE_NOTADB, clearly different from the 1 of a missing table.
    EXPECT_EQ(db()->getLastErrorCode(), 26);
    db()->close();
    // A failed opening must not repair, replace or empty the file, since the player's data may
    // still be in it.
    EXPECT_EQ(File::read(path), noise);
    File::write(path, good);
    EXPECT_TRUE(db()->reopen());
}

TEST_F(SQLiteManagerTest, AFileThatCannotBeOpenedIsAnErrorToo) {
    EXPECT_FALSE(db()->reopen(app->dataFolder() + "no such folder/main.db"));
    EXPECT_FALSE(db()->exec("CREATE TABLE lost (id)"));
    EXPECT_TRUE(db()->getValuesForKeys("SELECT account_id FROM accounts").empty());
    EXPECT_GT(db()->getLastErrorCode(), 1) << "a missing table would mean a new player";
    EXPECT_FALSE(db()->beginTransaction());
    EXPECT_TRUE(db()->reopen());
}

TEST_F(SQLiteManagerTest, ThePassphraseOpensWhatTheDerivedKeyHasMadeAndTheOtherWayRound) {
    // One file is made after reopen() and read after open() with authorize(), the other the
    // opposite way. Both ways must lead to the same key, or files written by one could not be read
    // by the other.
    const std::string own = app->dataFolder() + "own.db", foreign = app->dataFolder() + "foreign.db";
    ASSERT_TRUE(db()->reopen(own));
    ASSERT_TRUE(db()->exec("CREATE TABLE kept (id INTEGER)"));
    db()->open(own);
    db()->authorize();
    EXPECT_TRUE(db()->exec("SELECT id FROM kept"));

    db()->open(foreign);
    db()->authorize();
    ASSERT_TRUE(db()->exec("CREATE TABLE kept (id INTEGER)"));
    EXPECT_TRUE(db()->reopen(foreign));
    EXPECT_TRUE(db()->exec("SELECT id FROM kept"));
    EXPECT_TRUE(db()->reopen());
}

TEST_F(SQLiteManagerTest, AFileOfTheFormerCipherIsTurnedIntoTheCurrentOne) {
    std::string path = app->dataFolder() + "former.db";
    auto* writer = SQLiteManager::create();
    writer->open(path);
    writer->authorize();
    // Changes the rounds of key derivation after the key is set and before the first table is
    // written, so the whole file is made with a key that the usual settings do not arrive at.
    writer->exec("PRAGMA kdf_iter = 4000");
    EXPECT_TRUE(writer->exec("CREATE TABLE kept (id INTEGER)"));
    writer->close();

    EXPECT_FALSE(db()->reopen(path));
    EXPECT_EQ(db()->getLastErrorCode(), 26);
    // reopen() cannot read such a file, so the conversion starts from a plain open() and
    // authorize().
    db()->open(path);
    db()->authorize();
    EXPECT_TRUE(db()->migrateCipher());
    EXPECT_TRUE(db()->exec("SELECT id FROM kept"));
    // Opened a second time, the file has the current cipher already, and migrateCipher() must
    // report that as success too.
    db()->open(path);
    db()->authorize();
    EXPECT_TRUE(db()->migrateCipher()) << "there is nothing to do";
    EXPECT_TRUE(db()->exec("SELECT id FROM kept"));
    EXPECT_TRUE(db()->reopen());
}
