/*
 * Runs SQL on one enciphered connection to the user data, with the master data attached as mst and
 * the cache as usr. reopen builds it up: close, derive keys, open, give the key, attach. Writes
 * pass through run, which waits while another thread has a transaction open; reads take only the
 * mutex. Both get their statements from prepare and note the outcome with remember, for each
 * thread apart. Methods call each other with the mutex held, so it has to be recursive.
 */
#include "libs/Quorvane/Storage/SQLiteManager.h"

#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Storage/DatabaseKey.h"
#include "libs/Quorvane/Storage/Directory.h"
#include "libs/Quorvane/Storage/Path.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"

#include <sqlcipher/sqlite3.h>

#include <charconv>
#include <chrono>
#include <cstdio>

namespace Quorvane {
namespace {

// A kept statement must not hold its table or its values.
class InUse {
public:
    // Only for a statement that isn't null: clearing the bindings of null is not allowed.
    explicit InUse(sqlite3_stmt* statement) : statement(statement) {}
    ~InUse() {
        sqlite3_reset(statement);
        sqlite3_clear_bindings(statement);
    }
    // A copy would reset the statement a second time, perhaps in the middle of its next use.
    InUse(const InUse&) = delete;
    InUse& operator=(const InUse&) = delete;

private:
    sqlite3_stmt* statement;
};

// NULL reads as "0". Whole numbers are most of what is read, and the library writes them slowly. Only under
// the connection's lock: the library doesn't guard a value.
void readText(sqlite3_value* value, std::string& text) {
    switch (sqlite3_value_type(value)) {
        case SQLITE_NULL:
            text = "0";
            return;
        case SQLITE_INTEGER: {
            // The longest 64-bit number takes 20 characters with its sign, so the conversion can't
            // run out of room.
            char digits[24];
            text.assign(digits,
                        std::to_chars(digits, digits + sizeof digits, sqlite3_value_int64(value)).ptr);
            return;
        }
        default: {
            // SQLite may return null here, for example when memory runs out, and a string can't be
            // assigned from null.
            const unsigned char* stored = sqlite3_value_text(value);
            text = stored ? reinterpret_cast<const char*>(stored) : "";
        }
    }
}

}  // namespace

// One for each thread, shared by all managers, so a thread reads the outcome of its own last call
// and not another's.
thread_local SQLiteManager::LastError SQLiteManager::lastError;

SQLiteManager* SQLiteManager::getInstance() {
    // The language runs this once even when several threads ask together; the others wait until
    // reopen is through. retain keeps the object beyond the autorelease pool.
    static SQLiteManager* instance = [] {
        SQLiteManager* created = create();
        created->retain();
        created->reopen();
        return created;
    }();
    return instance;
}

SQLiteManager* SQLiteManager::create() {
    return static_cast<SQLiteManager*>((new SQLiteManager)->autorelease());
}

SQLiteManager::~SQLiteManager() {
    close();
}

bool SQLiteManager::open() {
    return open(getUserDataPath());
}

bool SQLiteManager::open(const std::string& path) {
    Lock lock = waitToWrite();
    // The kept statements belong to the old connection and have to go with it.
    if (connection) close();
    ++changeCount;
    constexpr int flags = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_SHAREDCACHE;
    if (remember(sqlite3_open_v2(path.c_str(), &connection, flags, nullptr))) return true;
    // What is left of it has no file, and the cipher crashes when it gets a key.
    sqlite3_close_v2(connection);
    // Null marks the manager as closed; prepare and isInTransaction test for it.
    connection = nullptr;
    return false;
}

bool SQLiteManager::authorize() {
    return authorize(BuildSettings::databaseKey);
}

bool SQLiteManager::authorize(const std::string& key) {
    Lock lock = waitToWrite();
    // Must come before the first statement. The cipher doesn't test the key here: a wrong one
    // shows only when the file is first read.
    return remember(sqlite3_key(connection, key.data(), static_cast<int>(key.size())));
}

bool SQLiteManager::attach(const std::string& path, const std::string& schema) {
    // Path and schema are bound as values, so quotes in them need no escaping.
    return run("ATTACH DATABASE ? AS ?", {path, schema});
}

bool SQLiteManager::attach(const std::string& path, const std::string& schema, const std::string& key) {
    return run("ATTACH DATABASE ? AS ? KEY ?", {path, schema, key});
}

bool SQLiteManager::close() {
    Lock lock = waitToWrite();
    // Statements still alive would keep the old connection, and with it the file, open after
    // sqlite3_close_v2.
    statements.clear();
    int code = sqlite3_close_v2(connection);
    connection = nullptr;
    // Closing undoes an open transaction, so the threads waiting for its end are let go. Closing
    // without a connection does nothing and succeeds.
    endTransaction();
    return remember(code);
}

bool SQLiteManager::reopen() {
    return reopen(getUserDataPath());
}

bool SQLiteManager::reopen(const std::string& path) {
    // Held to the end, so no other thread meets a connection that is only half built.
    Lock lock = waitToWrite();
    bool isClosed = close();
    // All three derivations start now, and each databaseKeyFor below waits only for its own.
    prepareDatabaseKeys({path, getMasterDataPath(), getCacheDataPath()}, BuildSettings::databaseKey);
    bool isOpen = open(path) && authorize(databaseKeyFor(path, BuildSettings::databaseKey));
    if (!isOpen) {
        engine::log(engine::LogPriority::error, "storage", "%s can't be opened: %s", path.c_str(),
                    getLastErrMsg().c_str());
    }
    // A damaged main file shows here first.
    auto attachToMain = [&](const std::string& file, const char* schema) {
        if (attach(file, schema, databaseKeyFor(file, BuildSettings::databaseKey))) return true;
        engine::log(engine::LogPriority::error, "storage", "%s can't be attached to %s: %s", file.c_str(),
                    path.c_str(), getLastErrMsg().c_str());
        return false;
    };
    bool hasMasters = attachToMain(getMasterDataPath(), "mst");
    // Nobody else writes the master data while they are open. To lock and check the file at every question
    // would take several times as long as the answer.
    if (hasMasters) getValuesForKeys("PRAGMA mst.locking_mode = exclusive");
    bool hasCache = attachToMain(getCacheDataPath(), "usr");
    // Each file is tried even after another failed, so the log names every bad one. False can
    // therefore leave a connection that works in part.
    bool isWhole = isClosed && isOpen && hasMasters && hasCache;
    // With a file missing, its journal's master may still be needed to restore it.
    if (isWhole) dropMasterJournals(path);
    return isWhole;
}

// Where a transaction over several files was cut off, a file names their journals. Each file's first reading
// needs it to put the old state back; after that nobody deletes it.
void SQLiteManager::dropMasterJournals(const std::string& path) {
    for (const char* schema : {"main", "mst", "usr"}) {
        getValuesForKeys(std::string("SELECT 1 FROM ") + schema + ".sqlite_master LIMIT 1");
        // An empty result could also mean a schema without tables; only the code tells an error.
        if (lastError.code != SQLITE_OK) return;
    }
    // SQLite names these files after the main database, with "-mj" and further characters behind
    // it.
    const std::string start = Path::getFilename(path) + "-mj";
    for (const std::string& file : Directory::getFiles(Path::getDirectoryPath(path))) {
        if (Path::getFilename(file).compare(0, start.size(), start) == 0) std::remove(file.c_str());
    }
}

bool SQLiteManager::dropDatabase(const std::string& path) {
    // The file first: a journal without its database is harmless to an empty new one.
    bool isDropped = engine::Files::exists(path) && std::remove(path.c_str()) == 0;
    // The result speaks only of the database file; a journal that isn't there is no failure.
    dropJournal(path);
    return isDropped;
}

void SQLiteManager::dropJournal(const std::string& path) {
    std::remove((path + "-journal").c_str());
}

bool SQLiteManager::createTable(const std::string& sql) {
    return run(sql, {});
}

bool SQLiteManager::exec(const std::string& sql) {
    return run(sql, {});
}

bool SQLiteManager::replaceValues(const std::string& sql, const ValueVector& values) {
    return run(sql, values);
}

bool SQLiteManager::deleteForKey(const std::string& sql, const ValueVector& values) {
    return run(sql, values);
}

void SQLiteManager::bind(sqlite3_stmt* statement, int index, const Value& value) {
    switch (value.getType()) {
        case Value::Type::none:
            sqlite3_bind_null(statement, index);
            break;
        case Value::Type::byte:
        case Value::Type::integer:
        case Value::Type::boolean:
            sqlite3_bind_int(statement, index, value.asInt());
            break;
        case Value::Type::longInteger:
            sqlite3_bind_int64(statement, index, value.asLong());
            break;
        case Value::Type::floating:
        case Value::Type::doubleFloating:
            sqlite3_bind_double(statement, index, value.asDouble());
            break;
        default:
            // SQLITE_TRANSIENT makes the library copy the text at once, so the string needn't live
            // until the step. The length -1 means up to the first zero byte.
            sqlite3_bind_text(statement, index, value.asString().c_str(), -1, SQLITE_TRANSIENT);
    }
}

bool SQLiteManager::readRows(const std::string& sql, const ValueVector& values,
                             const std::function<void(Row&)>& use) {
    // Doesn't wait for a transaction's end: between another thread's writes it reads their
    // uncommitted rows, as they share the connection.
    Lock lock(mutex);
    sqlite3_stmt* statement = prepare(sql, values);
    if (!statement) return false;
    InUse inUse(statement);
    // One row serves for all, to reuse its memory. The callback may move the texts out, because
    // each field is assigned anew.
    Row row;
    int code;
    while ((code = sqlite3_step(statement)) == SQLITE_ROW) {
        // Asked after the step: that prepares a kept statement again when its table has changed.
        const int columnCount = sqlite3_data_count(statement);
        row.resize(static_cast<std::size_t>(columnCount));
        for (int i = 0; i < columnCount; ++i)
            readText(sqlite3_column_value(statement, i), row[static_cast<std::size_t>(i)]);
        use(row);
    }
    return remember(code);
}

std::vector<SQLiteManager::Row> SQLiteManager::getValuesForKeys(const std::string& sql,
                                                                const ValueVector& values) {
    std::vector<Row> rows;
    // Rows handed over before an error are dropped, so a result is never partial.
    if (!readRows(sql, values, [&rows](Row& row) { rows.push_back(std::move(row)); })) rows.clear();
    return rows;
}

std::vector<ValueMap> SQLiteManager::getValueMapsForKeys(const std::string& sql, const ValueVector& values) {
    ValueVector texts;
    // Everything is bound as text. A column of a number type still matches, because SQLite
    // converts the text for the comparison.
    for (const Value& value : values) texts.emplace_back(value.asString());
    Lock lock(mutex);
    sqlite3_stmt* statement = prepare(sql, texts);
    if (!statement) return {};
    InUse use(statement);
    std::vector<ValueMap> rows;
    int code;
    while ((code = sqlite3_step(statement)) == SQLITE_ROW) {
        ValueMap& row = rows.emplace_back();
        for (int i = 0; i < sqlite3_data_count(statement); ++i) {
            std::string text;
            readText(sqlite3_column_value(statement, i), text);
            // Columns of the same name share one entry, and the last one wins.
            row[sqlite3_column_name(statement, i)] = std::move(text);
        }
    }
    if (!remember(code)) rows.clear();
    return rows;
}

bool SQLiteManager::beginTransaction() {
    // run notices that a transaction has begun and makes this thread its owner. Other writers then
    // wait until it commits, rolls back or closes.
    return exec("begin transaction");
}

bool SQLiteManager::commit() {
    Lock lock = waitToWrite();
    bool isStored = exec("commit");
    if (!isStored) {
        // The rollback overwrites lastError, but the caller needs the reason why the commit
        // failed.
        LastError reason = lastError;
        if (isInTransaction()) exec("rollback");
        lastError = reason;
        // If SQLite had already undone the transaction, run refused the commit and left the owner
        // set. Without this the other writers would wait for ever.
        endTransaction();
    }
    return isStored;
}

bool SQLiteManager::rollback() {
    Lock lock = waitToWrite();
    bool isUndone = exec("rollback");
    // Frees the others even when the statement failed because nothing was left to undo.
    endTransaction();
    return isUndone;
}

bool SQLiteManager::migrateCipher() {
    Lock lock = waitToWrite();
    // No kept statement may be open on the database while the migration rewrites it.
    statements.clear();
    // The answer's only row holds the migration's own result.
    auto readResult = [](void* result, int, char** texts, char**) {
        *static_cast<std::string*>(result) = texts[0] ? texts[0] : "";
        // Anything but 0 would make sqlite3_exec stop with an error.
        return 0;
    };
    std::string result;
    // Success of the call isn't enough: without a row the result stays "" and counts as a failure.
    return remember(sqlite3_exec(connection, "PRAGMA cipher_migrate;", readResult, &result, nullptr)) &&
           result == "0";
}

int SQLiteManager::getLastErrorCode() const {
    return lastError.code;
}

std::string SQLiteManager::getLastErrMsg() const {
    // The text is written only on failures, so after a success it may be an old one; hence the
    // code is asked first.
    return lastError.code == SQLITE_OK ? sqlite3_errstr(SQLITE_OK) : lastError.text;
}

std::string SQLiteManager::getUserDataDirectory() {
    return engine::Files::writablePath();
}

std::string SQLiteManager::getCacheDataDirectory() {
    return engine::Files::cachesPath();
}

std::string SQLiteManager::getMasterDataDirectory() {
    // applyDiffs looks for its archives here too.
    return engine::Files::cachesPath();
}

std::string SQLiteManager::getUserDataPath() {
    return Path::combine(getUserDataDirectory(), "Vantrel.db");
}

std::string SQLiteManager::getCacheDataPath() {
    return Path::combine(getCacheDataDirectory(), "Osmeric.db");
}

std::string SQLiteManager::getMasterDataPath() {
    return Path::combine(getMasterDataDirectory(), "talvek_mst.db");
}

SQLiteManager::Lock SQLiteManager::waitToWrite() {
    Lock lock(mutex);
    auto isMyTurn = [this] {
        // An empty id means that no transaction is open. A nested call holds the mutex with the
        // owner empty or its own, so it passes without waiting.
        return transactionOwner == std::thread::id() || transactionOwner == std::this_thread::get_id();
    };
    if (!transactionEnded.wait_for(lock, std::chrono::seconds(3), isMyTurn)) {
        engine::log(engine::LogPriority::error, "storage",
                    "waiting over 3 s for another thread's transaction: is its commit missing?");
        // The warning comes once; after that the wait has no limit.
        transactionEnded.wait(lock, isMyTurn);
    }
    return lock;
}

bool SQLiteManager::isInTransaction() const {
    // Asks SQLite itself, since it can roll back on its own after an error, which no flag kept
    // here would notice.
    return connection && !sqlite3_get_autocommit(connection);
}

void SQLiteManager::endTransaction() {
    // Call it with the mutex held: the waiting threads read the owner under it.
    transactionOwner = std::thread::id();
    transactionEnded.notify_all();
}

sqlite3_stmt* SQLiteManager::prepare(const std::string& sql, const ValueVector& values) {
    sqlite3_stmt* statement = connection ? statements.prepare(connection, sql) : nullptr;
    if (!statement) {
        int code = connection ? sqlite3_errcode(connection) : SQLITE_MISUSE;
        remember(code == SQLITE_OK ? SQLITE_MISUSE : code);  // a text without a statement is no success
        return nullptr;
    }
    int index = 0;
    // SQLite counts parameters from 1. One without a value reads as NULL, as InUse cleared what
    // was bound before.
    for (const Value& value : values) bind(statement, ++index, value);
    return statement;
}

bool SQLiteManager::run(const std::string& sql, const ValueVector& values) {
    Lock lock = waitToWrite();
    bool wasInTransaction = isInTransaction();
    // waitToWrite let this thread through, so an owner that is set is this thread itself. It stays
    // refused until it commits, rolls back or closes.
    if (transactionOwner != std::thread::id() && !wasInTransaction) {
        // A full disk or the like undid the transaction. What follows must not be stored without what was
        // before.
        lastError = {SQLITE_ABORT, "the transaction was rolled back"};
        return false;
    }
    sqlite3_stmt* statement = prepare(sql, values);
    if (!statement) return false;
    // Declared after the lock and so destroyed before it: the statement is reset while no other
    // thread can take it.
    InUse use(statement);
    int code = sqlite3_step(statement);
    ++changeCount;
    // "begin" turns the state from false to true, "commit" and "rollback" back. After a failed
    // step the owner stays set, even if SQLite undid the transaction, so that the next run is
    // refused.
    if (code == SQLITE_DONE && isInTransaction() != wasInTransaction) {
        if (wasInTransaction)
            endTransaction();
        else
            transactionOwner = std::this_thread::get_id();
    }
    // A statement that answers with a row gives false here, although no error is noted.
    return remember(code) && code == SQLITE_DONE;
}

// Takes the library's text too, before a later statement replaces it.
bool SQLiteManager::remember(int code) const {
    bool isFine = code == SQLITE_OK || code == SQLITE_DONE || code == SQLITE_ROW;
    lastError.code = isFine ? SQLITE_OK : code;
    if (!isFine) {
        // The connection's message belongs to its latest error. If that has another code, or there
        // is no connection, the library's general text for the code is taken.
        bool isConnections = connection && sqlite3_errcode(connection) == code;
        lastError.text = isConnections ? sqlite3_errmsg(connection) : sqlite3_errstr(code);
    }
    return isFine;
}

}  // namespace Quorvane
