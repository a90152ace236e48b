#pragma once

#include "libs/Quorvane/Storage/StatementCache.h"
#include "platform/engine/Names.h"

#include <atomic>
#include <condition_variable>
#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace Quorvane {

// The process's one connection to the local data: the enciphered main file with the master data attached as
// "mst" and the cache as "usr". Values go through "?" placeholders, bound in order. Failures are false or an
// empty list; the code and text of the calling thread's last operation tell why.
//
// Any thread. A transaction belongs to the thread that began it: writes, transactions and reopening of other
// threads wait for its commit or rollback, while their queries pass. So never wait for another thread inside
// a transaction, and end every transaction.
class SQLiteManager : public Ref {
public:
    using Row = std::vector<std::string>;  // by column position; NULL reads as "0"

    // Opened and attached at the first call. Later calls don't touch the connection.
    static SQLiteManager* getInstance();
    static SQLiteManager* create();
    ~SQLiteManager() override;

    // A missing file is created. The key must follow before anything else; a wrong one shows in the first
    // statement.
    bool open();
    bool open(const std::string& path);
    bool authorize();
    bool authorize(const std::string& key);
    bool attach(const std::string& path, const std::string& schema);
    bool attach(const std::string& path, const std::string& schema, const std::string& key);
    // Ends the thread's transaction.
    bool close();
    // Close, open, key and attach again, after a file was replaced or deleted. True when every step worked;
    // none is left out after a failed one. Takes over 100 ms: each file's key is derived anew.
    bool reopen();
    bool reopen(const std::string& path);
    // Deletes a closed database. False when there was none.
    static bool dropDatabase(const std::string& path);
    // What a killed process left beside a database would be played back into the next file of that name: call
    // this before another file takes its place.
    static void dropJournal(const std::string& path);

    // Both run the text's first statement, which must return no row.
    bool createTable(const std::string& sql);
    bool exec(const std::string& sql);
    // Both run the text's first statement with values.
    bool replaceValues(const std::string& sql, const ValueVector& values = {});
    bool deleteForKey(const std::string& sql, const ValueVector& values = {});
    void bind(sqlite3_stmt* statement, int index, const Value& value);

    // All rows; none when the query breaks off.
    std::vector<Row> getValuesForKeys(const std::string& sql, const ValueVector& values = {});
    // The same for lists of thousands: hands over each row as it is read, to be used up or moved away. `use`
    // itself asks no database. False when the query breaks off.
    bool readRows(const std::string& sql, const ValueVector& values, const std::function<void(Row&)>& use);
    // Each row by column name, every value a text, also those given.
    std::vector<ValueMap> getValueMapsForKeys(const std::string& sql, const ValueVector& values = {});

    // Not nested: a second begin fails, and the first commit ends them all. A failed commit leaves nothing.
    bool beginTransaction();
    bool commit();
    bool rollback();

    // Plays the downloaded archives of master-data differences ("diff*.zip" in the master-data folder) into
    // the master file and deletes them: all of them or, with false, none. Fetch the whole file then, unless
    // the last error is 13, a full disk: that only puts them off.
    bool applyDiffs();

    // Puts a new main file in the place of a damaged one, with every row that can still be read. Before that,
    // `complete` may add to it under the schema's name, or refuse it. With false the old file stays as it is.
    bool salvageUserData(const std::function<bool(const std::string& schema)>& complete);

    // Turns a main file of the cipher's former format into the current one. Right after `authorize`.
    bool migrateCipher();  // nobody calls it yet

    // Another number after each statement that may have changed something: what was read before it may be
    // old.
    unsigned getChangeCount() const { return changeCount; }

    // Of the calling thread's last operation; 0 when it worked. 1: no such table, or another mistake in the
    // text. 26: not a database, or enciphered with another key.
    int getLastErrorCode() const;
    std::string getLastErrMsg() const;

    // Each ends with "/".
    static std::string getUserDataDirectory();
    static std::string getCacheDataDirectory();
    static std::string getMasterDataDirectory();
    static std::string getUserDataPath();
    static std::string getCacheDataPath();
    static std::string getMasterDataPath();

private:
    using Lock = std::unique_lock<std::recursive_mutex>;
    struct LastError {
        int code = 0;
        std::string text;
    };
    static thread_local LastError lastError;

    SQLiteManager() = default;
    Lock waitToWrite();
    void dropMasterJournals(const std::string& path);
    bool isInTransaction() const;
    void endTransaction();
    // The statement with its values bound, or null.
    sqlite3_stmt* prepare(const std::string& sql, const ValueVector& values);
    bool run(const std::string& sql, const ValueVector& values);
    bool runWholeText(const std::string& sql);
    bool remember(int code) const;

    sqlite3* connection = nullptr;
    StatementCache statements;
    std::recursive_mutex mutex;
    std::condition_variable_any transactionEnded;
    std::atomic<unsigned> changeCount{0};
    std::thread::id transactionOwner;  // of the thread that began one
};

}  // namespace Quorvane
