/*
 * Loads mission categories from the master data and gathers the missions that belong to each. The
 * static lookups differ only in their condition and end in one select, which builds the models in
 * order of priority. A category then asks the normal, daily and weekly models for its missions,
 * filters them by state, period and reward, and keeps the result. The state is judged when a list
 * is filled, so a kept list doesn't follow a mission that is received or expires later.
 */
#include "Classes/models/Mission/MissionCategory.h"

#include "Classes/models/Mission/DailyMissionModel.h"
#include "Classes/models/Mission/WeeklyMissionModel.h"
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Storage/Words.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Make.h"

#include <algorithm>

using Quorvane::DateTime;
using Quorvane::SQLiteManager;
using Category = MissionModel::Category;

namespace {

// Used in both directions, by toCategoryType and fromCategoryType. None has no entry: it is what
// an unknown word becomes.
constexpr Word<MissionCategoryType> kTypes[] = {
    {"tutorial", MissionCategoryType::Tutorial},  {"beginner", MissionCategoryType::Beginner},
    {"daily", MissionCategoryType::Daily},        {"weekly", MissionCategoryType::Weekly},
    {"special", MissionCategoryType::Special},    {"achievement", MissionCategoryType::Achievement},
    {"guide", MissionCategoryType::Guide},        {"panel", MissionCategoryType::Panel},
    {"total_war", MissionCategoryType::TotalWar},
};

// The condition may use ?2, ?3 and so on for its values.
engine::Vector<Category*> select(const std::string& condition, const ValueVector& values) {
    // The language must come first, since the join uses it as ?1. As that is a left join, a
    // category without texts in this language is still found, with empty title, detail and image.
    ValueVector all = {Quorvane::Internal::DeviceWrapper::getLanguage()};
    all.insert(all.end(), values.begin(), values.end());
    engine::Vector<Category*> found;
    for (const auto& cells : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT a.mission_category_id, coalesce(a.type, ''), a.start_date, a.end_date, a.min_rank, "
             "a.max_rank, a.priority, a.is_beginner, coalesce(b.title, ''), coalesce(b.detail, ''), "
             "coalesce(b.image_filename, '') FROM mst.mission_categories a "
             "LEFT JOIN mst.mission_categories_i18n b "
             "ON a.mission_category_id = b.mission_category_id AND b.language = ?1 WHERE " +
                 condition + " ORDER BY a.priority DESC, a.mission_category_id",
             all)) {
        // Each read moves on to the next cell, so the setters must follow the order of the columns
        // above.
        RowReader row(cells);
        Category* category = Category::create();
        category->setId(row.number());
        category->setType(Category::toCategoryType(row.text()));
        category->setStart(DateTime::fromString(row.text()));
        category->setEnd(DateTime::fromString(row.text()));
        category->setMinRank(row.number());
        category->setMaxRank(row.number());
        category->setPriority(row.number());
        category->setForBeginner(row.number() == 1);
        category->setTitle(row.text());
        category->setDescription(row.text());
        category->setImageFilename(row.text());
        found.pushBack(category);
    }
    return found;
}

// The list is often a temporary that drops its references when the caller returns. The extra
// reference, left to the pool, keeps the category alive for whoever asked.
Category* firstOf(const engine::Vector<Category*>& found) {
    return found.empty() ? nullptr : engine::pooled(engine::RefPtr<Category>(found.front()));
}

// A periodic mission leaves the lists once it is received and its period over; a normal one stays.
bool isPast(const MissionModel* mission, const DateTime& now) {
    // A daily mission received on Monday whose period ends that night is still listed on Monday
    // and gone on Tuesday. One that expired without being received isn't past by this test:
    // getMissions drops it by its state, getAllStateMissions keeps it.
    return mission->getType() != MissionType::Normal && mission->getStatus() == MissionState::Received &&
           mission->getExpiredDate() < now;
}

}  // namespace

Category* Category::create() {
    auto* category = new Category;
    category->autorelease();
    return category;
}

// To loadValues a negative id means any category, so without this check -1 would give the one of
// the highest priority instead of null.
Category* Category::createFromId(int id) {
    return id < 0 ? nullptr : firstOf(loadValues(id, MissionCategoryType::None));
}

// Doesn't look at the period, unlike createCategoriesFromType, so the category may be over or not
// yet begun.
Category* Category::createFromType(MissionCategoryType type) {
    return firstOf(select("a.type = ?2", {fromCategoryType(type)}));
}

// Both ends belong to the period. A category that lacks either date isn't found, because a
// comparison with NULL doesn't hold in SQL.
engine::Vector<Category*> Category::createCategoriesFromType(MissionCategoryType type) {
    return select("a.type = ?2 AND a.start_date <= ?3 AND a.end_date >= ?3",
                  {fromCategoryType(type), DateTime::now(true).toString()});
}

engine::Vector<Category*> Category::getCategories(int id, MissionCategoryType type) {
    return loadValues(id, type);
}

// Each half of the condition can be switched off by its value. createFromId(5) passes 5 and None,
// so only the id decides; -1 with Daily leaves only the type.
engine::Vector<Category*> Category::loadValues(int id, MissionCategoryType type) {
    return select("(?2 < 0 OR a.mission_category_id = ?2) AND (?3 = '' OR a.type = ?3)",
                  {id, fromCategoryType(type)});
}

MissionCategoryType Category::toCategoryType(const std::string& text) {
    return valueOfWord(kTypes, text, MissionCategoryType::None);
}

std::string Category::fromCategoryType(MissionCategoryType type) {
    return wordOf(kTypes, type);
}

// An empty result isn't remembered: as long as nothing qualifies, each call searches again. The
// reference is to the kept list itself, so a caller who changes it changes what later callers see,
// isClosed included.
engine::Vector<MissionModel*>& Category::getMissions() {
    if (!missions.empty()) return missions;
    const auto now = DateTime::now(true);
    for (const auto& list : {MissionModel::getMissions(id), DailyMissionModel::getMissions(id),
                             WeeklyMissionModel::getMissions(id)}) {
        for (MissionModel* mission : list) {
            const MissionState state = mission->getStatus();
            // The rewards are asked for last because getAchievements may have to query the
            // database; missions ruled out by state or period are spared that.
            if (state != MissionState::Upcoming && state != MissionState::Expired && !isPast(mission, now) &&
                !mission->getAchievements().empty())
                missions.pushBack(mission);
        }
    }
    return missions;
}

// Differs from getMissions in that upcoming and expired missions stay in. It has a list of its
// own, so filling one leaves the other untouched.
engine::Vector<MissionModel*>& Category::getAllStateMissions() {
    if (!allStateMissions.empty()) return allStateMissions;
    const auto now = DateTime::now(true);
    for (const auto& list :
         {MissionModel::getAllStateMissions(id), DailyMissionModel::getAllStateMissions(id),
          WeeklyMissionModel::getAllStateMissions(id)}) {
        for (MissionModel* mission : list) {
            if (!isPast(mission, now) && !mission->getAchievements().empty())
                allStateMissions.pushBack(mission);
        }
    }
    return allStateMissions;
}

// Adds up three counts in a single query; the numbered placeholders let them share the two values.
// Since -1 marks what isn't counted yet, a total of 0 is kept as well, unlike an empty list.
int Category::getTotalMissionCount() {
    if (totalMissionCount >= 0) return totalMissionCount;
    std::string sql =
        "SELECT (SELECT count(*) FROM mst.missions WHERE mission_category_id = ?1 "
        "AND (begin_date IS NULL OR begin_date < ?2) AND (expired_date IS NULL OR expired_date > ?2))";
    // The table and column names are built from the kind, so daily and weekly tables must be named
    // alike. A daily mission in two groups, each with one running schedule, gives two joined rows
    // and counts 2. Here a missing date leaves that side open, and the bounds themselves are
    // excluded.
    for (const std::string kind : {"daily", "weekly"}) {
        const std::string mission = kind + "_mission_id", group = kind + "_mission_group_id";
        sql += " + (SELECT count(*) FROM mst." + kind + "_missions a JOIN mst." + kind +
               "_mission_groups b ON a." + mission + " = b." + mission + " JOIN mst." + kind +
               "_mission_schedules c ON b." + group + " = c." + group +
               " WHERE a.mission_category_id = ?1 AND (c.start_date IS NULL OR c.start_date < ?2) "
               "AND (c.end_date IS NULL OR c.end_date > ?2))";
    }
    const auto rows =
        SQLiteManager::getInstance()->getValuesForKeys(sql, {id, DateTime::now(true).toString()});
    totalMissionCount = rows.empty() ? 0 : RowReader(rows.front()).number();
    return totalMissionCount;
}

// True for an empty list, too. A completed mission keeps the category open, as its reward is still
// to be received: Received, Received, Completed gives false.
bool Category::isClosed() {
    const auto& list = getMissions();
    return std::all_of(list.begin(), list.end(), [](const MissionModel* mission) {
        const MissionState state = mission->getStatus();
        return state == MissionState::Upcoming || state == MissionState::Received;
    });
}
