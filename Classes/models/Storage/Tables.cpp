#include "Classes/models/Storage/Tables.h"

#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <functional>
#include <string>
#include <string_view>

using Quorvane::File;
using Quorvane::SQLiteManager;

namespace {

bool create(SQLiteManager* db, const std::string& start, const std::string& columns, const std::string& key) {
    return db->createTable(start + " (" + columns + (key.empty() ? "" : ", PRIMARY KEY (" + key + ")") + ")");
}

}  // namespace

#define TABLE(creator, name, columns, key)                                   \
    bool Tables::creator(SQLiteManager* db) {                                \
        return create(db, "CREATE TABLE IF NOT EXISTS " name, columns, key); \
    }
#define NEW_TABLE(creator, name, columns, key)                 \
    bool Tables::creator(SQLiteManager* db) {                  \
        return create(db, "CREATE TABLE " name, columns, key); \
    }
#include "Classes/models/Storage/Schema/AllTables.inl"
#undef TABLE
#undef NEW_TABLE

bool Tables::createUserVersions(SQLiteManager* db) {
    return create(db, "CREATE TABLE IF NOT EXISTS main.versions", "version INTEGER", "") &&
           db->deleteForKey("DELETE FROM main.versions") &&
           db->replaceValues("REPLACE INTO main.versions VALUES(?)", {kUserVersion});
}

bool Tables::createCacheVersions(SQLiteManager* db) {
    return create(db, "CREATE TABLE IF NOT EXISTS usr.versions", "version INTEGER", "") &&
           db->replaceValues("REPLACE INTO usr.versions VALUES(?)", {kCacheVersion});
}

bool Tables::createSecrets(SQLiteManager* db) {
    return create(db, "CREATE TABLE IF NOT EXISTS secrets", "value TEXT", "") &&
           db->replaceValues("REPLACE INTO secrets VALUES(?)", {Quorvane::BuildSettings::consistencyMarker});
}

namespace {

using Creator = bool (*)(SQLiteManager* db);

#define TABLE(creator, name, columns, key) Tables::creator,
#define NEW_TABLE TABLE
const Creator userTables[] = {
    Tables::createUserVersions,
    Tables::createSecrets,
#include "Classes/models/Storage/Schema/UserTables.inl"
};
const Creator cacheTables[] = {
    Tables::createCacheVersions,
#include "Classes/models/Storage/Schema/CacheTables.inl"
};
const Creator masterTables[] = {
#include "Classes/models/Storage/Schema/MasterTables.inl"
};
#undef TABLE
#undef NEW_TABLE

// Tables and versions are stored together, so a killed process leaves no file that only looks complete. One
// that lacks a table loses its version: the next start tries again.
template <std::size_t count>
bool createSet(const std::string& path, const Creator (&creators)[count], const char* versions,
               const std::function<bool()>& fill = nullptr) {
    SQLiteManager* db = SQLiteManager::getInstance();
    if (!File::isExist(path)) {
        File::create(path);
        db->reopen();
    }
    if (!db->beginTransaction()) return false;
    bool isComplete = true;
    for (Creator create : creators) isComplete &= create(db);
    if (!isComplete && versions) db->deleteForKey(std::string("DELETE FROM ") + versions);
    bool isFilled = !fill || fill();
    return db->commit() && isComplete && isFilled;
}

}  // namespace

bool Tables::createUserTables() {
    return createSet(SQLiteManager::getUserDataPath(), userTables, "main.versions");
}

bool Tables::emptyUserTables() {
#define TABLE(creator, name, columns, key) name,
    static constexpr std::string_view kNames[] = {
#include "Classes/models/Storage/Schema/UserTables.inl"
    };
#undef TABLE
    bool isEmpty = TemporaryStoreModel::deleteAllButOwed();
    for (const std::string_view name : kNames) {
        if (name == "accounts" || name == "temporary_store") continue;
        isEmpty &= SQLiteManager::getInstance()->deleteForKey("DELETE FROM " + std::string(name));
    }
    return isEmpty;
}

bool Tables::createCacheTables() {
    return createCacheTables(nullptr);
}

bool Tables::createCacheTables(const std::function<bool()>& fill) {
    return createSet(SQLiteManager::getCacheDataPath(), cacheTables, "usr.versions", fill);
}

bool Tables::createMasters() {
    return createSet(SQLiteManager::getMasterDataPath(), masterTables, nullptr);
}

bool Tables::createAll() {
    bool hasMasters = createMasters();
    bool hasCache = createCacheTables();
    bool hasUser = createUserTables();
    return hasMasters && hasCache && hasUser;
}
