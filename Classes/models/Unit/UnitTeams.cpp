// Where a unit stands: in the player's decks, or on traversal boards, where it can't come twice.
#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "Classes/models/Quest/Stage/TraversalStageModel.h"
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::SQLiteManager;

// Counts the decks that have the unit in one of their three places and keeps the answer on the
// unit. Running it again refreshes that answer.
bool UnitModel::selectTeams(SQLiteManager* db) {
    const auto rows = db->getValuesForKeys(
        "SELECT count(*) FROM usr.decks WHERE ? IN (folder_unit_no_1, folder_unit_no_2, folder_unit_no_3)",
        {getSeq()});
    // count(*) gives a row even when no deck matches, so without a row there is no answer, and the
    // kept values stay as they were.
    if (rows.empty()) return false;
    setValue("teamMemberInitialized", true);
    setValue("teamMember", RowReader(rows.front()).number() > 0);
    return true;
}

bool UnitModel::isTeamMember() {
    if (!getValue<bool>("teamMemberInitialized")) selectTeams(SQLiteManager::getInstance());
    return getValue<bool>("teamMember");
}

// A negative argument means any: (5, -1, -1) asks whether the unit is used anywhere in schedule 5.
// With all three negative, the stored flag is returned and the database isn't asked.
bool UnitModel::isUsedTraversal(int scheduleId, int questId, int stageId) const {
    if (scheduleId < 0 && questId < 0 && stageId < 0) return getValue<bool>("usedTraversal");
    // The numbered parameters let each id be bound once although the query uses it twice.
    return !SQLiteManager::getInstance()
                ->getValuesForKeys(
                    "SELECT 1 FROM usr.traversal_used_units WHERE unit_no = ?1 "
                    "AND (?2 < 0 OR traversal_schedule_id = ?2) AND (?3 < 0 OR quest_id = ?3) "
                    "AND (?4 < 0 OR stage_id = ?4) LIMIT 1",
                    {getSeq(), scheduleId, questId, stageId})
                .empty();
}

TraversalStageModel* UnitModel::getUsedTraversalStage(int scheduleId, int questId) const {
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT stage_id FROM usr.traversal_used_units WHERE unit_no = ? AND traversal_schedule_id = ? "
        "AND quest_id = ?",
        {getSeq(), scheduleId, questId});
    if (rows.empty()) return nullptr;
    return TraversalStageModel::create(scheduleId, questId, RowReader(rows.front()).number());
}

// The area's id is what the table calls quest_id. The area must not be null.
TraversalStageModel* UnitModel::getUsedTraversalStage(TraversalAreaModel* area) const {
    return getUsedTraversalStage(area->getScheduleId(), area->getAreaId());
}

// DISTINCT gives an area once even if the unit has rows for several of its stages.
engine::Vector<TraversalAreaModel*> UnitModel::getUsedTraversalAreas() const {
    engine::Vector<TraversalAreaModel*> areas;
    for (const Row& row :
         SQLiteManager::getInstance()->getValuesForKeys("SELECT DISTINCT traversal_schedule_id, quest_id "
                                                        "FROM usr.traversal_used_units WHERE unit_no = ?",
                                                        {getSeq()})) {
        RowReader next(row);
        // Read into a variable first: two number() calls as arguments of one call could run in
        // either order and swap the ids.
        const int scheduleId = next.number();
        if (auto* area = TraversalAreaModel::create(scheduleId, next.number())) areas.pushBack(area);
    }
    return areas;
}
