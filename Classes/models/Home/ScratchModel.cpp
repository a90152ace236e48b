/*
 * Looks up the scratch card whose schedule covers the present time. Both public lookups go through
 * createWhere and differ just in the condition that they add. The card joins two tables: pictures
 * and cost come from the scratch itself, the period from its schedule.
 */
#include "Classes/models/Home/ScratchModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Make.h"

using Quorvane::DateTime;

ScratchModel* ScratchModel::create() {
    return engine::pooled(RefPtr<ScratchModel>::adopt(new ScratchModel));
}

ScratchModel* ScratchModel::createFromId(int id) {
    return createWhere("b.scratch_id = ?2", {DateTime::now(true).toString(), id});
}

ScratchModel* ScratchModel::createFromDate() {
    // The condition "1" is true for all rows and keeps the SQL after AND complete.
    return createWhere("1", {DateTime::now(true).toString()});
}

// The condition becomes part of the SQL text, so it has to be fixed text with placeholders. The
// first value must be the time, for ?1; what the condition needs follows from ?2 on.
ScratchModel* ScratchModel::createWhere(const std::string& condition, const engine::ValueVector& values) {
    const auto rows = Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT a.scratch_id, coalesce(a.scratch_image_filename, ''), "
        "coalesce(a.scratch_button_image_filename, ''), coalesce(a.scratch_title_image_filename, ''), "
        "coalesce(a.scratch_icon_image_filename, ''), a.scratch_use_bits, b.scratch_schedule_id, "
        "b.start_date, b.end_date FROM mst.scratches a "
        "JOIN mst.scratch_schedules b ON a.scratch_id = b.scratch_id "
        "WHERE b.start_date <= ?1 AND b.end_date >= ?1 AND " +
            condition + " ORDER BY b.start_date DESC LIMIT 1",
        values);
    if (rows.empty()) return nullptr;
    RowReader row(rows.front());
    ScratchModel* card = create();
    card->scratchId = row.number();
    card->image = row.text();
    card->buttonImage = row.text();
    card->titleImage = row.text();
    card->iconImage = row.text();
    card->useBit = row.number();
    card->scheduleId = row.number();
    card->start = DateTime::fromString(row.text());
    card->end = DateTime::fromString(row.text());
    return card;
}
