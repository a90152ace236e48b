/*
 * Finds the event that runs now, and answers for its gauges and for what units say as the points
 * grow. createWhere builds every event that is read from the schedules. getAvailableDefragEvent
 * keeps the current one in a shared variable until it ends or clearCache drops it. The gauge
 * methods ask the database at each call, and getSerifs uses them to turn the final points into a
 * share of the gauge.
 */
#include "Classes/models/Ranking/DefragEventModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::SQLiteManager;
using Quorvane::Internal::DeviceWrapper;

namespace {

// The reference keeps the event alive after the autorelease pool has let go of it.
engine::RefPtr<DefragEventModel> running;

}  // namespace

DefragEventModel* DefragEventModel::create() {
    auto* model = new DefragEventModel;
    model->autorelease();
    return model;
}

DefragEventModel::DefragSerifModel* DefragEventModel::DefragSerifModel::create() {
    auto* model = new DefragSerifModel;
    model->autorelease();
    return model;
}

// ---- Which event ----

DefragEventModel* DefragEventModel::createWhere(const std::string& condition, const Value& value) {
    // The condition becomes part of the SQL, so it should be fixed text, with its data in value.
    // It must name that value ?2, as ?1 is the language, and may use it twice. An event without a
    // translation is still found, with an empty banner name; if several fit, the lowest id wins.
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT a.defrag_ops_schedule_id, a.start_date, a.end_date, coalesce(b.banner_filename, '') "
        "FROM mst.defrag_ops_schedules a LEFT JOIN mst.defrag_ops_schedules_i18n b "
        "ON a.defrag_ops_schedule_id = b.defrag_ops_schedule_id AND b.language = ?1 "
        "WHERE " +
            condition + " ORDER BY a.defrag_ops_schedule_id LIMIT 1",
        {DeviceWrapper::getLanguage(), value});
    if (rows.empty()) return nullptr;
    RowReader in(rows.front());
    DefragEventModel* event = create();
    event->id = in.number();
    event->start = Quorvane::DateTime::fromString(in.text());
    event->end = Quorvane::DateTime::fromString(in.text());
    event->bannerFileName = in.text();
    return event;
}

DefragEventModel* DefragEventModel::createFromId(int scheduleId) {
    return createWhere("a.defrag_ops_schedule_id = ?2", scheduleId);
}

// Both ends belong to the event. This asks the database each time and leaves the shared event
// alone.
DefragEventModel* DefragEventModel::createAvailable() {
    return createWhere("a.start_date <= ?2 AND a.end_date >= ?2", Quorvane::DateTime::now(true).toString());
}

// Each thumbnail asks, and sorting does: "none" holds until the next one begins or the tables change.
DefragEventModel* DefragEventModel::getAvailableDefragEvent() {
    static unsigned quietAt = 0;
    // From the latest date to the earliest: no moment lies within, so the first call has to ask
    // the database.
    static Quorvane::DateTime quietFrom = Quorvane::DateTime::max(), quietUntil = Quorvane::DateTime::min();
    const Quorvane::DateTime now = Quorvane::DateTime::now(true);
    // The dates are checked again at each call, so an event that has ended is replaced below.
    if (running && running->start <= now && now <= running->end) return running;
    SQLiteManager* db = SQLiteManager::getInstance();
    // If none runs at 10:00 and the next begins at 12:00, a call at 11:00 returns at once, and one
    // at 12:00 asks again. The lower bound matters when the clock is set back: what was found then
    // says nothing about earlier times.
    if (!running && quietAt == db->getChangeCount() && quietFrom <= now && now < quietUntil) return nullptr;
    // Noted before the queries, so that a change made while they run makes the next call ask
    // again.
    quietAt = db->getChangeCount();
    running = createAvailable();
    if (running) return running;
    const auto rows = db->getValuesForKeys(
        "SELECT coalesce(min(start_date), '') FROM mst.defrag_ops_schedules WHERE start_date > ?",
        {now.toString()});
    quietFrom = now;
    quietUntil = rows.empty() ? now : Quorvane::DateTime::fromString(rows[0][0]);
    return nullptr;
}

// A pointer that was handed out earlier stays valid only while something else holds the event. The
// quiet span is not reset here; it lapses when the change count moves.
void DefragEventModel::clearCache() {
    running = nullptr;
}

// ---- Its gauges ----

long long DefragEventModel::getGaugeStartPoint(int gauge) const {
    // Points are totals over the whole event, so a gauge starts where the one before it ends: if
    // gauge 1 is full at 1000, gauge 2 starts at 1000.
    return gauge == 1 ? 0 : getGaugeMaxPoint(gauge - 1);
}

long long DefragEventModel::getGaugeMaxPoint(int gauge) const {
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT achievement_total_point FROM mst.defrag_ops_gauges "
        "WHERE defrag_ops_schedule_id = ? AND gauge = ?",
        {id, gauge});
    return rows.empty() ? 0 : RowReader(rows.front()).bigNumber();
}

int DefragEventModel::getMaxGauge() const {
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT MAX(gauge) FROM mst.defrag_ops_gauges WHERE defrag_ops_schedule_id = ?", {id});
    return rows.empty() ? 0 : RowReader(rows.front()).number();
}

// ---- What units say on the way ----

namespace {

// Both functions below need the lines sorted by falling gauge and, within a gauge, by falling
// percentage, as getSerifs selects them.
struct Line {
    DefragEventModel::DefragSerifModel* serif;
    int percent, gauge;  // from which on it may be said
};
using Serifs = engine::Vector<DefragEventModel::DefragSerifModel*>;

// For each gauge that was filled, back to the one where the battle began.
Serifs linesForFullGauges(const std::vector<Line>& lines, int startGauge, int endGauge) {
    Serifs said;
    int last = 0;
    for (const Line& line : lines) {
        // The last gauge is still being filled, so its lines are not for a full one.
        if (line.gauge == endGauge) continue;
        // Stops on leaving the lines of the gauge where the battle began. From gauge 2 to 4, the
        // 100% lines of 3 and 2 are said, and the first line of gauge 1 ends the loop.
        if (last > line.gauge && last == startGauge) break;
        if (line.percent == 100) said.pushBack(line.serif);
        last = line.gauge;
    }
    return said;
}

// Those of the highest share that is reached.
Serifs linesForShare(const std::vector<Line>& lines, float share) {
    Serifs said;
    int lastGauge = 0, lastPercent = 0;
    for (const Line& line : lines) {
        if (line.gauge < lastGauge) break;
        if (share < static_cast<float>(line.percent)) continue;
        if (line.percent < lastPercent) break;
        said.pushBack(line.serif);
        lastGauge = line.gauge;
        lastPercent = line.percent;
    }
    return said;
}

}  // namespace

Serifs DefragEventModel::getSerifs(int startGauge, int endGauge, long long endPoint) const {
    std::vector<Line> lines;
    for (const auto& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT coalesce(b.serif, ''), a.character_id, a.defrag_ops_unit_serif_id, "
             "a.display_gauge_percent, a.from_gauge FROM mst.defrag_ops_unit_serifs a "
             "LEFT JOIN mst.defrag_ops_unit_serifs_i18n b "
             "ON a.gauge_percent_unit_serif_id = b.gauge_percent_unit_serif_id AND b.language = ? "
             "WHERE a.defrag_ops_schedule_id = ? AND a.from_gauge <= ? "
             "ORDER BY a.from_gauge DESC, a.display_gauge_percent DESC",
             {DeviceWrapper::getLanguage(), id, endGauge})) {
        RowReader in(row);
        DefragSerifModel* serif = DefragSerifModel::create();
        serif->setSerif(in.text());
        serif->setCharacterId(in.number());
        serif->setDefragSerifId(in.number());
        const int percent = in.number();
        lines.push_back({serif, percent, in.number()});
    }
    Serifs said;
    // Full gauges come first; the share counts only if no gauge was passed or no line was found
    // for those.
    if (endGauge > startGauge) said = linesForFullGauges(lines, startGauge, endGauge);
    if (!said.empty() || lines.empty()) return said;
    const long long start = getGaugeStartPoint(endGauge), end = getGaugeMaxPoint(endGauge);
    // From 1000 to 3000, an end at 2500 gives 1500 / 2000, or 75. A gauge without length counts as
    // full, which also avoids a division by zero.
    const float share =
        end == start ? 100 : static_cast<float>(endPoint - start) / static_cast<float>(end - start) * 100;
    return linesForShare(lines, share);
}

// These values lie in the temporary store, so the cached event and its loaded bonuses are not
// touched.
void DefragEventModel::deleteAutoPlayDefragResult() {
    for (const char* key : {"DEFRAG_ID", "DEFRAG_START_POINT", "DEFRAG_START_GAUGE", "DEFRAG_BONUSES",
                            "DEFRAG_REWARDS", "DEFRAG_SHORT_GOAL"}) {
        TemporaryStoreModel::deleteFromDB(key);
    }
}
