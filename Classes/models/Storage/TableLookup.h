#pragma once

#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <cstdlib>
#include <map>
#include <mutex>
#include <string>

// A small table of numbers in memory, for what lists ask of each row. It is read at the second question since
// the last write to the local data; who writes between any two questions has each answered by itself. Any
// thread.
//
//     static TableLookup skins("usr.unit_current_skins", "folder_unit_no", "unit_skin_id");
//     int skin = skins.find(seq, 0);
class TableLookup {
public:
    TableLookup(const std::string& table, const std::string& key, const std::string& value)
        : all("SELECT " + key + ", " + value + " FROM " + table),
          one("SELECT " + value + " FROM " + table + " WHERE " + key + " = ?") {}

    int find(int key, int otherwise) {
        std::lock_guard guard(mutex);
        Quorvane::SQLiteManager* db = Quorvane::SQLiteManager::getInstance();
        const unsigned now = db->getChangeCount();
        if (!isAsked || now != askedAt) {
            isAsked = true;
            isRead = false;
            askedAt = now;
            const auto rows = db->getValuesForKeys(one, {key});
            return rows.empty() ? otherwise : std::atoi(rows[0][0].c_str());
        }
        if (!isRead) {
            values.clear();
            for (const auto& row : db->getValuesForKeys(all))
                values[std::atoi(row[0].c_str())] = std::atoi(row[1].c_str());
            isRead = true;
        }
        const auto found = values.find(key);
        return found == values.end() ? otherwise : found->second;
    }

private:
    const std::string all, one;
    std::mutex mutex;
    std::map<int, int> values;
    bool isAsked = false, isRead = false;
    unsigned askedAt = 0;
};
