/*
 * Loads the terms, texts and dates of a total war and derives its phase from the clock.
 * loadExpanded looks up `m_totalWarId`, which must be set before, and fills the public fields from
 * one row. isVisible and getState work on those fields alone, without the database.
 */
#include "Classes/models/Quest/Area/TotalWarAreaModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::DateTime;
using Quorvane::SQLiteManager;

int TotalWarAreaModel::m_openTotalWarId = 0;
int TotalWarAreaModel::m_openTotalWarSchedulesId = 0;

TotalWarAreaModel* TotalWarAreaModel::create() {
    auto* model = new TotalWarAreaModel;
    model->autorelease();
    return model;
}

// The language is tested in the join and not in WHERE; there it would drop a war that has no
// translation instead of leaving its texts empty.
std::vector<AreaModel::Row> TotalWarAreaModel::selectTotalWarsValues(SQLiteManager* db, int totalWarId) {
    return db->getValuesForKeys(
        "SELECT a.total_war_id, a.simultaneous_tries, a.limit_skill, coalesce(b.name, ''), "
        "coalesce(b.detail, ''), coalesce(b.story, ''), coalesce(b.image_filename, ''), "
        "coalesce(b.web_url, ''), coalesce(c.total_war_schedule_id, ''), coalesce(c.preview_date, ''), "
        "coalesce(c.open_date, ''), coalesce(c.result_date, ''), coalesce(c.complete_date, ''), "
        "coalesce(c.store_close_date, '') FROM mst.total_wars a "
        "LEFT JOIN mst.total_wars_i18n b ON a.total_war_id = b.total_war_id AND b.language = ? "
        "LEFT JOIN mst.total_war_schedules c ON a.total_war_id = c.total_war_id WHERE a.total_war_id = ?",
        {Quorvane::Internal::DeviceWrapper::getLanguage(), totalWarId});
}

bool TotalWarAreaModel::loadExpanded() {
    const auto rows = selectTotalWarsValues(SQLiteManager::getInstance(), m_totalWarId);
    // Leaves before the first assignment, so a failed load changes nothing.
    if (rows.size() != 1) return false;
    RowReader next(rows.front());
    // Follows the SELECT column by column. Unlike in the raid's query, the closing date of the
    // store comes last here.
    m_totalWarId = next.number();
    m_simultaneousTries = next.number();
    m_limitSkill = next.real();
    m_name = next.text();
    m_detail = next.text();
    m_story = next.text();
    m_imageFilename = next.text();
    m_webUrl = next.text();
    m_totalWarScheduleId = next.number();
    m_previewOpen = next.date(DateTime::min());
    m_open = next.date(DateTime::min());
    m_resultStart = next.date(DateTime::min());
    m_completeStart = next.date(DateTime::unlimited());
    m_storeClose = next.date(DateTime::unlimited());
    return true;
}

bool TotalWarAreaModel::isVisible() {
    const DateTime now = DateTime::now(true);
    return m_previewOpen <= now && now < m_storeClose;
}

int TotalWarAreaModel::getState() const {
    const DateTime now = DateTime::now(true);
    if (now < m_previewOpen) return Hidden;
    // `<` here but `<=` below: with m_open at 12:00:00 that second is already Open, whereas a raid
    // would still be in Preview. With m_resultStart at 18:00:00 that second is still Open, and
    // Calculating begins at 18:00:01.
    if (now < m_open) return Preview;
    if (now <= m_resultStart) return Open;
    if (now <= m_completeStart) return Calculating;
    return now <= m_storeClose ? Result : Hidden;
}
