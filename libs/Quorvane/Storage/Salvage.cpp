// A new main file out of what can still be read of a damaged one.
#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Storage/DatabaseKey.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Log.h"

#include <sqlcipher/sqlite3.h>

#include <cstdio>
#include <cstdlib>
#include <set>

namespace Quorvane {

// A damaged page hides the rows behind it from one way through the table, but seldom from all.
bool SQLiteManager::findReadableRows(const std::string& table, std::vector<long long>& readable) {
    std::set<long long> found;
    for (const char* way : {"", " ORDER BY rowid", " ORDER BY rowid DESC"}) {
        const bool isWhole = readRows("SELECT rowid FROM main." + table + way, {},
                                      [&](Row& row) { found.insert(std::atoll(row[0].c_str())); });
        if (!isWhole && lastError.code != SQLITE_CORRUPT) return false;
    }
    // The last piece of a long text is taken for zeros when it is damaged. Only within a transaction does the
    // next question fail, too.
    for (const long long id : found) {
        bool isThere = false;
        if (!beginTransaction()) return false;
        const bool isWhole = readRows("SELECT * FROM main." + table + " WHERE rowid = ?", {id},
                                      [&isThere](Row&) { isThere = true; }) &&
                             readRows("SELECT 1 FROM main.sqlite_master LIMIT 1", {}, [](Row&) {});
        const int code = lastError.code;
        rollback();
        if (!isWhole && code != SQLITE_CORRUPT && code != SQLITE_ERROR) return false;
        if (isWhole && isThere) readable.push_back(id);
    }
    return true;
}

bool SQLiteManager::salvageUserData(const std::function<bool(const std::string& schema)>& complete) {
    const std::string path = getUserDataPath(), newPath = path + ".new";
    Lock lock = waitToWrite();
    dropDatabase(newPath);
    const std::vector<Row> tables = getValuesForKeys(
        "SELECT name, sql FROM main.sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%'");
    // All is read before the transaction: inside of one, nothing can be read after the first damaged page.
    std::vector<std::vector<long long>> rows(tables.size());
    for (std::size_t i = 0; i < tables.size(); ++i) {
        if (!findReadableRows(tables[i][0], rows[i])) return false;
    }

    bool isStored = attach(newPath, "salvaged", databaseKeyFor(newPath, BuildSettings::databaseKey)) &&
                    beginTransaction();
    for (std::size_t i = 0; isStored && i < tables.size(); ++i) {
        const std::string& name = tables[i][0];
        const std::string start = "CREATE TABLE ";  // so the library keeps each one's text
        isStored = exec(start + "salvaged." + tables[i][1].substr(start.size()));
        for (auto id = rows[i].begin(); isStored && id != rows[i].end(); ++id)
            isStored = replaceValues(
                "INSERT INTO salvaged." + name + " SELECT * FROM main." + name + " WHERE rowid = ?", {*id});
    }
    isStored = isStored && complete("salvaged") && commit();
    if (!isStored) rollback();
    close();
    isStored = isStored && std::rename(newPath.c_str(), path.c_str()) == 0;
    if (isStored) {
        engine::log(engine::LogPriority::warning, "storage", "%s was damaged and has been made anew",
                    path.c_str());
    } else {
        dropDatabase(newPath);
    }
    reopen();
    return isStored;
}

}  // namespace Quorvane
