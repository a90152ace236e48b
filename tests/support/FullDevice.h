#pragma once

#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <string>

// As long as it lives, the player's main file can't take another line: as on a device without room. Needs the
// table "temporary_store".
class FullDevice {
public:
    FullDevice() {
        limitPages(db()->getValuesForKeys("PRAGMA main.page_count").at(0).at(0));
        for (const char* bytes : {"20000", "500", "10"}) {
            const std::string line = std::string(
                                         "INSERT INTO main.temporary_store (key, value) VALUES "
                                         "('filler' || hex(randomblob(8)), hex(zeroblob(") +
                                     bytes + ")))";
            while (db()->exec(line)) {
            }
        }
    }
    ~FullDevice() {
        limitPages("1000000");
        db()->exec("DELETE FROM main.temporary_store WHERE key GLOB 'filler*'");
    }
    // Enough for a note, but for no battle.
    void leaveSomeRoom() { db()->exec("DELETE FROM main.temporary_store WHERE length(value) = 1000"); }
    FullDevice(const FullDevice&) = delete;
    FullDevice& operator=(const FullDevice&) = delete;

private:
    static Quorvane::SQLiteManager* db() { return Quorvane::SQLiteManager::getInstance(); }
    static void limitPages(const std::string& count) {
        db()->getValuesForKeys("PRAGMA main.max_page_count = " + count);
    }
};
