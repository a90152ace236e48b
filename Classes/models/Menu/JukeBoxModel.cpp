/*
 * Reads the jukebox tunes from the master tables, joins the player's favourite mark to them and
 * writes that mark back. Both selectValues and getPlaylist get their rows from select and fill a
 * model through copy, so the column order of the one is bound to the reading order of the other.
 * The period of a tune is checked afterwards, on the model; isActivated instead has the database
 * check it and builds no models.
 */
#include "Classes/models/Menu/JukeBoxModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/Make.h"

using Quorvane::DateTime;
using Quorvane::SQLiteManager;

namespace {

constexpr int kValid = 3;

// The condition is appended to the WHERE clause, and its own values start at ?3, because two are
// put in front of them here. For tune 7, {7} becomes {3, language, 7}. A tune without a text in
// the current language drops out by the inner join, while one without a favourite record stays and
// counts as 0.
std::vector<SQLiteManager::Row> select(const std::string& condition, ValueVector values) {
    values.insert(values.begin(), {kValid, Quorvane::Localized::currentLanguage()});
    return SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT a.jukebox_tune_id, coalesce(a.tune_filename, ''), coalesce(a.image_filename, ''), "
        "coalesce(a.start_date, ''), coalesce(a.end_date, ''), coalesce(b.tune_title, ''), "
        "coalesce(c.is_favorite, 0) FROM mst.jukebox_tunes a "
        "JOIN mst.jukebox_tunes_i18n b ON b.jukebox_tune_id = a.jukebox_tune_id "
        "LEFT JOIN player_jukebox_favorites c ON c.jukebox_tune_id = a.jukebox_tune_id "
        "WHERE a.valid_flg >= ?1 AND b.valid_flg >= ?1 AND b.language = ?2 AND a.is_deleted <> 1" +
            condition + " ORDER BY a.jukebox_tune_id",
        values);
}

}  // namespace

JukeBoxModel* JukeBoxModel::create() {
    return engine::pooled(RefPtr<JukeBoxModel>::adopt(new JukeBoxModel));
}

JukeBoxModel* JukeBoxModel::createInstanceFromValue(const std::vector<std::string>& row) {
    JukeBoxModel* tune = create();
    tune->copy(row);
    return tune;
}

JukeBoxModel* JukeBoxModel::createFromId(int id) {
    JukeBoxModel* tune = create();
    return tune->selectValues(id) ? tune : nullptr;
}

void JukeBoxModel::copy(const std::vector<std::string>& values) {
    // The cells are taken by position, so these reads must keep the order of the columns in
    // select.
    RowReader row(values);
    id = row.number();
    tuneFilename = row.text();
    imageFilename = row.text();
    start = row.date(DateTime::min());
    end = row.date(DateTime::max());
    title = row.text();
    favorite = row.number() != 0;
}

bool JukeBoxModel::isOnToday() const {
    const DateTime now = DateTime::now(true);
    return start <= now && now <= end;
}

// The values are copied before the period is checked: a tune that isn't on today fills the model,
// too, although the answer is false.
bool JukeBoxModel::selectValues(int tuneId) {
    const auto rows = select(" AND a.jukebox_tune_id = ?3", {tuneId});
    if (rows.empty()) return false;
    copy(rows.front());
    return isOnToday();
}

engine::Vector<JukeBoxModel*> JukeBoxModel::getPlaylist() {
    engine::Vector<JukeBoxModel*> tunes;
    for (const auto& row : select("", {})) {
        JukeBoxModel* tune = createInstanceFromValue(row);
        if (tune->isOnToday()) tunes.pushBack(tune);
    }
    return tunes;
}

// A missing date is replaced by the present moment, which passes its own comparison, so that side
// of the period is open.
bool JukeBoxModel::isActivated() {
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT count(*) FROM mst.jukebox_tunes WHERE valid_flg >= ?1 AND is_deleted <> 1 "
        "AND coalesce(start_date, ?2) <= ?2 AND coalesce(end_date, ?2) >= ?2",
        {kValid, DateTime::now(true).toString()});
    return !rows.empty() && rows[0][0] != "0";
}

// Dropping a favourite stores 0 and deletes nothing; select reads that the same as no record.
bool JukeBoxModel::save() {
    return SQLiteManager::getInstance()->replaceValues(
        "REPLACE INTO player_jukebox_favorites (jukebox_tune_id, is_favorite) VALUES (?, ?)",
        {id, favorite ? 1 : 0});
}
