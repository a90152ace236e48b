/*
 * Reads from the local tables what the tiles of the quest top show. Each getter joins a calendar
 * table with its texts in the player's language, keeps the rows whose period includes now and
 * copies the columns into a new data object. RowReader hands out the columns one after another, so
 * the calls that fill an object must follow the order of the SELECT. Event, story and daily give
 * one object or null, while the special tiles come as a list.
 */
#include "Classes/Keeper/Quest/QuestTiles.h"

#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Make.h"

using Quorvane::DateTime;
using Quorvane::SQLiteManager;

namespace {

// The new object's first reference passes to the pool, so a caller that wants to keep the object
// has to hold a reference of its own.
template <class T>
T* pooled() {
    return engine::pooled(RefPtr<T>::adopt(new T));
}

// Rows that are open now. The statement finds the language at ?1 and the time at ?2.
std::vector<SQLiteManager::Row> rowsOfNow(const char* sql) {
    // The time is bound as text and compared in SQL, so the dates in the tables need the same form
    // as toString gives. The statements include both ends of a period.
    return SQLiteManager::getInstance()->getValuesForKeys(
        sql, {Quorvane::Internal::DeviceWrapper::getLanguage(), DateTime::now(true).toString()});
}

}  // namespace

QuestKeeper::EventTileData* QuestKeeper::EventTileData::create() {
    return pooled<EventTileData>();
}

QuestKeeper::StoryTileData* QuestKeeper::StoryTileData::create() {
    return pooled<StoryTileData>();
}

QuestKeeper::DailyTileData* QuestKeeper::DailyTileData::create() {
    return pooled<DailyTileData>();
}

QuestKeeper::SpecialTileData* QuestKeeper::SpecialTileData::create() {
    return pooled<SpecialTileData>();
}

QuestKeeper::EventTileData* QuestKeeper::getEventTileData() {
    // If events 7 and 9 are both open, 9 is shown, as the higher id comes first. The join drops an
    // event that has no row in the player's language, even if it is open; a row without a picture
    // stays, with an empty file name.
    const auto rows = rowsOfNow(
        "SELECT a.event_information_id, a.start_date, a.end_date, coalesce(b.image_filename, '') "
        "FROM mst.quest_top_events a JOIN mst.quest_top_events_i18n b "
        "ON a.quest_top_event_id = b.quest_top_event_id "
        "WHERE b.language = ?1 AND a.start_date <= ?2 AND a.end_date >= ?2 "
        "ORDER BY a.quest_top_event_id DESC LIMIT 1");
    if (rows.empty()) return nullptr;
    RowReader row(rows.front());
    auto* data = EventTileData::create();
    // Same order as in the SELECT: id, start, end, picture. A column added there needs its read at
    // the same place here.
    data->setId(row.number());
    data->setStart(DateTime::fromString(row.text()));
    data->setEnd(DateTime::fromString(row.text()));
    data->setBanner(row.text());
    return data;
}

// The latest one that the player has come to.
QuestKeeper::StoryTileData* QuestKeeper::getStoryTileData() {
    // The join with the player's quests asks for a completed first stage. If stories 3, 4 and 5
    // are open and the player has completed the first stages of 3 and 4, then 4 is shown.
    const auto rows = rowsOfNow(
        "SELECT a.quest_id, a.from_stage_id, a.to_stage_id, a.start_date, a.end_date, "
        "coalesce(b.image_filename, '') "
        "FROM mst.quest_top_stories a JOIN mst.quest_top_stories_i18n b "
        "ON a.quest_top_story_id = b.quest_top_story_id "
        "JOIN usr.player_quests c ON a.quest_id = c.quest_id AND a.from_stage_id = c.stage_id "
        "WHERE b.language = ?1 AND a.start_date <= ?2 AND a.end_date >= ?2 "
        "AND coalesce(c.completed, '') != '' "
        "ORDER BY a.quest_top_story_id DESC LIMIT 1");
    if (rows.empty()) return nullptr;
    RowReader row(rows.front());
    auto* data = StoryTileData::create();
    // The three ids are all numbers, so swapping two of these reads would compile and mix up quest
    // and stages.
    data->setQuestId(row.number());
    data->setStartStageId(row.number());
    data->setEndStageId(row.number());
    data->setStart(DateTime::fromString(row.text()));
    data->setEnd(DateTime::fromString(row.text()));
    data->setBanner(row.text());
    return data;
}

QuestKeeper::DailyTileData* QuestKeeper::getDailyTileData() {
    // No id is selected, so the first read is already the start date; the id just decides which of
    // several open rows wins.
    const auto rows = rowsOfNow(
        "SELECT a.start_date, a.end_date, coalesce(b.image_filename, '') "
        "FROM mst.quest_top_dailies a JOIN mst.quest_top_dailies_i18n b "
        "ON a.quest_top_daily_id = b.quest_top_daily_id "
        "WHERE b.language = ?1 AND a.start_date <= ?2 AND a.end_date >= ?2 "
        "ORDER BY a.quest_top_daily_id DESC LIMIT 1");
    if (rows.empty()) return nullptr;
    RowReader row(rows.front());
    auto* data = DailyTileData::create();
    data->setStart(DateTime::fromString(row.text()));
    data->setEnd(DateTime::fromString(row.text()));
    data->setBanner(row.text());
    return data;
}

Vector<QuestKeeper::SpecialTileData*> QuestKeeper::getSpecialTileData() {
    Vector<SpecialTileData*> list;
    // No LIMIT here: every open row becomes a tile, by ascending display_order, and no open row
    // gives an empty list instead of null.
    for (const auto& values : rowsOfNow(
             "SELECT coalesce(a.quest_type, ''), coalesce(a.quest_id, -1), a.start_date, a.end_date, "
             "coalesce(b.image_filename, ''), coalesce(b.quest_type_banner_filename, ''), a.display_order "
             "FROM mst.quest_top_specials a JOIN mst.quest_top_specials_i18n b "
             "ON a.quest_top_special_id = b.quest_top_special_id "
             "WHERE b.language = ?1 AND a.start_date <= ?2 AND a.end_date >= ?2 "
             "ORDER BY a.display_order")) {
        RowReader row(values);
        auto* data = SpecialTileData::create();
        const QuestType type = AreaModel::toType(row.text());
        // Daily and weekly weapon quests are folded into Accessor, so a screen has one kind to
        // handle; other types pass unchanged.
        const bool dropsWeapons = type == QuestType::DailyAccessor || type == QuestType::WeeklyAccessor;
        data->setQuestType(dropsWeapons ? QuestType::Accessor : type);
        // A row without a quest arrives as -1 through the coalesce, which stands for the whole
        // kind.
        data->setQuestId(row.number());
        data->setStart(DateTime::fromString(row.text()));
        data->setEnd(DateTime::fromString(row.text()));
        // Two pictures follow each other: image_filename for the tile, then
        // quest_type_banner_filename for the banner.
        data->setTileImage(row.text());
        data->setBanner(row.text());
        data->setDisplayOrder(row.number());
        list.pushBack(data);
    }
    return list;
}
