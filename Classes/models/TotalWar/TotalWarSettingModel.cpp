/*
 * Keeps the table's names and values in a map that the first `getInstance` fills; the getters look
 * there and take their fallback for a name without a row.
 */
#include "Classes/models/TotalWar/TotalWarSettingModel.h"

#include "libs/Quorvane/Storage/SQLiteManager.h"

TotalWarSettingModel* TotalWarSettingModel::getInstance() {
    static TotalWarSettingModel instance;
    return &instance;
}

bool TotalWarSettingModel::load() {
    const auto rows = Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT name, value FROM total_war_settings");
    if (rows.empty()) return false;
    // Cleared only now that there are rows; names that have left the table go back to their
    // fallbacks.
    settings.clear();
    for (const auto& row : rows) settings[row[0]] = row[1];
    return true;
}

std::string TotalWarSettingModel::text(const char* name, const char* fallback) const {
    auto found = settings.find(name);
    return found == settings.end() ? fallback : found->second.asString();
}

int TotalWarSettingModel::number(const char* name, int fallback) const {
    auto found = settings.find(name);
    return found == settings.end() ? fallback : found->second.asInt();
}
