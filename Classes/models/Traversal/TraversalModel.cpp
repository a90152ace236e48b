/*
 * Finds traversal schedules in the master tables, judges the player's progress from their boards,
 * and rewrites that progress in the user tables. Lookups share one query in select, which builds
 * the models; difficulties are loaded when first asked for and kept in the model. Writing goes
 * through replaceTraversals: inside one transaction it empties three tables, flattens the nested
 * list of boards, stages and units into rows for each table, and commits only when each step has
 * succeeded.
 */
#include "Classes/models/Traversal/TraversalModel.h"

#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "Classes/models/Storage/ReplaceRows.h"
#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Network/Fields.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Storage/Transaction.h"
#include "platform/engine/base/Make.h"

using Quorvane::SQLiteManager;

TraversalModel* TraversalModel::create() {
    auto* model = new TraversalModel;
    model->autorelease();
    return model;
}

bool TraversalModel::isAvailable() const {
    // Taken once, so that both bounds are compared with the same moment. Both ends count as
    // available, as in the query of getAvailableSchedule.
    const auto now = Quorvane::DateTime::now(true);
    return start <= now && now <= end;
}

TraversalModel* TraversalModel::createFromId(int scheduleId) {
    const auto found = select("a.traversal_schedule_id = ?2", scheduleId);
    // The list lets go of its models when this function returns, so the first one gets a holder of
    // its own before it is handed on.
    return found.empty() ? nullptr : engine::pooled(engine::RefPtr<TraversalModel>(found.front()));
}

engine::Vector<TraversalModel*> TraversalModel::getAvailableSchedule() {
    // Both comparisons name ?2, so one bound value serves for the two. The comparison happens in
    // SQL, so toString has to give the form in which the columns hold their dates.
    return select("a.start_date <= ?2 AND a.end_date >= ?2", Quorvane::DateTime::now(true).toString());
}

// The condition becomes part of the SQL text, so it must be a fixed piece of SQL; what varies
// belongs in value. The join drops a schedule that has no row in the current language, while a
// null banner becomes an empty text.
engine::Vector<TraversalModel*> TraversalModel::select(const std::string& condition,
                                                       const engine::Value& value) {
    engine::Vector<TraversalModel*> found;
    for (const auto& cells : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT a.traversal_schedule_id, a.start_date, a.end_date, coalesce(b.banner, '') "
             "FROM mst.traversal_schedules a JOIN mst.traversal_schedules_i18n b "
             "ON a.traversal_schedule_id = b.traversal_schedule_id AND b.language = ?1 WHERE " +
                 condition + " ORDER BY a.start_date",
             {Quorvane::Internal::DeviceWrapper::getLanguage(), value})) {
        // Cells are taken one after another in the order of the SELECT, so a column added or moved
        // there needs the same change here.
        RowReader row(cells);
        TraversalModel* model = create();
        model->scheduleId = row.number();
        model->start = Quorvane::DateTime::fromString(row.text());
        model->end = Quorvane::DateTime::fromString(row.text());
        model->filename = row.text();
        found.pushBack(model);
    }
    return found;
}

engine::Vector<TraversalDifficultyModel*>& TraversalModel::getDifficulties() {
    // Emptiness is the sign for "not loaded", so a schedule without difficulties is queried again
    // at each call.
    if (difficulties.empty()) difficulties = TraversalDifficultyModel::getDifficulties(scheduleId);
    return difficulties;
}

int TraversalModel::getStatus() {
    constexpr int kNew = 1, kBegun = 2, kClear = 4;
    // Starts at clear, so a schedule without boards gives 4. An unfinished board lowers it to 2,
    // but the walk goes on, because a later board of line type Three that isn't in progress still
    // decides for 1. Boards that are clear, unfinished and then such a Three take it from 4 to 2
    // and return 1.
    int status = kClear;
    for (TraversalDifficultyModel* difficulty : getDifficulties()) {
        for (const TraversalAreaModel* board : difficulty->getAreas()) {
            if (board->getTraversalLineType() == TraversalAreaModel::TraversalLineType::Three &&
                !board->getInProgress())
                return kNew;
            if (board->getStatus() != QuestStatus::Clear) status = kBegun;
        }
    }
    return status;
}

// Looks at boards of every line type, unlike the test for 1 in getStatus. With one Three board in
// progress and another not, getStatus gives 1 while this gives false. Without boards the answer is
// true.
bool TraversalModel::getIsNew() {
    for (TraversalDifficultyModel* difficulty : getDifficulties()) {
        for (const TraversalAreaModel* board : difficulty->getAreas()) {
            if (board->getInProgress()) return false;
        }
    }
    return true;
}

bool TraversalModel::deleteTraversals() {
    // The results are stored first because && would stop at a failure: this way each of the three
    // deletes runs, and one failure still makes the whole false.
    const bool quests = deleteTraversalQuests(), units = deleteTraversalUsedUnits();
    return deleteTraversalStatuses() && quests && units;
}

bool TraversalModel::deleteTraversalQuests() {
    // There is no condition, so the rows of all schedules go. That fits only because the list that
    // follows holds the whole progress.
    return SQLiteManager::getInstance()->deleteForKey("DELETE FROM usr.traversal_quests");
}

bool TraversalModel::deleteTraversalUsedUnits() {
    return SQLiteManager::getInstance()->deleteForKey("DELETE FROM usr.traversal_used_units");
}

bool TraversalModel::deleteTraversalStatuses() {
    return SQLiteManager::getInstance()->deleteForKey("DELETE FROM usr.traversal_statuses");
}

bool TraversalModel::insertTraversals(const engine::ValueVector& list) {
    engine::ValueVector quests, units, statuses;
    // Appends the cells of one row to a flat list without any mark between rows. Each call must
    // therefore give exactly as many cells as the matching replaceRows call names: 5 for statuses,
    // 4 for quests and 4 for units.
    auto add = [](engine::ValueVector& rows, std::initializer_list<engine::Value> row) {
        rows.insert(rows.end(), row);
    };
    for (const engine::Value& value : list) {
        const Quorvane::Fields board(value);
        const int schedule = board.number("traversal_schedule_id"), quest = board.number("quest_id");
        // A board with two stages, the first with three used units and the second with none, adds
        // 5 cells here, 8 to quests and 12 to units.
        add(statuses,
            {schedule, quest, board.number("line"), board.number("max_line"), board.number("in_progress")});
        for (const Quorvane::Fields& stage : board.list("stages")) {
            add(quests, {schedule, quest, stage.number("stage_id"), stage.text("completed")});
            // The unit number stands before the stage, as in the column list of
            // insertTraversalUsedUnits; swapped, both would still be numbers and nothing would
            // complain.
            for (const Quorvane::Fields& unit : stage.list("used_units"))
                add(units, {schedule, quest, unit.number(), stage.number("stage_id")});
        }
    }
    const bool areQuestsIn = insertTraversalQuests(quests), areUnitsIn = insertTraversalUsedUnits(units);
    return insertTraversalStatuses(statuses) && areQuestsIn && areUnitsIn;
}

bool TraversalModel::insertTraversalQuests(const engine::ValueVector& rows) {
    return replaceRows("usr.traversal_quests (traversal_schedule_id, quest_id, stage_id, completed)", 4,
                       rows);
}

bool TraversalModel::insertTraversalUsedUnits(const engine::ValueVector& rows) {
    return replaceRows("usr.traversal_used_units (traversal_schedule_id, quest_id, unit_no, stage_id)", 4,
                       rows);
}

bool TraversalModel::insertTraversalStatuses(const engine::ValueVector& rows) {
    return replaceRows(
        "usr.traversal_statuses (traversal_schedule_id, quest_id, line, max_line, in_progress)", 5, rows);
}

bool TraversalModel::replaceTraversals(const engine::ValueVector& list) {
    // Has to exist before the first delete, so that the deletes belong to it. The chain stops at
    // the first failure and then never reaches commit, which leaves the old progress in place.
    Quorvane::Transaction writes;
    return deleteTraversals() && insertTraversals(list) && writes.commit();
}
