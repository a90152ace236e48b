#pragma once

#include <functional>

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

private:
    // What fills the tables is stored with them.
    static bool createCacheTables(const std::function<bool()>& fill);
};
