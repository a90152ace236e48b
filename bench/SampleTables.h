/*
 * Sets up databases in a temporary folder for a benchmark: a copy of the build's master data, and
 * newly created user and cache tables. The constructor does this through the shared SQLiteManager,
 * and fillFolder then adds as many owned units as the caller wants.
 */
#pragma once

#include "Classes/models/Storage/Tables.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Storage/Transaction.h"
#include "platform/engine/base/Thread.h"
#include "tests/support/TempFolder.h"

#include <filesystem>

// The build's master data and a player's empty tables, while it lives.
class SampleTables {
public:
    SampleTables() {
        using Quorvane::SQLiteManager;
        engine::setMainThread();
        // Closed while the master file is put in place, and reopened afterwards so that the
        // connection sees it.
        db->close();
        const std::filesystem::path masters = SQLiteManager::getMasterDataPath();
        // The link leads to the running program, so the data is found beside it whatever the
        // working directory is.
        const auto build = std::filesystem::read_symlink("/proc/self/exe").parent_path();
        std::filesystem::create_directories(masters.parent_path());
        // Throws if the target exists, so the folder has to be a new one.
        std::filesystem::copy_file(build / "masterdata/talvek_mst_en.db", masters);
        db->reopen();
        Tables::createUserTables();
        Tables::createCacheTables();
    }
    // Runs before files is destroyed, so the connection closes while its folder still exists.
    ~SampleTables() { db->close(); }

    // Units of the master data, over and over, with the folder numbers from 1.
    void fillFolder(int count) {
        const auto levels = db->getValuesForKeys(
            "SELECT l.character_id, l.level FROM mst.unit_levels l "
            "JOIN mst.units u ON u.character_id = l.character_id "
            "JOIN mst.characters c ON c.character_id = l.character_id "
            "WHERE c.valid_flg >= 3 AND (c.category IS NULL OR c.category <> 'enemy_only')");
        Quorvane::Transaction writes;
        for (int seq = 1; seq <= count; ++seq) {
            // Strides through the list instead of taking neighbours: with 1,000 rows, seq 1 takes
            // row 919 and seq 2 row 838. The cast makes the product a size_t. The list must not be
            // empty, because of the remainder.
            const auto& level = levels[static_cast<std::size_t>(seq) * 7919 % levels.size()];
            db->replaceValues(
                "REPLACE INTO usr.folders VALUES (?, ?, ?, 700, 2, 2, 3, 0, 5, 99, 1, 10, 0, 0, 0)",
                {seq, level[0], level[1]});
        }
        writes.commit();
    }

    Quorvane::SQLiteManager* const db = Quorvane::SQLiteManager::getInstance();

private:
    TempFolder files;
};
