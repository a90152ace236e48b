#pragma once

#include <functional>
#include <string>

namespace Quorvane {
class SQLiteManager;
}

// The tables of the three databases: one row each in Schema/*.inl, which gives a table its creator. Creates
// whole files, and brings those of older versions up to date without losing what the player has, even when
// the process is killed meanwhile.
//
// At start: without an account or player, createUserTables and createCacheTables. Else migrateTables,
// upgradeCacheSchemaIfNecessary and fillupUserTablesIfNecessary; then isConsistent.
class Tables {
public:
    // Each creates its one table where it is missing. An existing table stays as it is, whatever its columns.
#define TABLE(creator, name, columns, key) static bool creator(Quorvane::SQLiteManager* db);
#define NEW_TABLE TABLE
#include "Classes/models/Storage/Schema/AllTables.inl"
#undef NEW_TABLE
#undef TABLE
    // These write their row too.
    static bool createUserVersions(Quorvane::SQLiteManager* db);
    static bool createCacheVersions(Quorvane::SQLiteManager* db);
    static bool createSecrets(Quorvane::SQLiteManager* db);

    // Every table of a file, and the file itself. With false some tables are missing, and the file counts as
    // outdated.
    static bool createUserTables();
    static bool createCacheTables();
    static bool createMasters();
    static bool createAll();

    // Takes what former versions kept in the cache file into the main file: all of it or, with false,
    // nothing.
    static bool migrateTables();
    // A new cache file in place of an outdated one. Only the missions are carried over, the rest comes with
    // the server's answers. False before the old file is gone when what it holds can't be stored elsewhere.
    static bool upgradeCacheSchemaIfNecessary();
    static bool fillupUserTablesIfNecessary();
    static bool shouldUpdateCacheSchema();
    static bool shouldUpdateUserTables();
    // The upgrade's steps. The copy lies in the main file.
    static bool backupPlayerMissions();
    static bool restorePlayerMissions();

    // Nothing of a former player's stays in the main file but his account, and what he is owed.
    static bool emptyUserTables();

    // False when the main file isn't one that this build has made.
    static bool isConsistent();
    // The master file is missing, damaged or lacks tables: fetch it whole. Opens the connection anew. Any
    // thread.
    static bool isBroken();
    // The same for one that has just arrived, while the old one stays in use.
    static bool isWholeMasterFile(const std::string& path);
    // Makes a damaged main file anew with all that can still be read, if the account and the player can. True
    // when it did. Reads the whole file, so it is for a worker.
    static bool repairUserTables();

private:
    static constexpr int kUserVersion = 6, kCacheVersion = 29;

    // What fills the tables is stored with them.
    static bool createCacheTables(const std::function<bool()>& fill);
};
