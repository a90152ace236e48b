/*
 * Loads stories from a database that keeps one row per spoken line. selectValues joins the group,
 * its lines, their texts and the character names in one query and builds a StorySerifModel from
 * each row. getStoriesFor only finds out which stories are open now, and create then loads each of
 * them with a query of its own.
 */
#include "Classes/models/Story/StoryModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::DateTime;
using Quorvane::SQLiteManager;

StoryModel::StorySerifModel* StoryModel::StorySerifModel::create() {
    auto* model = new StorySerifModel;
    model->autorelease();
    return model;
}

StoryModel* StoryModel::create() {
    auto* model = new StoryModel;
    model->autorelease();
    return model;
}

StoryModel* StoryModel::create(int groupId, int storyId) {
    StoryModel* story = create();
    story->selectValues(SQLiteManager::getInstance(), groupId, storyId);
    return story;
}

bool StoryModel::selectValues(SQLiteManager* db, int group, int id) {
    const std::string language = Quorvane::Internal::DeviceWrapper::getLanguage();
    // The inner join on the texts drops a line that has none in this language, while the left join
    // keeps one whose character has no name. A name given with the line wins over that of the
    // character.
    const auto rows = db->getValuesForKeys(
        "SELECT a.story_group_id, a.name, b.story_id, a.play_scene, a.play_type, a.start_date, a.end_date, "
        "b.character_id, coalesce(c.character_name, coalesce(d.name, '')), coalesce(b.frame, ''), "
        "coalesce(b.emotion, ''), coalesce(c.optional_image_file_name, ''), coalesce(b.bgm, ''), "
        "coalesce(b.volume, 1), coalesce(c.serif, ''), coalesce(c.se, '') FROM story_groups a "
        "JOIN stories b ON a.story_group_id = b.story_group_id "
        "JOIN stories_i18n c ON b.story_group_id = c.story_group_id AND b.story_id = c.story_id "
        "AND b.display_order = c.display_order AND c.language = ? "
        "LEFT JOIN characters_i18n d ON b.character_id = d.character_id AND d.language = ? "
        "WHERE a.story_group_id = ? AND b.story_id = ? AND a.valid_flg >= ? AND a.is_deleted <> 1 "
        "AND b.is_deleted <> 1 AND c.is_deleted <> 1 ORDER BY b.display_order",
        {language, language, group, id, 3});
    for (const auto& row : rows) {
        RowReader in(row);
        // The reads below follow the column order of the SELECT, so both must change together. The
        // story's own fields repeat in each row and are simply set again.
        groupId = in.number();
        name = in.text();
        storyId = in.number();
        scene = toScene(in.text());
        type = toType(in.text());
        start = DateTime::fromString(in.text());
        end = DateTime::fromString(in.text());
        StorySerifModel* line = StorySerifModel::create();
        line->setCharacterId(in.number());
        line->setCharacterName(in.text());
        line->setFrame(in.text());
        line->setEmotion(in.text());
        line->setOptionalImageFileName(in.text());
        line->setBgm(in.text());
        line->setVolume(in.real());
        line->setSerif(in.text());
        line->setSE(in.text());
        serifs.pushBack(line);
    }
    return !rows.empty();
}

engine::Vector<StoryModel*> StoryModel::getStoriesFor(Scene scene) {
    // The period is compared as text, which works because the parts run from year to second with
    // fixed widths. Both ends count as open.
    const std::string now = DateTime::now(true).toString("%Y-%m-%d %H:%M:%S");
    engine::Vector<StoryModel*> stories;
    // DISTINCT folds the rows of a story's lines into one; without it a story of five lines would
    // be listed five times.
    for (const auto& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT DISTINCT a.story_group_id, b.story_id FROM story_groups a "
             "JOIN stories b ON a.story_group_id = b.story_group_id "
             "WHERE a.play_scene = ? AND a.start_date <= ? AND a.end_date >= ? AND a.valid_flg >= 3 "
             "AND a.is_deleted <> 1 AND b.is_deleted <> 1 "
             "ORDER BY a.start_date, a.story_group_id, b.story_id",
             {fromScene(scene), now, now})) {
        RowReader in(row);
        // Read ahead of the call, since C++ doesn't fix the order in which arguments are
        // evaluated.
        const int group = in.number();
        stories.pushBack(create(group, in.number()));
    }
    return stories;
}
