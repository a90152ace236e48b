/*
 * Finds what the calendar of the master data shows now and next for a type of asset. getSchedules
 * reads the entries that haven't ended, sorted by start and then by end; the other lookups filter
 * its list and rely on that order.
 */
#include "Classes/models/Resource/AssetScheduleModel.h"

#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::DateTime;
using Quorvane::SQLiteManager;

AssetScheduleModel* AssetScheduleModel::create() {
    auto* model = new AssetScheduleModel;
    model->autorelease();
    return model;
}

std::string AssetScheduleModel::fromType(Type type) {
    // In the order of the enum, whose value is the index here: a new type needs its name at the
    // same place.
    static constexpr const char* kNames[] = {"title", "background", "bgm", "title_call"};
    auto index = static_cast<std::size_t>(type);
    return index < std::size(kNames) ? kNames[index] : "";
}

engine::Vector<AssetScheduleModel*> AssetScheduleModel::getSchedules(Type type) {
    engine::Vector<AssetScheduleModel*> schedules;
    for (const auto& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT filename, start_date, end_date FROM mst.asset_schedules WHERE type = ?1 AND end_date >= "
             "?2 "
             "ORDER BY start_date, end_date",
             {fromType(type), DateTime::now(true).toString()})) {
        AssetScheduleModel* schedule = create();
        schedule->type = type;
        schedule->filename = row[0];
        schedule->start = DateTime::fromString(row[1]);
        schedule->end = DateTime::fromString(row[2]);
        schedules.pushBack(schedule);
    }
    return schedules;
}

engine::Vector<AssetScheduleModel*> AssetScheduleModel::getAvailableAssets(Type type) {
    const DateTime now = DateTime::now(true);
    engine::Vector<AssetScheduleModel*> available;
    for (AssetScheduleModel* schedule : getSchedules(type)) {
        // Both ends count, so an entry still goes on at the very moment of its end.
        if (schedule->start <= now && now <= schedule->end) available.pushBack(schedule);
    }
    return available;
}

AssetScheduleModel* AssetScheduleModel::getCurrentAsset(Type type) {
    auto available = getAvailableAssets(type);
    // The back is the last to start, and of those that start together the last to end: a short
    // event covers a long default that began before it.
    return available.empty() ? nullptr : available.back();
}

AssetScheduleModel* AssetScheduleModel::getNextAsset(Type type) {
    const DateTime now = DateTime::now(true);
    for (AssetScheduleModel* schedule : getSchedules(type)) {
        // By ascending start, the first one still ahead is the nearest.
        if (schedule->start > now) return schedule;
    }
    return nullptr;
}
