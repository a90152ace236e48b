// How stages stand in the tables, and the player's progress in them.
#include "Classes/models/Quest/Area/LockAreaModel.h"
#include "Classes/models/Quest/Stage/RaidStageModel.h"
#include "Classes/models/Quest/Stage/ScoreAttackStageModel.h"
#include "Classes/models/Quest/Stage/TotalWarStageModel.h"
#include "Classes/models/Storage/ReplaceRows.h"
#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using engine::lookup;
using engine::Value;
using engine::ValueMap;
using engine::ValueVector;
using engine::Vector;
using Quorvane::DateTime;
using Quorvane::SQLiteManager;

namespace {

// Turns rows of one large stage query into StageModel objects and writes the player's progress
// back. The create and list methods run selectValues and pass its rows to createInstance, which
// relies on the exact column order of kStages. Progress goes to usr.player_quests, one stage at a
// time through save or as a list through insertPlayerQuests and replaceAllStatus. After a
// successful write these rebuild the count of playable stages per quest, so that table follows the
// rows.
constexpr std::size_t kTypeColumn = 23;

// The columns that `createInstance` reads, in its order. Of several closing periods the one that runs counts,
// else the next; of several daily limits the first that runs.
constexpr const char* kStages =
    "SELECT a.quest_id, a.stage_id, coalesce(c.name, ''), a.stamina, coalesce(a.thumbnail_character_id, -1), "
    "a.rank_exp, a.red_flg, a.blue_flg, a.green_flg, a.yellow_flg, a.heal_flg, a.attack_count, "
    "a.crash_panel_materials, coalesce(a.treasure_type, ''), coalesce(a.treasure_value, ''), "
    "coalesce(a.treasure_bug, ''), coalesce(a.treasure_potential_points, ''), a.background, a.bgm, "
    "a.bgm_boss, coalesce(a.bgm_boss_last, -1), a.continue_limit, a.stage_target, a.stage_type, "
    "a.completable_time, coalesce(b.completed, ''), a.need_rank, a.chat_type, "
    "EXISTS (SELECT 1 FROM mst.stage_pays d WHERE d.quest_id = a.quest_id AND d.stage_id = a.stage_id "
    "AND d.pay_cost >= 0), coalesce(e.type, ''), coalesce(e.frame, ''), coalesce(f.title, ''), "
    "coalesce(a.stage_difficulty_id, -1), coalesce(a.stage_gimmick_group_id, -1), "
    "coalesce(a.stage_rule_group_id, -1), coalesce(a.stage_boss_information_id, -1), a.autoplay_status, "
    "coalesce(a.prev_quest_id, -1), coalesce(a.prev_stage_id, -1), coalesce(b.is_reach_limit, 0), "
    "coalesce(b.play_count, 0), coalesce(b.limit_count, 0), "
    "coalesce((SELECT g.reset_time FROM mst.daily_limit_event_quests g WHERE g.quest_id = a.quest_id "
    "AND g.start_date <= ?2 AND g.end_date >= ?2 ORDER BY g.daily_limit_event_quest_id LIMIT 1), ''), "
    "a.help_unit_status_id, coalesce(h.view_type, 0), coalesce(h.close_start_date, ''), "
    "coalesce(h.close_end_date, ''), coalesce(i.detail, ''), coalesce(c.stage_character_filename, '') "
    "FROM mst.stages a LEFT JOIN usr.player_quests b ON a.quest_id = b.quest_id AND a.stage_id = b.stage_id "
    "LEFT JOIN mst.stages_i18n c ON a.quest_id = c.quest_id AND a.stage_id = c.stage_id AND c.language = ?1 "
    "LEFT JOIN mst.stage_difficulties e ON a.stage_difficulty_id = e.stage_difficulty_id "
    "AND e.is_deleted != 1 "
    "LEFT JOIN mst.stage_difficulties_i18n f ON a.stage_difficulty_id = f.stage_difficulty_id "
    "AND f.language = ?1 LEFT JOIN mst.stage_schedules h ON h.stage_schedules_id = "
    "(SELECT s.stage_schedules_id FROM mst.stage_schedules s WHERE s.quest_id = a.quest_id "
    "AND s.stage_id = a.stage_id ORDER BY s.close_end_date < ?2, s.close_start_date LIMIT 1) "
    "LEFT JOIN mst.stage_schedules_i18n i ON h.stage_schedules_id = i.stage_schedules_id "
    "AND i.language = ?1 WHERE a.quest_id = ?3 AND (?4 < 0 OR a.stage_id = ?4) AND a.valid_flg >= 3 "
    "AND (?5 OR a.is_deleted != 1) ORDER BY a.stage_id";

// The class has to be settled before any field is filled, since the object can't change its kind
// later. A new StageType needs its own case here.
StageModel* makeOfKind(StageType type) {
    switch (type) {
        case StageType::Normal:
            return StageModel::create();
        case StageType::ScoreAttack:
            return ScoreAttackStageModel::create();
        case StageType::Raid:
            return RaidStageModel::create();
        case StageType::TotalWar:
            return TotalWarStageModel::create();
    }
    return nullptr;
}

Vector<StageModel*> stagesOf(int questId, AreaModel* area, bool onlyAvailable) {
    Vector<StageModel*> stages;
    // A stage id of -1 makes the test on ?4 true for each row, so the whole quest is read, in
    // stage_id order and without deleted stages.
    for (const auto& row : StageModel::selectValues(SQLiteManager::getInstance(), questId, -1, false)) {
        StageModel* stage = StageModel::createInstance(row);
        // Availability is asked of the finished object, so each row is built first even if its
        // stage is then left out.
        if (onlyAvailable && !stage->isAvailable()) continue;
        stage->setArea(area);
        stages.pushBack(stage);
    }
    return stages;
}

// The first that can be played, else the last.
StageModel* stageOf(int questId, int stageId, AreaModel* area, bool includeDeleted) {
    // Stays null if the query finds no row. That is how create and createForce report a stage that
    // doesn't exist, and their callers test for it.
    StageModel* stage = nullptr;
    for (const auto& row :
         StageModel::selectValues(SQLiteManager::getInstance(), questId, stageId, includeDeleted)) {
        stage = StageModel::createInstance(row);
        if (stage->isAvailable()) return stage;
        if (area) stage->setArea(area);
    }
    return stage;
}

}  // namespace

// Progress is joined from the left, so a stage the player has never touched still yields a row,
// with an empty completed and zero counts. Closing periods are sorted by whether they are over,
// then by start. On day 10, with periods 1 to 5, 8 to 20 and 25 to 30, the first sorts last and 8
// to 20 is taken; on day 21 it is 25 to 30. If all are over, the earliest started is used.
std::vector<StageModel::Row> StageModel::selectValues(SQLiteManager* db, int questId, int stageId,
                                                      bool includeDeleted) {
    // The order of these values is the numbering in kStages: ?1 language, ?2 the current time, ?3
    // quest, ?4 stage, ?5 whether deleted rows count.
    return db->getValuesForKeys(kStages, {Quorvane::Internal::DeviceWrapper::getLanguage(),
                                          DateTime::now(true).toString(), questId, stageId, includeDeleted});
}

// Each read moves on by one column, so the assignments must stay in the order of the SELECT. A
// column added, dropped or moved there needs the same change here, or each field after it gets its
// neighbour's value.
StageModel* StageModel::createInstance(const Row& row, QuestType) {
    // Picked by index because the kind decides which class to make, before the reading in order
    // begins. Counting from 0 with quest_id, stage_type is column 23; a column added before it
    // shifts that number.
    const StageType type = toType(row[kTypeColumn]);
    StageModel* stage = makeOfKind(type);
    RowReader next(row);
    stage->areaId = next.number();
    stage->stageId = next.number();
    stage->name = next.text();
    stage->cost = next.number();
    stage->thumbnailUnitId = next.number();
    stage->rankExperience = next.number();
    // Only 1 switches a block colour on; any other number leaves it off.
    stage->redBlockAvailable = next.number() == 1;
    stage->blueBlockAvailable = next.number() == 1;
    stage->greenBlockAvailable = next.number() == 1;
    stage->yellowBlockAvailable = next.number() == 1;
    stage->healBlockAvailable = next.number() == 1;
    stage->tapCount = next.number();
    stage->crashPanelMaterials = next.number();
    // The declarations run from left to right, which fixes the order of these three reads. The
    // call below then contains only a single read, so the order of its arguments doesn't matter.
    const std::string &treasure = next.text(), &values = next.text(), &bugs = next.text();
    stage->treasures = toTreasures(treasure, values, bugs, next.text());
    stage->backgroundId = next.number();
    stage->bgmId = next.number();
    stage->bossBgmId = next.number();
    stage->bossLastBgmId = next.number();
    stage->continueLimit = next.number();
    stage->target = toTarget(next.text());
    // The same column that chose the class is read again here, both to fill the field and to bring
    // the reader to the next one.
    stage->type = toType(next.text());
    stage->completableTimes = toCompletableTimes(next.text());
    stage->status = toStatus(next.text());
    stage->needRank = next.number();
    stage->chatType = toChatType(next.text());
    // Comes from the EXISTS over mst.stage_pays: the stage has a pay row with a cost of 0 or more.
    // Whether the player has already paid doesn't enter into it.
    stage->locked = next.number() == 1;
    stage->questDifficulty = toQuestDifficulty(next.text());
    stage->questDifficultyFrame = toQuestDifficultyFrame(next.text());
    stage->questDifficultyTitle = next.text();
    stage->difficultyId = next.number();
    stage->gimmickGroupId = next.number();
    stage->ruleGroupId = next.number();
    stage->bossInfoId = next.number();
    stage->autoplayStatus = next.number();
    stage->prevQuestId = next.number();
    stage->prevStageId = next.number();
    stage->reachLimit = next.number() == 1;
    stage->playCount = next.number();
    stage->limitCount = next.number();
    // Read for each kind of stage, so that the reader moves on, but kept only for a normal stage
    // that has a daily limit running now.
    const std::string& resetTime = next.text();
    if (type == StageType::Normal && !resetTime.empty()) stage->resetTime = resetTime;
    stage->helpUnitStatusId = next.number();
    stage->viewType = toClosedStageViewType(next.number());
    stage->closeStartDate = next.date(DateTime::min());
    stage->closeEndDate = next.date(DateTime::min());
    stage->scheduleMessage = next.text();
    stage->stageCharacterFilename = next.text();
    return stage;
}

StageModel* StageModel::create(int questId, int stageId, AreaModel* area) {
    return stageOf(questId, stageId, area, false);
}

// Also finds stages marked as deleted. The valid_flg condition still applies, so this can return
// null as well.
StageModel* StageModel::createForce(int questId, int stageId, AreaModel* area) {
    return stageOf(questId, stageId, area, true);
}

Vector<StageModel*> StageModel::getStages(int questId) {
    // One area object is made here and shared by all stages in the list.
    return stagesOf(questId, AreaModel::create(questId), false);
}

Vector<StageModel*> StageModel::getStages(AreaModel* area) {
    return stagesOf(area->getAreaId(), area, false);
}

Vector<StageModel*> StageModel::getAvailableStages(int questId) {
    return stagesOf(questId, AreaModel::create(questId), true);
}

Vector<StageModel*> StageModel::getAvailableStages(AreaModel* area) {
    return stagesOf(area->getAreaId(), area, true);
}

StageModel* StageModel::getPrevStage() {
    // A previous quest of -1 means there is none. The stage is looked up on first use and kept; if
    // it can't be found, prevStage stays null and the next call tries again.
    if (!prevStage && prevQuestId >= 0) prevStage = create(prevQuestId, prevStageId, nullptr);
    return prevStage;
}

// Looks across all quests, not only this stage's. A difficulty is in the set as soon as one stage
// of it has been cleared.
std::set<QuestDifficulty> StageModel::getClearedDifficulties() {
    std::set<QuestDifficulty> difficulties;
    for (const Row& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT DISTINCT b.type FROM mst.stages a "
             "JOIN mst.stage_difficulties b ON a.stage_difficulty_id = b.stage_difficulty_id "
             "AND b.is_deleted != 1 JOIN usr.player_quests c ON a.quest_id = c.quest_id "
             "AND a.stage_id = c.stage_id WHERE c.completed = 'clear'")) {
        difficulties.insert(toQuestDifficulty(row[0]));
    }
    return difficulties;
}

// ---- The player's progress ----

namespace {

// Table and columns in one piece, so that the single write and the list write fill the same
// columns. Both give their values in this order.
constexpr const char* kProgress =
    "usr.player_quests (quest_id, stage_id, start_date, end_date, completed, unlocked_time, is_reach_limit, "
    "play_count, limit_count)";
// Must equal the number of columns named above, as replaceRows gets it together with one flat list
// of values.
constexpr int kProgressColumns = 9;

}  // namespace

bool StageModel::replaceValues(SQLiteManager* db) {
    Value start, end;
    AreaModel* quest = getArea();
    // Only an event area brings a start and an end; for other areas both stay default values. The
    // cast of a null area gives null, so a stage without one can be saved too.
    if (auto* event = dynamic_cast<EventAreaModel*>(quest)) {
        start = event->getStart().toString();
        end = event->getEnd().toString();
    }
    // The unlock count belongs to the area, not to the stage, and is written as 0 if the area
    // isn't a lock area.
    auto* lock = dynamic_cast<LockAreaModel*>(quest);
    // The counts are rebuilt only if the row was written, and the result is true only if both
    // succeed.
    return db->replaceValues(std::string("REPLACE INTO ") + kProgress + " VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?)",
                             {areaId, stageId, start, end, fromStatus(status),
                              lock ? lock->getUnlockedCount() : 0, reachLimit, playCount, limitCount}) &&
           updatePlayerAvailableStageCounts();
}

bool StageModel::save() {
    return replaceValues(SQLiteManager::getInstance());
}

bool StageModel::deleteAllStatus() {
    return SQLiteManager::getInstance()->deleteForKey("DELETE FROM usr.player_quests");
}

// Flattens the entries into one list of values, nine for each stage: three entries give 27 values,
// with the second stage starting at index 9. The last three come from the nested daily_limit_count
// map.
bool StageModel::insertPlayerQuests(const ValueVector& list) {
    ValueVector rows;
    rows.reserve(list.size() * kProgressColumns);
    for (const Value& entry : list) {
        const ValueMap& stage = entry.asMap();
        const ValueMap& limit = lookup(stage, "daily_limit_count").asMap();
        // A braced list is evaluated from left to right and keeps the column order of kProgress.
        // The values belong to a temporary that lives until the loop ends, so they can be moved
        // out.
        for (Value& value :
             ValueVector{lookup(stage, "quest_id").asInt(), lookup(stage, "stage_id").asInt(),
                         lookup(stage, "start_date").asString(), lookup(stage, "end_date").asString(),
                         lookup(stage, "completed").asString(), lookup(stage, "unlocked_time").asInt(),
                         lookup(limit, "is_reach").asBool() ? 1 : 0, lookup(limit, "play_count").asInt(),
                         lookup(limit, "limit_count").asInt()}) {
            rows.push_back(std::move(value));
        }
    }
    return replaceRows(kProgress, kProgressColumns, rows) && updatePlayerAvailableStageCounts();
}

bool StageModel::replaceAllStatus(const ValueVector& list) {
    auto* db = SQLiteManager::getInstance();
    // Marks the border between old and new rows, so it has to be read before anything is written.
    // If the highest rowid is 40 and three stages are written, they get 41 to 43, and deleting up
    // to 40 leaves just those. Writing comes first, so a failed insert stops the chain before
    // anything is deleted. The counts are rebuilt once more at the end, because the rebuild within
    // the insert still saw the old rows.
    const auto old = db->getValuesForKeys("SELECT max(rowid) FROM usr.player_quests");
    if (old.empty()) return false;
    // Whoever is written again gets a new row.
    return insertPlayerQuests(list) &&
           db->deleteForKey("DELETE FROM usr.player_quests WHERE rowid <= ?", {std::stoi(old[0][0])}) &&
           updatePlayerAvailableStageCounts();
}

// For each quest, how many stages can be played or played again.
bool StageModel::updatePlayerAvailableStageCounts() {
    auto* db = SQLiteManager::getInstance();
    // Emptied first, so that a quest with no playable stage left loses its row instead of keeping
    // an old number. A cleared stage counts unless it can be completed only once: with one stage
    // open, one cleared and repeatable and one cleared with 'once', the quest gets 2. Rows whose
    // completed is null aren't counted.
    return db->deleteForKey("DELETE FROM usr.player_available_stage_counts") &&
           db->replaceValues(
               "INSERT INTO usr.player_available_stage_counts "
               "SELECT a.quest_id, count(a.completed) FROM usr.player_quests a JOIN mst.stages b "
               "ON a.quest_id = b.quest_id AND a.stage_id = b.stage_id AND b.valid_flg >= 3 "
               "AND b.is_deleted != 1 WHERE a.completed != 'clear' OR b.completable_time != 'once' "
               "GROUP BY a.quest_id");
}
