// Who could awaken, asked once for all: an estimate by counts. One way's exact check is the controller's.
#include "Classes/View/Unit/Awakening/UnitAwakeningView.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <algorithm>

// Gives the best state among a unit's ways, by character id; a character without a row in the
// query has no entry. The query returns a row for each material of a way, so the states are first
// gathered by way and then by unit.
UnitAwakeningView::AwakeStateMap UnitAwakeningView::getAwakeStateMapCore(
    const std::vector<AwakeType>& kinds) {
    std::string marks;
    // These two fill the marks of the valid_flg conditions, which stand before the list of kinds
    // in the statement; the order of values must follow that.
    engine::ValueVector values{engine::Value(3), engine::Value(3)};
    for (AwakeType kind : kinds) {
        marks += marks.empty() ? "?" : ", ?";
        values.push_back(engine::Value(UnitModel::fromAwakeType(kind)));
    }
    // Favourites, and who is in a team, never go.
    const auto rows = Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT a.character_id, a.awake_character_id, a.awake_cost, b.material_character_id, "
        "b.material_count, "
        "b.material_bug, count(e.folder_unit_no), coalesce(f.quantity, 0) "
        "FROM mst.fork_awake_units a JOIN mst.fork_awake_materials b "
        "ON a.character_id = b.character_id AND a.awake_character_id = b.awake_character_id "
        "JOIN mst.characters c ON a.character_id = c.character_id "
        "JOIN mst.characters d ON a.awake_character_id = d.character_id "
        "JOIN mst.units u ON a.awake_character_id = u.character_id "
        "JOIN mst.unit_levels l ON a.awake_character_id = l.character_id AND l.level = 1 "
        "LEFT JOIN usr.folders e ON b.material_character_id = e.character_id AND b.material_bug <= e.bug "
        "AND e.favorite_flg != 1 AND e.folder_unit_no NOT IN "
        "(SELECT coalesce(folder_unit_no_1, -1) FROM usr.decks "
        "UNION SELECT coalesce(folder_unit_no_2, -1) FROM usr.decks "
        "UNION SELECT coalesce(folder_unit_no_3, -1) FROM usr.decks) "
        "LEFT JOIN usr.material_counter f ON b.material_character_id = f.character_id "
        "WHERE c.valid_flg >= ? AND d.valid_flg >= ? AND a.awake_type IN (" +
            marks +
            ") "
            "GROUP BY a.character_id, a.awake_character_id, b.material_character_id "
            "ORDER BY a.character_id, a.awake_character_id, b.material_character_id",
        values);
    const long long bits = My::player()->getBit();
    std::map<std::pair<int, int>, AwakeState> ways;
    for (const auto& cells : rows) {
        RowReader row(cells);
        // The reader hands out the cells one after another, so these variables must be read in the
        // order of the selected columns.
        const int unit = row.number(), form = row.number(), cost = row.number(), material = row.number();
        // At least 1, because it divides the stack below.
        const int needed = row.number(), bugs = std::max(row.number(), 1);
        const int units = row.number(), stacked = row.number();  // each of a stack has one bug
        // Does nothing but look up the state when an earlier material has already entered this
        // way.
        AwakeState& state = ways.emplace(std::pair(unit, form), AwakeState::Ready).first->second;
        // Example: 3 needed with 2 bugs, 1 unit and a stack of 5 give 1 + 5 / 2 = 3, which is
        // enough. Once a way is Lacking, no later material lifts it again.
        if (cost > bits || needed > units + stacked / bugs)
            state = AwakeState::Lacking;
        else if (material == unit && state == AwakeState::Ready)
            state = AwakeState::SelfMaterial;
    }
    AwakeStateMap best;
    for (const auto& [way, state] : ways) {
        AwakeState& known = best.emplace(way.first, state).first->second;
        // The larger value wins, so the enum's order is the ranking and a new state has to be put
        // in at its rank.
        known = std::max(known, state);
    }
    return best;
}
