// A player's 5,000 units beside 4,000 characters of master data: through the game's connection, and through
// the plain library with statements prepared once by hand.
#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Files.h"
#include "tests/support/TempFolder.h"

#include <benchmark/benchmark.h>
#include <sqlcipher/sqlite3.h>

#include <cstdlib>
#include <cstring>
#include <filesystem>

using Quorvane::SQLiteManager;

namespace {

// Times reading, writing and reopening keyed databases, once through SQLiteManager and once with
// direct library calls. database() fills two tables on its first call and hands out the manager;
// prepare() relies on it and then opens a second connection to the same files, which the plain
// statements share. Both sides use the same SQL texts, and the writers replace rows with equal
// ones, so the tables keep their content and the benchmarks do not depend on their order.
constexpr int kUnits = 5000, kCharacters = 4000, kColumns = 20;
const std::string kJoin = "SELECT * FROM usr.owned AS o INNER JOIN mst.characters AS c ON c.c0 = o.c1";
// Must stay below kJoin, since constants of one file are initialised in the order of their
// definition.
const std::string kOneUnit = kJoin + " WHERE o.c0 = ?";

// One mark and 19 more make the 20 columns. REPLACE overwrites a row with the same primary key, so
// the statement can run again and again over the same ids.
std::string insertInto(const std::string& table) {
    std::string marks = "?";
    for (int i = 1; i < kColumns; ++i) marks += ", ?";
    return "REPLACE INTO " + table + " VALUES (" + marks + ")";
}

ValueVector unit(int id) {
    // The second column names the character: unit 4,321 has character 321, so units from 4,000 on
    // share theirs with earlier ones.
    ValueVector row{id, id % kCharacters};
    // Columns 7 and 14 hold text and the rest numbers, so both kinds are stored and read.
    for (int i = 2; i < kColumns; ++i) row.push_back(i % 7 ? Value(id * i) : Value("2017-04-01 15:00:00"));
    return row;
}

SQLiteManager* openFilled() {
    // Static, so that the files outlast this function and serve the later benchmarks too.
    static TempFolder folder;
    SQLiteManager* db = SQLiteManager::getInstance();
    db->reopen();  // another benchmark may have used it
    db->beginTransaction();
    for (const char* table : {"usr.owned", "mst.characters"}) {
        // In SQLite such a column is the row's own key, so the join and the search for one unit
        // need no further index.
        std::string columns = "c0 INTEGER PRIMARY KEY";
        for (int i = 1; i < kColumns; ++i) columns += ", c" + std::to_string(i);
        db->createTable("CREATE TABLE " + std::string(table) + " (" + columns + ")");
        for (int id = 0; id < kUnits; ++id) db->replaceValues(insertInto(table), unit(id));
    }
    db->commit();
    db->reopen();  // else nobody but the connection that wrote master data could read them
    return db;
}

SQLiteManager* database() {
    // Filled by whichever benchmark asks first; later calls only return the pointer.
    static SQLiteManager* opened = openFilled();
    return opened;
}

sqlite3* openPlain() {
    const char* key = Quorvane::BuildSettings::databaseKey;
    sqlite3* connection = nullptr;
    sqlite3_open(SQLiteManager::getUserDataPath().c_str(), &connection);
    // The key has to be given right after opening, before anything is read from the file.
    sqlite3_key(connection, key, static_cast<int>(std::strlen(key)));
    // Each attached file needs its key in its own statement. The schema names mst and usr must be
    // those in kJoin, so that one SQL text serves both connections.
    std::string attach = "ATTACH '" + SQLiteManager::getMasterDataPath() + "' AS mst KEY '" + key + "'";
    sqlite3_exec(connection, attach.c_str(), nullptr, nullptr, nullptr);
    attach = "ATTACH '" + SQLiteManager::getCacheDataPath() + "' AS usr KEY '" + key + "'";
    sqlite3_exec(connection, attach.c_str(), nullptr, nullptr, nullptr);
    return connection;
}

sqlite3_stmt* prepare(const std::string& sql) {
    // Comes before openPlain, so that the tables are already filled when the second connection
    // opens the files.
    database();
    // One connection for all prepared statements; the callers finalize their statements and leave
    // it open.
    static sqlite3* plain = openPlain();
    sqlite3_stmt* statement = nullptr;
    sqlite3_prepare_v2(plain, sql.c_str(), -1, &statement, nullptr);
    return statement;
}

int readPlain(sqlite3_stmt* statement) {
    int rows = 0;
    for (; sqlite3_step(statement) == SQLITE_ROW; ++rows) {
        // The join returns the columns of both tables, 40 in a row, and each is fetched because
        // the manager's side delivers whole rows as well.
        for (int i = 0; i < 2 * kColumns; ++i) benchmark::DoNotOptimize(sqlite3_column_text(statement, i));
    }
    // Needed before the next run: SQLite refuses to bind values to a statement that has been
    // stepped and not reset.
    sqlite3_reset(statement);
    return rows;
}

void readAllUnits(benchmark::State& state) {
    SQLiteManager* db = database();
    for (auto _ : state) {
        // Each unit finds exactly one character, so the join has as many rows as there are units.
        if (db->getValuesForKeys(kJoin).size() != kUnits) state.SkipWithError("rows are missing");
    }
}
BENCHMARK(readAllUnits)->Unit(benchmark::kMillisecond);

void readAllUnitsPlain(benchmark::State& state) {
    sqlite3_stmt* statement = prepare(kJoin);
    for (auto _ : state) {
        if (readPlain(statement) != kUnits) state.SkipWithError("rows are missing");
    }
    sqlite3_finalize(statement);
}
BENCHMARK(readAllUnitsPlain)->Unit(benchmark::kMillisecond);

void readOneUnit(benchmark::State& state) {
    SQLiteManager* db = database();
    int id = 0;
    // Asks for ids 1, 2 and so on up to 4,999, then 0, so successive passes read different units
    // that all exist.
    for (auto _ : state) benchmark::DoNotOptimize(db->getValuesForKeys(kOneUnit, {++id % kUnits}));
}
BENCHMARK(readOneUnit)->Unit(benchmark::kMicrosecond);

void readOneUnitPlain(benchmark::State& state) {
    sqlite3_stmt* statement = prepare(kOneUnit);
    int id = 0;
    for (auto _ : state) {
        sqlite3_bind_int(statement, 1, ++id % kUnits);
        readPlain(statement);
    }
    sqlite3_finalize(statement);
}
BENCHMARK(readOneUnitPlain)->Unit(benchmark::kMicrosecond);

std::vector<ValueVector> allUnits() {
    std::vector<ValueVector> rows;
    for (int id = 0; id < kUnits; ++id) rows.push_back(unit(id));
    return rows;
}

void writeAllUnits(benchmark::State& state) {
    SQLiteManager* db = database();
    std::string sql = insertInto("usr.owned");
    // Built ahead of the loop, so that making the values is not timed.
    std::vector<ValueVector> rows = allUnits();
    for (auto _ : state) {
        db->beginTransaction();
        for (const ValueVector& row : rows) db->replaceValues(sql, row);
        // The commit belongs to the pass, and its result is checked, since a failed one would look
        // like a fast one.
        if (!db->commit()) state.SkipWithError("not written");
    }
}
BENCHMARK(writeAllUnits)->Unit(benchmark::kMillisecond);

void writeAllUnitsPlain(benchmark::State& state) {
    sqlite3_stmt* statement = prepare(insertInto("usr.owned"));
    // prepare() does not return its connection, and BEGIN and COMMIT have to run on the one that
    // owns the statement.
    sqlite3* connection = sqlite3_db_handle(statement);
    for (auto _ : state) {
        sqlite3_exec(connection, "BEGIN", nullptr, nullptr, nullptr);
        for (int id = 0; id < kUnits; ++id) {
            // Binds the same values as unit(). Parameters count from 1 and columns from 0, hence i
            // + 1 below.
            sqlite3_bind_int(statement, 1, id);
            sqlite3_bind_int(statement, 2, id % kCharacters);
            for (int i = 2; i < kColumns; ++i) {
                // SQLITE_STATIC tells the library that it need not copy the text, which holds for
                // a literal.
                if (i % 7)
                    sqlite3_bind_int(statement, i + 1, id * i);
                else
                    sqlite3_bind_text(statement, i + 1, "2017-04-01 15:00:00", -1, SQLITE_STATIC);
            }
            sqlite3_step(statement);
            sqlite3_reset(statement);
        }
        // Success is 0, so a result other than that means the commit failed.
        if (sqlite3_exec(connection, "COMMIT", nullptr, nullptr, nullptr)) state.SkipWithError("not written");
    }
    sqlite3_finalize(statement);
}
BENCHMARK(writeAllUnitsPlain)->Unit(benchmark::kMillisecond);

void reopen(benchmark::State& state) {
    SQLiteManager* db = database();
    for (auto _ : state) {
        if (!db->reopen()) state.SkipWithError("not opened");
    }
}
BENCHMARK(reopen)->Unit(benchmark::kMillisecond);

void reopenPlain(benchmark::State& state) {
    // Makes sure ahead of the loop that the files exist and are filled.
    database();
    // Opens a connection of its own in each pass, not the one that prepare() keeps, and closes it
    // at once. Opening covers the key and both attached files.
    for (auto _ : state) sqlite3_close(openPlain());
}
BENCHMARK(reopenPlain)->Unit(benchmark::kMillisecond);

}  // namespace
