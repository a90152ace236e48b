// A new main file out of what can still be read of a damaged one.
#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Storage/DatabaseKey.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Log.h"

#include <sqlcipher/sqlite3.h>

#include <cstdio>
#include <cstdlib>
#include <set>
#include <utility>

namespace Quorvane {
namespace {

// Of a first row and a count: to look for the range's end would read one row more, which may be damaged.
using RowRange = std::pair<long long, long long>;
constexpr char kInRange[] = " WHERE rowid >= ? ORDER BY rowid LIMIT ?";

// A damaged page hides the rows behind it from one way through the table, but seldom from all.
// False when a row can't be read for another reason.
bool findReadableRows(SQLiteManager* db, const std::string& table, std::vector<RowRange>& readable) {
    std::set<long long> found;
    for (const char* way : {"", " ORDER BY rowid", " ORDER BY rowid DESC"}) {
        const bool isWhole =
            db->readRows("SELECT rowid FROM main." + table + way, {},
                         [&](SQLiteManager::Row& row) { found.insert(std::atoll(row[0].c_str())); });
        if (!isWhole && db->getLastErrorCode() != SQLITE_CORRUPT) return false;
    }
    const std::vector<long long> ids(found.begin(), found.end());
    std::vector<std::pair<std::size_t, std::size_t>> unread;
    if (!ids.empty()) unread.emplace_back(0, ids.size());
    while (!unread.empty()) {
        const auto [first, end] = unread.back();
        const RowRange range = {ids[first], static_cast<long long>(end - first)};
        unread.pop_back();
        // The last piece of a long text is taken for zeros when it is damaged. Only within a transaction does
        // the next question fail, too.
        if (!db->beginTransaction()) return false;
        const bool isWhole =
            db->readRows("SELECT * FROM main." + table + kInRange, {range.first, range.second},
                         [](SQLiteManager::Row&) {}) &&
            db->readRows("SELECT 1 FROM main.sqlite_master LIMIT 1", {}, [](SQLiteManager::Row&) {});
        const int code = db->getLastErrorCode();
        db->rollback();
        const std::size_t middle = first + (end - first) / 2;
        if (isWhole) {
            readable.push_back(range);
        } else if (code != SQLITE_CORRUPT && code != SQLITE_ERROR) {
            return false;
        } else if (middle > first) {
            unread.emplace_back(middle, end);
            unread.emplace_back(first, middle);
        }
    }
    return true;
}

}  // namespace

bool SQLiteManager::salvageUserData(const std::function<bool(const std::string& schema)>& complete) {
    const std::string path = getUserDataPath(), newPath = path + ".new";
    Lock lock = waitToWrite();
    dropDatabase(newPath);
    const std::vector<Row> tables = getValuesForKeys(
        "SELECT name, sql FROM main.sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%'");
    // All is read before the transaction: inside of one, nothing can be read after the first damaged page.
    std::vector<std::vector<RowRange>> rows(tables.size());
    for (std::size_t i = 0; i < tables.size(); ++i) {
        if (!findReadableRows(this, tables[i][0], rows[i])) return false;
    }

    bool isStored = attach(newPath, "salvaged", databaseKeyFor(newPath, BuildSettings::databaseKey)) &&
                    beginTransaction();
    for (std::size_t i = 0; isStored && i < tables.size(); ++i) {
        const std::string& name = tables[i][0];
        const std::string start = "CREATE TABLE ";  // so the library keeps each one's text
        isStored = exec(start + "salvaged." + tables[i][1].substr(start.size()));
        // A damaged index may have let a key in twice: the later row counts.
        for (auto range = rows[i].begin(); isStored && range != rows[i].end(); ++range)
            isStored =
                replaceValues("REPLACE INTO salvaged." + name + " SELECT * FROM main." + name + kInRange,
                              {range->first, range->second});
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
