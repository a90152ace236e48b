#include "libs/Quorvane/Storage/StatementCache.h"

#include <sqlcipher/sqlite3.h>

namespace Quorvane {
namespace {

constexpr std::size_t kMostKept = 64;

}  // namespace

sqlite3_stmt* StatementCache::prepare(sqlite3* connection, const std::string& sql) {
    auto known = bySql.find(sql);
    if (known != bySql.end()) {
        latestFirst.splice(latestFirst.begin(), latestFirst, known->second);
        return known->second->statement;
    }
    sqlite3_stmt* statement = nullptr;
    sqlite3_prepare_v2(connection, sql.c_str(), -1, &statement, nullptr);
    if (!statement) return nullptr;
    if (latestFirst.size() == kMostKept) {
        bySql.erase(latestFirst.back().sql);
        sqlite3_finalize(latestFirst.back().statement);
        latestFirst.pop_back();
    }
    latestFirst.push_front({sql, statement});
    bySql[latestFirst.front().sql] = latestFirst.begin();
    return statement;
}

void StatementCache::clear() {
    bySql.clear();
    for (Kept& kept : latestFirst) sqlite3_finalize(kept.statement);
    latestFirst.clear();
}

}  // namespace Quorvane
