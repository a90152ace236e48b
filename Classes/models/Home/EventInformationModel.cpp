/*
 * Makes information objects from two sources of different kinds. getInformations hands out one
 * shared list that others fill and read, while getExternalContents queries the master data anew at
 * each call and returns a list of its own. Changes to the one do not show in the other.
 */
#include "Classes/models/Home/EventInformationModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/Make.h"

using engine::Vector;
using Quorvane::DateTime;

EventInformationModel* EventInformationModel::create() {
    return engine::pooled(RefPtr<EventInformationModel>::adopt(new EventInformationModel));
}

// Made at the first call and not destroyed afterwards, so the reference stays valid until the
// program ends.
Vector<EventInformationModel*>& EventInformationModel::getInformations() {
    static auto* informations = new Vector<EventInformationModel*>;
    return *informations;
}

Vector<EventInformationModel*> EventInformationModel::getExternalContents() {
    Vector<EventInformationModel*> contents;
    // The inner JOIN drops contents without a text in the current language. IS NOT 1 keeps rows
    // whose is_deleted is NULL, which "<> 1" would lose.
    const auto rows = Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT a.external_content_id, coalesce(a.start_date, ''), coalesce(a.end_date, ''), "
        "coalesce(b.image_filename, ''), coalesce(b.url, ''), coalesce(a.browser_type, '') "
        "FROM mst.external_contents a "
        "JOIN mst.external_contents_i18n b ON a.external_content_id = b.external_content_id "
        "WHERE a.start_date <= ?1 AND a.end_date >= ?1 AND a.market IN (?2, 'common') AND b.language = ?3 "
        "AND a.is_deleted IS NOT 1 ORDER BY a.priority DESC, a.external_content_id",
        {DateTime::now(true).toString(), Quorvane::Internal::DeviceWrapper::getMarket(),
         Quorvane::Localized::currentLanguage()});
    for (const auto& values : rows) {
        RowReader row(values);
        EventInformationModel* content = create();
        // The reads follow the order of the SELECT. Priority merely sorts the rows there, so
        // getPriority stays 0 on these objects.
        content->id = row.number();
        content->start = DateTime::fromString(row.text());
        content->end = DateTime::fromString(row.text());
        content->filename = row.text();
        content->url = row.text();
        content->browserType = row.text();
        contents.pushBack(content);
    }
    return contents;
}
