#include "Classes/models/Resource/DownloadResourceModel.h"
#include "Classes/models/Storage/Tables.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Storage/DatabaseKey.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Storage/Path.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/StringUtil.h"

#include <sqlcipher/sqlite3.h>

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <utility>

using Quorvane::SQLiteManager;

namespace {

constexpr std::size_t kFewestMasterTables = 188;

bool isOlder(const std::string& versions, int version) {
    auto rows = SQLiteManager::getInstance()->getValuesForKeys("SELECT version FROM " + versions);
    return rows.empty() || std::atoi(rows[0][0].c_str()) < version;
}

bool isInMainFile(SQLiteManager* db, const std::string& table) {
    return !db->getValuesForKeys("SELECT name FROM sqlite_master WHERE type = 'table' AND name = ?", {table})
                .empty();
}

// Whether the last statement failed because its table is missing or damaged for good. Other failures, like a
// full disk, may be gone at the next start.
bool hasNothingToRead(SQLiteManager* db) {
    int code = db->getLastErrorCode();
    return code == SQLITE_ERROR || code == SQLITE_CORRUPT || code == SQLITE_NOTADB;
}

// One damaged page would spoil its table for ever: reading breaks off there, and so does emptying it.
bool isDamaged(SQLiteManager* db, const std::string& schema) {
    auto findings = db->getValuesForKeys("PRAGMA " + schema + ".quick_check(1)");
    return findings.empty() ? hasNothingToRead(db) : findings[0][0] != "ok";
}

bool lacksMasters(SQLiteManager* db, const std::string& schema) {
    return db->getValuesForKeys("SELECT name FROM " + schema + ".sqlite_master WHERE type='table'").size() <
               kFewestMasterTables ||
           isDamaged(db, schema);
}

// All of the work is stored, or nothing when it answers false.
bool inTransaction(SQLiteManager* db, const std::function<bool()>& work) {
    if (!db->beginTransaction()) return false;
    if (work()) return db->commit();
    db->rollback();
    return false;
}

std::vector<std::string> columnsOf(SQLiteManager* db, const std::string& table) {
    std::vector<std::string> names;
    for (auto& row : db->getValuesForKeys("PRAGMA main.table_info(" + table + ")"))
        names.push_back(std::move(row[1]));
    return names;
}

// What the schema has gained since the main file's tables were made.
bool addNewColumns(SQLiteManager* db) {
    static constexpr std::pair<const char*, const char*> kTables[] = {
#define TABLE(creator, name, columns, key) {name, columns},
#include "Classes/models/Storage/Schema/UserTables.inl"
#undef TABLE
    };
    for (const auto& [table, columns] : kTables) {
        const std::vector<std::string> known = columnsOf(db, table);
        auto isKnown = [&known](const std::string& column) {
            return std::count(known.begin(), known.end(), column.substr(0, column.find(' '))) > 0;
        };
        const auto wanted = Quorvane::StringUtil::split(columns, std::string(", "));
        // It begins with the key: without that, the table is missing, or of a layout that is replaced whole.
        if (!isKnown(wanted.front())) continue;
        for (const std::string& column : wanted) {
            if (!isKnown(column) &&
                !db->exec(std::string("ALTER TABLE main.") + table + " ADD COLUMN " + column))
                return false;
        }
    }
    return true;
}

// From the cache file into the same table of the main file. The old one goes: an upgrade that is tried again
// at a later start must not bring back its values.
bool moveRows(SQLiteManager* db, const std::string& table, const std::string& columns) {
    if (!db->replaceValues("REPLACE INTO main." + table + " (" + columns + ") SELECT " + columns +
                           " FROM usr." + table)) {
        return hasNothingToRead(db);
    }
    db->exec("DROP TABLE usr." + table);
    return true;
}

// Formerly one row with a column for each resource.
bool moveResourceVersions(SQLiteManager* db) {
    auto rows = db->getValuesForKeys(
        "SELECT master_data_version, localized_text_version, foreground_dl_file_version, "
        "background_dl_file_version FROM usr.resource_versions");
    if (rows.empty()) return true;
    auto version = [&](int column) { return std::atoi(rows[0][column].c_str()); };
    bool isMoved = db->exec("DROP TABLE IF EXISTS main.resource_versions") &&
                   Tables::createResourceVersions(db) &&
                   db->replaceValues(
                       "REPLACE INTO resource_versions(key, value) VALUES (?, ?), (?, ?), (?, ?), (?, ?)",
                       {"master_data_version", version(0), "localized_text_version", version(1),
                        "foreground_dl_file_version", version(2), "background_dl_file_version", version(3)});
    db->exec("DROP TABLE usr.resource_versions");
    return isMoved;
}

ValueMap storedMap(const std::string& key) {
    TemporaryStoreModel* entry = TemporaryStoreModel::create(key);
    return entry ? entry->getValueAsMap() : ValueMap();
}

// The list of downloads was three entries of the local key-value table, which stay.
bool fillDownloadTables(SQLiteManager* db) {
    // An empty one isn't a finished move: it was made by an upgrade that couldn't bring the files over.
    if (isInMainFile(db, "download_resources") &&
        !db->getValuesForKeys("SELECT 1 FROM download_resources LIMIT 1").empty()) {
        return true;
    }
    if (!Tables::createDownloadResources(db) || !Tables::createDownloadResourcesHighResolution(db) ||
        !Tables::createDownloadResourceStatuses(db) || !Tables::createHighResolutionSettings(db)) {
        return false;
    }
    ValueMap unfinished = storedMap("INCOMPLETE_DOWNLOAD_FILES");  // by address
    engine::Vector<DownloadResourceModel*> files;
    std::vector<std::string> finished;
    for (const auto& [path, url] : storedMap("DOWNLOAD_FILE_VERSIONS")) {
        std::string shortPath = Quorvane::Path::getFilenameWithParentDirectory(path, 1);
        DownloadResourceModel* file = DownloadResourceModel::create();
        file->setPath(shortPath);
        file->setUrl(url.asString());
        files.pushBack(file);
        if (!unfinished.count(file->getUrl())) finished.push_back(shortPath);
    }
    std::vector<int> highResolutionUnits;
    for (const auto& [unit, isHigh] : storedMap("UNIT_RESOLUTION_SETTINGS")) {
        if (isHigh.asBool()) highResolutionUnits.push_back(std::atoi(unit.c_str()));
    }
    return DownloadResourceModel::insert(files) && DownloadResourceModel::completeDownload(finished) &&
           DownloadResourceModel::makeUseHighResolution(highResolutionUnits);
}

}  // namespace

bool Tables::shouldUpdateCacheSchema() {
    return isOlder("usr.versions", kCacheVersion);
}

bool Tables::shouldUpdateUserTables() {
    return isOlder("main.versions", kUserVersion);
}

bool Tables::migrateTables() {
    SQLiteManager* db = SQLiteManager::getInstance();
    if (shouldUpdateCacheSchema() || shouldUpdateUserTables()) {
        return inTransaction(db, [db] {
            return addNewColumns(db) && moveResourceVersions(db) && createTemporaryStore(db) &&
                   moveRows(db, "temporary_store", "key, value") && fillDownloadTables(db) &&
                   createPlayerJukeBoxFavorites(db) &&
                   moveRows(db, "player_jukebox_favorites", "jukebox_tune_id, is_favorite");
        });
    }
    // A table without a row may be one of the former layout.
    if (db->getValuesForKeys("SELECT key FROM resource_versions").empty() &&
        (db->getLastErrorCode() == SQLITE_OK || hasNothingToRead(db))) {
        inTransaction(db, [db] {
            return db->exec("DROP TABLE IF EXISTS main.resource_versions") && createResourceVersions(db);
        });
    }
    return true;
}

bool Tables::upgradeCacheSchemaIfNecessary() {
    if (!shouldUpdateCacheSchema() && !isDamaged(SQLiteManager::getInstance(), "usr")) return true;
    // Once more: whatever the main file still lacks would go with the old one.
    if (!migrateTables() || !backupPlayerMissions()) return false;
    SQLiteManager::dropDatabase(SQLiteManager::getCacheDataPath());
    return createCacheTables(restorePlayerMissions);
}

bool Tables::backupPlayerMissions() {
    SQLiteManager* db = SQLiteManager::getInstance();
    bool hasMissions = true;
    bool isCopied = inTransaction(db, [&] {
        if (!db->exec("DROP TABLE IF EXISTS main.player_missions_bk")) return false;
        if (db->createTable("CREATE TABLE player_missions_bk AS SELECT * FROM usr.player_missions"))
            return true;
        hasMissions = !hasNothingToRead(db);
        return false;
    });
    // Without missions in the cache, an upgrade was broken off: its copy is the newest there is.
    return isCopied || !hasMissions;
}

bool Tables::restorePlayerMissions() {
    SQLiteManager* db = SQLiteManager::getInstance();
    if (!isInMainFile(db, "player_missions_bk")) return true;
    std::string columns;  // the new table may have more
    for (const std::string& name : columnsOf(db, "player_missions_bk"))
        columns += (columns.empty() ? "" : ", ") + name;
    return db->replaceValues("INSERT INTO usr.player_missions (" + columns +
                             ") SELECT * FROM player_missions_bk") &&
           db->exec("DROP TABLE player_missions_bk");
}

bool Tables::fillupUserTablesIfNecessary() {
    if (!shouldUpdateUserTables()) return true;
    // The new version ends every later move: it may only be written once all has come over.
    return migrateTables() && createUserTables();
}

bool Tables::isConsistent() {
    auto rows = SQLiteManager::getInstance()->getValuesForKeys("SELECT value FROM secrets");
    return !rows.empty() && rows[0][0] == Quorvane::BuildSettings::consistencyMarker;
}

bool Tables::isBroken() {
    if (!Quorvane::File::isExist(SQLiteManager::getMasterDataPath())) return true;
    SQLiteManager* db = SQLiteManager::getInstance();
    if (!db->reopen()) return true;
    return lacksMasters(db, "mst");
}

bool Tables::isWholeMasterFile(const std::string& path) {
    if (!Quorvane::File::isExist(path)) return false;
    SQLiteManager* db = SQLiteManager::getInstance();
    const std::string key = Quorvane::databaseKeyFor(path, Quorvane::BuildSettings::databaseKey);
    const bool isWhole = db->attach(path, "arrived", key) && !lacksMasters(db, "arrived");
    db->exec("DETACH DATABASE arrived");
    return isWhole;
}

bool Tables::repairUserTables() {
    SQLiteManager* db = SQLiteManager::getInstance();
    if (!isDamaged(db, "main")) return false;
    return db->salvageUserData([db](const std::string& schema) {
        auto hasRow = [&](const char* table) {
            return !db->getValuesForKeys("SELECT 1 FROM " + schema + "." + table + " LIMIT 1").empty();
        };
        // The key that has opened the file is this build's, too.
        return hasRow("accounts") && hasRow("players") &&
               (hasRow("secrets") || db->replaceValues("INSERT INTO " + schema + ".secrets VALUES (?)",
                                                       {Quorvane::BuildSettings::consistencyMarker}));
    });
}
