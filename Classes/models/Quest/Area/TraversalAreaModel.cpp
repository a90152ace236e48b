/*
 * Builds the boards of a traversal event from two rows each: the general quest row and a board row
 * that joins the schedule, the costs and the player's progress. selectValuesTraversal fetches the
 * board rows, createInstance gets both, and takeBoard copies a board row into the fields. Stages
 * are loaded when first asked for, while the used units are read from the database on each call.
 */
#include "Classes/models/Quest/Area/TraversalAreaModel.h"

#include "Classes/models/Quest/Stage/TraversalStageModel.h"
#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using engine::Vector;
using Quorvane::DateTime;
using Quorvane::SQLiteManager;

TraversalAreaModel* TraversalAreaModel::create() {
    auto* model = new TraversalAreaModel;
    model->autorelease();
    return model;
}

TraversalAreaModel* TraversalAreaModel::create(int scheduleId, int areaId) {
    auto* db = SQLiteManager::getInstance();
    const auto boards = selectValuesTraversal(db, scheduleId, -1, areaId);
    // Without a board the second query is skipped and the empty list stands in for its result, so
    // one test covers both failures. The cast gives null if the quest turns out to be of another
    // kind.
    const auto rows = boards.empty() ? boards : selectValues(db, areaId);
    return rows.empty() ? nullptr : dynamic_cast<TraversalAreaModel*>(createInstance(rows[0], boards[0]));
}

Vector<TraversalAreaModel*> TraversalAreaModel::getAreas(int scheduleId, int difficultyId) {
    auto* db = SQLiteManager::getInstance();
    Vector<TraversalAreaModel*> areas;
    for (const Row& board : selectValuesTraversal(db, scheduleId, difficultyId, -1)) {
        // The first column of a board row is the quest id, which leads to the general row.
        for (const Row& row : selectValues(db, RowReader(board).number())) {
            auto* area = dynamic_cast<TraversalAreaModel*>(createInstance(row, board));
            if (area) areas.pushBack(area);
        }
    }
    return areas;
}

TraversalAreaModel::TraversalLineType TraversalAreaModel::toLineType(const std::string& text) {
    if (text == "3x3") return TraversalLineType::Three;
    // Any other text, an empty one included, counts as Five.
    return text == "4x4" ? TraversalLineType::Four : TraversalLineType::Five;
}

std::vector<AreaModel::Row> TraversalAreaModel::selectValuesTraversal(SQLiteManager* db, int scheduleId,
                                                                      int difficultyId, int questId) {
    // The four sums count the cells by state, as each comparison is 1 or 0. A board with 4 cells
    // 'new', 2 'unclear' and 3 'clear' gives 0, 4, 2, 3. Deleted stages find no partner in `g` and
    // add 0, and so does a board the player has no cells for. Grouping by quest leaves one row for
    // each board, and the order by board_type puts '3x3' before '4x4'.
    return db->getValuesForKeys(
        "SELECT a.quest_id, a.traversal_schedule_id, coalesce(b.start_date, ''), coalesce(b.end_date, ''), "
        "coalesce(c.banner, ''), a.traversal_difficulty_id, a.traversal_board_group_id, "
        "a.traversal_reward_group_id, d.challenge_stamina, d.reset_stamina, d.board_type, e.in_progress, "
        "e.line, e.max_line, sum(g.stage_id IS NOT NULL AND f.completed = 'reset'), "
        "sum(g.stage_id IS NOT NULL AND f.completed = 'new'), "
        "sum(g.stage_id IS NOT NULL AND f.completed = 'unclear'), "
        "sum(g.stage_id IS NOT NULL AND f.completed = 'clear') FROM mst.traversal_groups a "
        "JOIN mst.traversal_schedules b ON a.traversal_schedule_id = b.traversal_schedule_id "
        "LEFT JOIN mst.traversal_schedules_i18n c ON a.traversal_schedule_id = c.traversal_schedule_id "
        "AND c.language = ?1 LEFT JOIN mst.traversal_expanded_quests d ON a.quest_id = d.quest_id "
        "LEFT JOIN usr.traversal_statuses e ON a.traversal_schedule_id = e.traversal_schedule_id "
        "AND a.quest_id = e.quest_id "
        "LEFT JOIN usr.traversal_quests f ON a.traversal_schedule_id = f.traversal_schedule_id "
        "AND a.quest_id = f.quest_id LEFT JOIN mst.stages g ON f.quest_id = g.quest_id "
        "AND f.stage_id = g.stage_id AND g.is_deleted != 1 "
        "WHERE (?2 < 0 OR b.traversal_schedule_id = ?2) AND (?3 < 0 OR a.traversal_difficulty_id = ?3) "
        "AND (?4 < 0 OR a.quest_id = ?4) GROUP BY a.quest_id ORDER BY d.board_type, a.quest_id",
        {Quorvane::Internal::DeviceWrapper::getLanguage(), scheduleId, difficultyId, questId});
}

bool TraversalAreaModel::takeBoard(const Row& row) {
    // Needs the area id to be set already. The row found has columns, so the call goes no deeper
    // than once.
    if (row.empty()) {
        const auto boards = selectValuesTraversal(SQLiteManager::getInstance(), -1, -1, getAreaId());
        return !boards.empty() && takeBoard(boards.front());
    }
    RowReader next(row);
    // Has to be read though it isn't used, or all later columns would shift by one.
    next.number();  // the quest
    scheduleId = next.number();
    setStart(DateTime::fromString(next.text()));
    setEnd(DateTime::fromString(next.text()));
    setImageFilename(next.text());
    difficultyId = next.number();
    boardGroupId = next.number();
    rewardGroupId = next.number();
    challengeEnergy = next.number();
    resetEnergy = next.number();
    lineType = toLineType(next.text());
    inProgress = next.number() != 0;
    completeLine = next.number();
    maxCompleteLine = next.number();
    // Declared one after the other because the reads must happen in this order. As arguments of a
    // single call they could be evaluated in any order.
    const int resetCount = next.number(), newCount = next.number();
    const int unclearCount = next.number(), clearCount = next.number();
    setStatus(toStatus(resetCount, newCount, unclearCount, clearCount));
    // Cells that are merely 'new' or 'reset' don't count as entered: 9 new ones give false, 8 new
    // and 1 clear give true.
    setEntered(unclearCount > 0 || clearCount > 0);
    return true;
}

// Returns the kept list itself, so a change made by the caller stays in the board. An empty list
// is looked up again at the next call.
Vector<StageModel*>& TraversalAreaModel::getStages() {
    if (stages.empty()) stages = TraversalStageModel::getStages(this);
    return stages;
}

// Depends on both the schedule and the area id of this board; the set drops repeated numbers.
std::set<int> TraversalAreaModel::getUsedUnits() {
    std::set<int> units;
    for (const Row& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT unit_no FROM usr.traversal_used_units WHERE traversal_schedule_id = ? AND quest_id = ?",
             {scheduleId, getAreaId()})) {
        units.insert(RowReader(row).number());
    }
    return units;
}
