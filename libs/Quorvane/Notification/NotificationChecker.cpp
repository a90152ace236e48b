/*
 * Keeps the marks for seen things in the table notification_check, one statement for a single id
 * and one statement per group for a list. Both list methods cut their ids into groups through
 * forEachGroup, so that no statement gets more values than the database takes. Marking writes 0 or
 * 1 over what was there, and reading counts a missing row as unseen.
 */
#include "libs/Quorvane/Notification/NotificationChecker.h"

#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <functional>

using Quorvane::SQLiteManager;

namespace {

// A statement takes 999 values, two for each id.
constexpr std::size_t kMostIds = 499;

void mark(int category, const std::string& id, int isChecked) {
    SQLiteManager::getInstance()->replaceValues(
        "REPLACE INTO notification_check (category, id, is_checked) VALUES (?, ?, ?)",
        {category, id, isChecked});
}

// Joins copies with commas: "?" three times gives "?,?,?". A count of 0 would still give one copy,
// but groups are never empty.
std::string repeated(const std::string& part, std::size_t count) {
    std::string text = part;
    for (std::size_t i = 1; i < count; ++i) text += "," + part;
    return text;
}

// Until one group answers false.
bool forEachGroup(const NotificationChecker::Ids& ids, int batch,
                  const std::function<bool(const NotificationChecker::Ids& group)>& run) {
    // A batch below 1 means the largest group. With a batch of 1000, 1200 ids go as 499, 499 and
    // 202.
    std::size_t size = batch < 1 ? kMostIds : std::min(kMostIds, static_cast<std::size_t>(batch));
    for (std::size_t begin = 0; begin < ids.size(); begin += size) {
        std::size_t end = std::min(ids.size(), begin + size);
        if (!run({ids.begin() + static_cast<long>(begin), ids.begin() + static_cast<long>(end)}))
            return false;
    }
    // Also reached for an empty list, without a single run.
    return true;
}

}  // namespace

void NotificationChecker::check(int category, const std::string& id) {
    mark(category, id, 1);
}

void NotificationChecker::unCheck(int category, const std::string& id) {
    mark(category, id, 0);
}

bool NotificationChecker::isChecked(int category, const std::string& id) {
    auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT is_checked FROM notification_check WHERE category = ? AND id = ?", {category, id});
    return !rows.empty() && rows[0][0] != "0";
}

void NotificationChecker::check(int category, const Ids& ids, int batch) {
    forEachGroup(ids, batch, [category](const Ids& group) {
        ValueVector values;
        for (const std::string& id : group) {
            // Category and id alternate, in the order of the question marks; a full group makes
            // 998 values.
            values.emplace_back(category);
            values.emplace_back(id);
        }
        SQLiteManager::getInstance()->replaceValues(
            "REPLACE INTO notification_check (category, id, is_checked) VALUES " +
                repeated("(?, ?, 1)", group.size()),
            values);
        return true;
    });
}

bool NotificationChecker::isChecked(int category, const Ids& ids, int batch) {
    // The test for an empty list comes first because forEachGroup would answer true for it. The
    // first group with an unmarked id ends the search.
    return !ids.empty() && forEachGroup(ids, batch, [category](const Ids& group) {
        // The category fills the first question mark, the ids those inside IN.
        ValueVector values{category};
        values.insert(values.end(), group.begin(), group.end());
        auto rows = SQLiteManager::getInstance()->getValuesForKeys(
            "SELECT id FROM notification_check WHERE category = ? AND id IN (" + repeated("?", group.size()) +
                ") AND is_checked = 1",
            values);
        return rows.size() == group.size();
    });
}
