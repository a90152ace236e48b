#pragma once

#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <map>
#include <mutex>

// A small table of numbers in memory, for what lists ask of each row. Read at the first question, and again
// once anything has been written. Any thread.
//
//     static TableLookup skins("SELECT folder_unit_no, unit_skin_id FROM usr.unit_current_skins");
//     int skin = skins.find(seq, 0);
class TableLookup {
public:
    // The statement gives a key and a value.
    explicit TableLookup(const char* sql) : sql(sql) {}

    int find(int key, int otherwise) {
        std::lock_guard guard(mutex);
        Quorvane::SQLiteManager* db = Quorvane::SQLiteManager::getInstance();
        const unsigned now = db->getChangeCount();
        if (!isRead || now != readAt) {
            values.clear();
            for (const auto& row : db->getValuesForKeys(sql))
                values[std::atoi(row[0].c_str())] = std::atoi(row[1].c_str());
            isRead = true;
            readAt = now;
        }
        const auto found = values.find(key);
        return found == values.end() ? otherwise : found->second;
    }

private:
    const char* sql;
    std::mutex mutex;
    std::map<int, int> values;
    bool isRead = false;
    unsigned readAt = 0;
};
