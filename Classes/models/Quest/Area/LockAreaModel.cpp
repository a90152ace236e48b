/*
 * Tells when quests opened by keys are shown, and reads what the screen around them needs. Only
 * the type `LockEvent` follows the countdown and the announcement of `EventAreaModel`; the others
 * are visible just while they are available. The categories and keys come from the tables anew at
 * each call, limited to those valid now.
 */
#include "Classes/models/Quest/Area/LockAreaModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::DateTime;
using Quorvane::SQLiteManager;

LockAreaModel* LockAreaModel::create() {
    auto* model = new LockAreaModel;
    model->autorelease();
    return model;
}

bool LockAreaModel::isVisible() {
    return isLockEvent() ? EventAreaModel::isVisible() : isAvailable();
}

bool LockAreaModel::shouldShowOnSchedule() {
    return isLockEvent() && EventAreaModel::shouldShowOnSchedule();
}

std::vector<LockAreaModel::Category> LockAreaModel::getCategories() {
    const DateTime now = DateTime::now(true);
    std::vector<Category> categories;
    for (const Row& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT a.lock_quest_type_id, a.lock_quest_type, a.start_date, a.end_date, "
             "coalesce(b.image_filename, '') FROM mst.lock_quest_types a "
             "JOIN mst.lock_quest_types_i18n b ON a.lock_quest_type_id = b.lock_quest_type_id "
             "WHERE b.language = ? ORDER BY a.priority DESC, a.lock_quest_type_id",
             {Quorvane::Internal::DeviceWrapper::getLanguage()})) {
        // `next` goes through the columns from left to right, so the calls below must keep the
        // order of the SELECT.
        RowReader next(row);
        Category category;
        category.setId(next.number());
        category.setCategory(next.text());
        category.setStart(DateTime::fromString(next.text()));
        category.setEnd(DateTime::fromString(next.text()));
        category.setBanner(next.text());
        if (category.getStart() <= now && now <= category.getEnd()) categories.push_back(category);
    }
    return categories;
}

std::vector<std::string> LockAreaModel::getKeys() {
    std::vector<std::string> keys;
    for (const Row& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT DISTINCT a.item_code FROM mst.items a JOIN mst.stage_pays b ON a.item_code = b.pay_type "
             "JOIN mst.quest_schedules c ON b.quest_id = c.quest_id "
             "WHERE a.start_date <= ?1 AND a.end_date >= ?1 AND c.start_date <= ?1 AND c.end_date >= ?1 "
             "ORDER BY a.item_id",
             {DateTime::now(true).toString()})) {
        keys.push_back(row[0]);
    }
    return keys;
}
