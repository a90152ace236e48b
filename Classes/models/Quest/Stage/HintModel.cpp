/*
 * Reads hints from the master data in the device's language and picks those that fit given units.
 * selectValues fills a list that the caller owns and can keep; hintsFor then filters it without
 * touching the database.
 */
#include "Classes/models/Quest/Stage/HintModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <algorithm>

using engine::Vector;

HintModel* HintModel::create() {
    auto* model = new HintModel;
    model->autorelease();
    return model;
}

bool HintModel::selectValues(Quorvane::SQLiteManager* db, const std::string& type, int questId, int stageId,
                             int floorId, Vector<HintModel*>& hints) {
    // The language belongs in the join condition: in WHERE it would drop hints without a
    // translation, which now come with empty texts. Rows with a floor id of 0 or less hold for the
    // whole stage, so floor 3 gets those and its own.
    const auto rows = db->getValuesForKeys(
        "SELECT a.base_character_id, coalesce(b.hint, ''), coalesce(b.title, ''), coalesce(b.filename, '') "
        "FROM mst.stage_hints a LEFT JOIN mst.stage_hints_i18n b ON a.hint_id = b.hint_id AND b.language = ? "
        "WHERE a.quest_id = ? AND a.stage_id = ? AND (a.floor_id <= 0 OR a.floor_id = ?) "
        "AND a.hint_type = ? ORDER BY a.hint_id",
        {Quorvane::Internal::DeviceWrapper::getLanguage(), questId, stageId, floorId, type});
    if (rows.empty()) return false;
    // Cleared only once there is something to replace it with.
    hints.clear();
    for (const auto& row : rows) {
        RowReader next(row);
        HintModel* hint = create();
        hint->baseCharacterId = next.number();
        hint->hint = next.text();
        hint->title = next.text();
        hint->filename = next.text();
        hints.pushBack(hint);
    }
    return true;
}

// Keeps the order of `hints`, and gives a hint once even if its id is listed twice.
Vector<HintModel*> HintModel::hintsFor(const std::vector<int>& baseCharacterIds,
                                       const Vector<HintModel*>& hints) {
    Vector<HintModel*> found;
    for (HintModel* hint : hints) {
        const auto end = baseCharacterIds.end();
        if (std::find(baseCharacterIds.begin(), end, hint->baseCharacterId) != end) found.pushBack(hint);
    }
    return found;
}
