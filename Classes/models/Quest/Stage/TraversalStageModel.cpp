/*
 * Builds the cells of a traversal board and keeps their progress. A cell joins two sources: the
 * board's own row gives ids, position, status, limits and treasures, while the stage it refers to
 * gives what is played, such as cost, blocks and music. `selectReferenceValues` fetches the board
 * rows, and `convertTraversalStage` loads the referenced stage, copies it into a new cell and then
 * lays the board's values over it. Progress and used units are stored under the schedule and the
 * cell's own ids, not under those of the reference.
 */
#include "Classes/models/Quest/Stage/TraversalStageModel.h"

#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using engine::Vector;
using Quorvane::SQLiteManager;

TraversalStageModel* TraversalStageModel::create() {
    auto* model = new TraversalStageModel;
    model->autorelease();
    return model;
}

// A cell without a status is closed. A cleared one stays open unless it can be completed only
// once.
bool TraversalStageModel::isAvailable() {
    if (getStatus() == QuestStatus::None) return false;
    return getStatus() != QuestStatus::Clear || getCompletableTimes() != QuestCompletableTimes::Once;
}

// Cells from `getStages` carry the area they were asked for. A cell made alone builds its area at
// the first call and keeps it, so its schedule and quest ids must be set before.
AreaModel* TraversalStageModel::getArea() {
    if (fixedArea) return fixedArea;
    if (!area) area = TraversalAreaModel::create(scheduleId, getAreaId());
    return area;
}

// Null if the board has no such cell, or if the stage it refers to can't be loaded.
TraversalStageModel* TraversalStageModel::create(int scheduleId, int questId, int stageId) {
    const auto rows = selectReferenceValues(SQLiteManager::getInstance(), scheduleId, questId, stageId);
    return rows.empty() ? nullptr : convertTraversalStage(rows[0], scheduleId, questId);
}

Vector<StageModel*> TraversalStageModel::getStages(TraversalAreaModel* area) {
    Vector<StageModel*> cells;
    const int scheduleId = area->getScheduleId(), questId = area->getAreaId();
    // The -1 asks for the whole board, which comes row by row from the lowest y, and by x within a
    // row.
    for (const Row& row : selectReferenceValues(SQLiteManager::getInstance(), scheduleId, questId, -1)) {
        TraversalStageModel* cell = convertTraversalStage(row, scheduleId, questId);
        if (!cell) continue;
        // All cells share the caller's area; otherwise each would create one of its own in
        // `getArea`.
        cell->setFixedArea(area);
        cells.pushBack(cell);
    }
    return cells;
}

std::vector<StageModel::Row> TraversalStageModel::selectReferenceValues(SQLiteManager* db, int scheduleId,
                                                                        int questId, int stageId) {
    // The left joins keep a cell that has no progress yet or no stage row of its own. The missing
    // values then come as '' or -1 instead of null. The columns are read by position in
    // `convertTraversalStage`, so their order must match there.
    return db->getValuesForKeys(
        "SELECT b.stage_id, b.reference_quest_id, b.reference_stage_id, c.x, c.y, coalesce(d.completed, ''), "
        "coalesce(e.continue_limit, -1), coalesce(e.need_rank, -1), coalesce(e.prev_quest_id, -1), "
        "coalesce(e.prev_stage_id, -1), coalesce(e.treasure_type, ''), coalesce(e.treasure_value, ''), "
        "coalesce(e.treasure_bug, ''), coalesce(e.treasure_potential_points, '') "
        "FROM mst.traversal_groups a JOIN mst.traversal_expanded_stages b ON a.quest_id = b.quest_id "
        "JOIN mst.traversal_boards c ON a.traversal_board_group_id = c.traversal_board_group_id "
        "AND b.stage_id = c.stage_id LEFT JOIN usr.traversal_quests d "
        "ON a.traversal_schedule_id = d.traversal_schedule_id AND b.quest_id = d.quest_id "
        "AND b.stage_id = d.stage_id "
        "LEFT JOIN mst.stages e ON b.quest_id = e.quest_id AND b.stage_id = e.stage_id "
        "WHERE a.traversal_schedule_id = ?1 AND a.quest_id = ?2 AND (?3 < 0 OR b.stage_id = ?3) "
        "ORDER BY c.y, c.x",
        {scheduleId, questId, stageId});
}

TraversalStageModel* TraversalStageModel::convertTraversalStage(const Row& row, int scheduleId, int questId) {
    RowReader next(row);
    const int stageId = next.number(), referenceQuestId = next.number(), referenceStageId = next.number();
    const auto played = selectValues(SQLiteManager::getInstance(), referenceQuestId, referenceStageId, false);
    if (played.empty()) return nullptr;
    // The copy comes first because it also sets the quest and stage ids of the reference. The
    // setters below replace them with the cell's own; the other way round, progress would be saved
    // under the reference.
    TraversalStageModel* cell = convertTraversalStage(createInstance(played[0]));
    cell->setScheduleId(scheduleId);
    cell->setAreaId(questId);
    cell->setStageId(stageId);
    cell->setReferenceAreaId(referenceQuestId);
    cell->setReferenceStageId(referenceStageId);
    cell->setPositionX(next.number());
    cell->setPositionY(next.number());
    cell->setStatus(toStatus(next.text()));
    cell->setContinueLimit(next.number());
    cell->setNeedRank(next.number());
    cell->setPrevQuestId(next.number());
    cell->setPrevStageId(next.number());
    // Declarators are evaluated from left to right, so these three reads follow the column order.
    // The fourth can stand in the call below since it is the only read among the arguments.
    const std::string &treasure = next.text(), &values = next.text(), &bugs = next.text();
    cell->setTreasures(toTreasures(treasure, values, bugs, next.text()));
    return cell;
}

// Copies field by field, so a new field of the base reaches the cells only if it is added here.
// Status, continue limit, needed rank, previous stage and treasures are left out on purpose of the
// other overload, which takes them from the board's row. The given stage must not be null.
TraversalStageModel* TraversalStageModel::convertTraversalStage(StageModel* stage) {
    TraversalStageModel* cell = create();
    cell->setAreaId(stage->getAreaId());
    cell->setStageId(stage->getStageId());
    cell->setName(stage->getName());
    cell->setType(stage->getType());
    cell->setCost(stage->getCost());  // with the bonus of its own quest; the board's comes on top
    cell->setThumbnailUnitId(stage->getThumbnailUnitId());
    cell->setStageCharacterFilename(stage->getStageCharacterFilename());
    cell->setRankExperience(stage->getRankExperience());
    cell->setRedBlockAvailable(stage->isRedBlockAvailable());
    cell->setBlueBlockAvailable(stage->isBlueBlockAvailable());
    cell->setGreenBlockAvailable(stage->isGreenBlockAvailable());
    cell->setYellowBlockAvailable(stage->isYellowBlockAvailable());
    cell->setHealBlockAvailable(stage->isHealBlockAvailable());
    cell->setTapCount(stage->getTapCount());
    cell->setCrashPanelMaterials(stage->getCrashPanelMaterials());
    cell->setBackgroundId(stage->getBackgroundId());
    cell->setBgmId(stage->getBgmId());
    cell->setBossBgmId(stage->getBossBgmId());
    cell->setBossLastBgmId(stage->getBossLastBgmId());
    cell->setTarget(stage->getTarget());
    cell->setCompletableTimes(stage->getCompletableTimes());
    cell->setChatType(stage->getChatType());
    cell->setLocked(stage->isLocked());
    cell->setAutoplayStatus(stage->getAutoplayStatus());
    cell->setQuestDifficulty(stage->getQuestDifficulty());
    cell->setQuestDifficultyFrame(stage->getQuestDifficultyFrame());
    cell->setQuestDifficultyTitle(stage->getQuestDifficultyTitle());
    cell->setGimmickGroupId(stage->getGimmickGroupId());
    cell->setRuleGroupId(stage->getRuleGroupId());
    cell->setBossInfoId(stage->getBossInfoId());
    cell->setViewType(stage->getViewType());
    cell->setScheduleMessage(stage->getScheduleMessage());
    return cell;
}

// Writes the same ids that `selectReferenceValues` joins on, and the status as the text that
// `toStatus` reads back.
bool TraversalStageModel::replaceValues(SQLiteManager* db) {
    return db->replaceValues(
        "REPLACE INTO usr.traversal_quests (traversal_schedule_id, quest_id, stage_id, "
        "completed) VALUES (?, ?, ?, ?)",
        {scheduleId, getAreaId(), getStageId(), fromStatus(getStatus())});
}

std::set<int> TraversalStageModel::getUsedUnits() {
    std::set<int> units;
    for (const Row& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT unit_no FROM usr.traversal_used_units "
             "WHERE traversal_schedule_id = ? AND quest_id = ? AND stage_id = ?",
             {scheduleId, getAreaId(), getStageId()})) {
        units.insert(RowReader(row).number());
    }
    return units;
}
