/*
 * Saves and loads parties of four in a table of their own, where the quest id takes the place of
 * the deck number. The inherited load and save reach this table through the virtual selectValues
 * and replaceValues. The static functions aren't virtual but hide those of the base class, so the
 * class that a call names decides which table it works on.
 */
#include "Classes/models/Team/TraversalTeamModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::SQLiteManager;

TraversalTeamModel* TraversalTeamModel::create() {
    auto* model = new TraversalTeamModel;
    model->autorelease();
    return model;
}

TraversalTeamModel* TraversalTeamModel::create(int questId) {
    auto* model = create();
    return model->load(questId) ? model : nullptr;
}

bool TraversalTeamModel::selectValues(SQLiteManager* db, int questId) {
    const auto rows = selectValuesInternal(db, questId);
    if (rows.empty()) return false;
    copyValues(rows.front(), this);
    return true;
}

bool TraversalTeamModel::replaceValues(SQLiteManager* db) {
    // A place whose unit is missing is stored as null, which the query reads back as -1.
    return db->replaceValues(
        "REPLACE INTO traversal_decks (quest_id, folder_unit_no_1, folder_unit_no_2, folder_unit_no_3, "
        "folder_unit_no_4) VALUES (?, ?, ?, ?, ?)",
        {getSeq(), seqToStore(0), seqToStore(1), seqToStore(2), seqToStore(3)});
}

std::vector<TeamModel::Row> TraversalTeamModel::selectValuesInternal(SQLiteManager* db, int questId) {
    return db->getValuesForKeys(
        "SELECT quest_id, coalesce(folder_unit_no_1, -1), coalesce(folder_unit_no_2, -1), "
        "coalesce(folder_unit_no_3, -1), coalesce(folder_unit_no_4, -1) FROM traversal_decks "
        "WHERE ?1 < 0 OR quest_id = ?1 ORDER BY quest_id",
        {questId});
}

void TraversalTeamModel::copyValues(const Row& row, TraversalTeamModel* team) {
    RowReader next(row);
    team->setSeq(next.number());
    const int leader = next.number(), second = next.number(), third = next.number();
    // The row ends with the fourth number. It holds no name, so the party keeps the one it has.
    team->setSeqs({leader, second, third, next.number()});
}

bool TraversalTeamModel::deleteValues(SQLiteManager* db, int questId) {
    return db->deleteForKey("DELETE FROM traversal_decks WHERE ?1 < 0 OR quest_id = ?1", {questId});
}

// A negative id empties the whole table.
bool TraversalTeamModel::deleteTeam(int questId) {
    return deleteValues(SQLiteManager::getInstance(), questId);
}
