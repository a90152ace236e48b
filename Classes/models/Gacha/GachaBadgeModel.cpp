/*
 * Reads the badges whose schedule is running now from the master database and turns the rows into
 * autoreleased models. The query sorts them, and the vector keeps that order. The badge's word is
 * translated through a small table on the way.
 */
#include "Classes/models/Gacha/GachaBadgeModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Storage/Words.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::DateTime;

namespace {

using Type = GachaBadgeModel::GachaBadgeType;

// A new kind of badge needs its word here as well as its value in the enum, or toBadgeType reports
// it as Other.
constexpr Word<Type> kTypes[] = {{"free", Type::Free}, {"event", Type::Event}, {"new", Type::New}};

}  // namespace

GachaBadgeModel* GachaBadgeModel::create() {
    auto* model = new GachaBadgeModel;
    model->autorelease();
    return model;
}

Type GachaBadgeModel::toBadgeType(const std::string& text) {
    return valueOfWord(kTypes, text, Type::Other);
}

engine::Vector<GachaBadgeModel*> GachaBadgeModel::getAvailableGachaBadges() {
    engine::Vector<GachaBadgeModel*> badges;
    // The time is bound once as ?1 and compared with both ends, so a badge counts on its first and
    // last moment, too. The joins keep a badge without a layout or a file name, but one without a
    // schedule drops out, since its dates are null and fail the comparison.
    for (const auto& cells : Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT a.gacha_schedule_id, c.gacha_id, a.badge_type, coalesce(d.badge_filename, ''), "
             "a.priority, "
             "b.start_date, b.end_date FROM mst.gacha_badges a "
             "LEFT JOIN mst.gacha_schedules b ON a.gacha_schedule_id = b.gacha_schedule_id "
             "LEFT JOIN mst.gacha_layouts c ON a.gacha_schedule_id = c.gacha_schedule_id "
             "LEFT JOIN mst.gacha_badges_i18n d ON a.gacha_badge_id = d.gacha_badge_id "
             "WHERE a.is_deleted <> 1 AND b.start_date <= ?1 AND b.end_date >= ?1 "
             "ORDER BY a.priority DESC, a.gacha_schedule_id",
             {DateTime::now(true).toString()})) {
        // The cells are taken one after another, so these reads must stay in the order of the
        // SELECT list.
        RowReader row(cells);
        GachaBadgeModel* badge = create();
        badge->scheduleId = row.number();
        badge->gachaId = row.number();
        badge->badgeType = toBadgeType(row.text());
        badge->filename = row.text();
        badge->priority = row.number();
        badge->startDate = DateTime::fromString(row.text());
        badge->endDate = DateTime::fromString(row.text());
        badges.pushBack(badge);
    }
    return badges;
}
