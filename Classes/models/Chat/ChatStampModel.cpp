#include "Classes/models/Chat/ChatStampModel.h"

#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Time/DateTime.h"

#include <algorithm>

using Quorvane::DateTime;
using Quorvane::SQLiteManager;

namespace {

// The rows end with the first and last day.
constexpr const char* kPeriod =
    "COALESCE(a.start_date, '1970-01-01 09:00:00'), COALESCE(a.end_date, '2970-01-01 09:00:00')";

bool isNow(const SQLiteManager::Row& row) {
    DateTime now = DateTime::now(true);
    return !(DateTime::fromString(row[row.size() - 2]) > now) && !(DateTime::fromString(row.back()) < now);
}

}  // namespace

ChatStampModel* ChatStampModel::create() {
    auto* model = new ChatStampModel;
    model->autorelease();
    return model;
}

std::string ChatStampModel::fromType(StampType type) {
    switch (type) {
        case StampType::Lobby:
            return "lobby";
        case StampType::Battle:
            return "battle";
    }
    return "";
}

std::vector<std::string> ChatStampModel::getTabs(StampType type) {
    std::vector<std::string> tabs;
    std::string sql = std::string("SELECT DISTINCT a.tab, ") + kPeriod +
                      " FROM mst.chat_stamps a WHERE a.is_default = 1 AND a.type = ? ORDER BY a.tab";
    for (const auto& row : SQLiteManager::getInstance()->getValuesForKeys(sql, {Value(fromType(type))})) {
        if (isNow(row) && std::find(tabs.begin(), tabs.end(), row[0]) == tabs.end()) tabs.push_back(row[0]);
    }
    return tabs;
}

engine::Vector<ChatStampModel*> ChatStampModel::getAvailableStamps(const std::string& tab, StampType type) {
    engine::Vector<ChatStampModel*> stamps;
    std::string sql = std::string("SELECT a.tab, a.icon_filename, COALESCE(b.se, ''), ") + kPeriod +
                      " FROM mst.chat_stamps a LEFT OUTER JOIN mst.chat_stamps_i18n b"
                      " ON a.chat_stamp_id = b.chat_stamp_id AND b.language = ? AND b.is_deleted != 1"
                      " WHERE a.is_default = 1 AND a.tab = ? AND a.type = ?"
                      " ORDER BY a.priority DESC, a.chat_stamp_id";
    for (const auto& row : SQLiteManager::getInstance()->getValuesForKeys(
             sql, {Value(Quorvane::Localized::currentLanguage()), Value(tab), Value(fromType(type))})) {
        if (!isNow(row)) continue;
        ChatStampModel* stamp = create();
        stamp->setTab(row[0]);
        stamp->setFilename(row[1]);
        stamp->setVoice(row[2]);
        stamps.pushBack(stamp);
    }
    return stamps;
}
