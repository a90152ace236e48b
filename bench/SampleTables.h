#pragma once

#include "Classes/models/Storage/Tables.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Thread.h"
#include "tests/support/TempFolder.h"

#include <filesystem>

// The build's master data and a player's empty tables, while it lives.
class SampleTables {
public:
    SampleTables() {
        using Quorvane::SQLiteManager;
        engine::setMainThread();
        db->close();
        const std::filesystem::path masters = SQLiteManager::getMasterDataPath();
        const auto build = std::filesystem::read_symlink("/proc/self/exe").parent_path();
        std::filesystem::create_directories(masters.parent_path());
        std::filesystem::copy_file(build / "masterdata/talvek_mst_en.db", masters);
        db->reopen();
        Tables::createUserTables();
        Tables::createCacheTables();
    }
    ~SampleTables() { db->close(); }

    Quorvane::SQLiteManager* const db = Quorvane::SQLiteManager::getInstance();

private:
    TempFolder files;
};
