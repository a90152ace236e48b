/*
 * Reads the story's chapters and their quests from the database. allStoryChapters builds new
 * chapter objects on each call, and getStoryChapters and getStoryChaptersisCommingSoon pick from
 * them by date. A chapter looks up its quests when first asked and keeps them, so these lists last
 * no longer than the chapter object. The last two methods return bare ids and rows and build no
 * models.
 */
#include "Classes/models/Quest/Area/StoryChapter.h"

#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using engine::Vector;
using Quorvane::DateTime;
using Quorvane::SQLiteManager;

AreaModel::StoryChapter* AreaModel::StoryChapter::create() {
    auto* model = new StoryChapter;
    model->autorelease();
    return model;
}

Vector<AreaModel*> AreaModel::StoryChapter::getAreas() {
    // An empty list counts as not yet loaded, so the search is repeated until some area is
    // available. After that the list stands, even if an area opens or closes later.
    if (areas.empty()) {
        for (AreaModel* area : getAllAreas()) {
            if (area->isAvailable()) areas.pushBack(area);
        }
    }
    return areas;
}

Vector<AreaModel*> AreaModel::StoryChapter::getAllAreas() {
    if (!allAreas.empty()) return allAreas;
    for (const Row& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT a.quest_id FROM mst.story_quest_groups a JOIN mst.event_quests b ON a.quest_id = "
             "b.quest_id "
             "WHERE a.story_quest_chapter_id = ? ORDER BY b.priority DESC",
             {chapterId})) {
        // A quest for which no model can be created is left out, so the list may be shorter than
        // the chapter's group.
        if (AreaModel* area = AreaModel::create(RowReader(row).number())) allAreas.pushBack(area);
    }
    return allAreas;
}

// In the order of the story.
Vector<AreaModel::StoryChapter*> AreaModel::allStoryChapters() {
    Vector<StoryChapter*> chapters;
    // An inner join: a chapter without a text row in the device language is missing from the list
    // altogether.
    for (const Row& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT a.story_quest_chapter_id, a.start_date, a.end_date, coalesce(b.name, ''), "
             "coalesce(b.image_filename, ''), coalesce(b.background_image_filename, '') "
             "FROM mst.story_quest_chapters a JOIN mst.story_quest_chapters_i18n b "
             "ON a.story_quest_chapter_id = b.story_quest_chapter_id WHERE b.language = ? "
             "ORDER BY a.display_order, a.story_quest_chapter_id",
             {Quorvane::Internal::DeviceWrapper::getLanguage()})) {
        auto* chapter = StoryChapter::create();
        RowReader next(row);
        // Read in the order of the SELECT, since each call takes the next column.
        chapter->setChapterId(next.number());
        chapter->setStart(DateTime::fromString(next.text()));
        chapter->setEnd(DateTime::fromString(next.text()));
        chapter->setName(next.text());
        chapter->setImageFilename(next.text());
        chapter->setBackgroundImageFilename(next.text());
        chapters.pushBack(chapter);
    }
    return chapters;
}

Vector<AreaModel::StoryChapter*> AreaModel::getStoryChapters() {
    const DateTime now = DateTime::now(true);
    Vector<StoryChapter*> current;
    for (StoryChapter* chapter : allStoryChapters()) {
        // Both borders belong to the chapter: it is current in its first and in its last second.
        if (chapter->getStart() <= now && now <= chapter->getEnd()) current.pushBack(chapter);
    }
    return current;
}

AreaModel::StoryChapter* AreaModel::getStoryChaptersisCommingSoon() {
    const DateTime now = DateTime::now(true);
    for (StoryChapter* chapter : allStoryChapters()) {
        // Returns the first match in display order, which need not be the one that starts soonest.
        // On the 1st at noon, a start on the 8th at noon still counts, one second later does not.
        if (now < chapter->getStart() && chapter->getStart() <= now.addDays(7)) return chapter;
    }
    return nullptr;
}

// Finds the stages that name this quest as their predecessor and gives the chapters of those
// stages' quests. An id is repeated when several such stages lead to the same chapter.
std::vector<int> AreaModel::getNextChapterIds(int questId) {
    std::vector<int> ids;
    for (const Row& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT b.story_quest_chapter_id FROM mst.stages a "
             "JOIN mst.story_quest_groups b ON a.quest_id = b.quest_id "
             "WHERE a.valid_flg >= 3 AND a.is_deleted != 1 AND a.prev_quest_id = ? ORDER BY a.quest_id",
             {questId})) {
        ids.push_back(RowReader(row).number());
    }
    return ids;
}

// Gives the stages with a row in the player's own table, for chapters running now. A questId of 0
// or less asks for all quests. The moment is passed as text, so the comparison relies on the
// stored dates having the same layout.
std::vector<AreaModel::Row> AreaModel::getValidStoryStageIds(int questId) {
    return SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT c.quest_id, c.stage_id FROM mst.story_quest_chapters a "
        "JOIN mst.story_quest_groups b ON a.story_quest_chapter_id = b.story_quest_chapter_id "
        "JOIN usr.player_quests c ON b.quest_id = c.quest_id "
        "WHERE a.start_date <= ?1 AND a.end_date >= ?1 AND (?2 <= 0 OR b.quest_id = ?2)",
        {DateTime::now(true).toString(), questId});
}
