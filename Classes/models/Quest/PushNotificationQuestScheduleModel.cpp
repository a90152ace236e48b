/*
 * Stores the player's reminders for quest openings and works out the dates they stand for.
 * Creating one by quest id loads its row and at once runs updateSchedule, which may rewrite or
 * delete that row. The list functions only read, so their reminders show the rows as stored. All
 * dates come from AreaModel objects, and the quest's type or class decides how a start or an end
 * is found.
 */
#include "Classes/models/Quest/PushNotificationQuestScheduleModel.h"

#include "Classes/models/Quest/Area/GuerillaAreaModel.h"
#include "Classes/models/Quest/Area/WeeklyAreaModel.h"
#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Make.h"

#include <algorithm>
#include <optional>

using engine::Vector;
using Quorvane::DateTime;
using Quorvane::SQLiteManager;

namespace {

// Ends in a space because the callers append their own ORDER BY or AND. ?1 is the language. The
// inner join drops a reminder whose quest has no name in that language.
constexpr const char* kSelect =
    "SELECT a.quest_id, a.push_status, a.quest_session, coalesce(a.update_date, ''), b.name "
    "FROM usr.player_push_notification_quest_schedules a "
    "JOIN mst.quests_i18n b ON a.quest_id = b.quest_id WHERE b.language = ?1 ";

// RowReader hands out the columns one after the other, so these calls must keep the order of
// kSelect.
void read(const SQLiteManager::Row& values, PushNotificationQuestScheduleModel* reminder) {
    RowReader row(values);
    reminder->setQuestId(row.number());
    reminder->setQuestPushStatus(PushNotificationQuestScheduleModel::toStatus(row.number()));
    reminder->setQuestSession(row.number());
    reminder->setUpdateDate(DateTime::fromString(row.text()));
    reminder->setQuestName(row.text());
}

// Types whose dates lie in schedules of their own. Weekly, WeeklyAccessor and Guerilla aren't
// among them; the callers treat those apart.
bool isEvent(const AreaModel* area) {
    const QuestType type = area->getType();
    return type == QuestType::Event || type == QuestType::LockEvent || type == QuestType::Loop ||
           type == QuestType::Accessor || type == QuestType::DailyAccessor;
}

// The earliest start among the quest's schedules that `counts`.
template <class Test>
DateTime firstStart(int questId, Test counts) {
    // Kept optional so that "nothing found yet" can't be mistaken for an early date. A quest can
    // have several schedules, and they are compared one by one because the rows aren't taken to be
    // sorted.
    std::optional<DateTime> first;
    for (const auto& row : AreaModel::selectValues(SQLiteManager::getInstance(), questId)) {
        auto* area = dynamic_cast<EventAreaModel*>(AreaModel::createInstance(row));
        if (!area || !counts(area)) continue;
        if (!first || area->getStart() < *first) first = area->getStart();
    }
    return first.value_or(DateTime::min());
}

}  // namespace

PushNotificationQuestScheduleModel* PushNotificationQuestScheduleModel::create() {
    return engine::pooled(
        engine::RefPtr<PushNotificationQuestScheduleModel>::adopt(new PushNotificationQuestScheduleModel));
}

// The id must be set before load, which looks for it. The result of load isn't needed: without a
// row the reminder keeps its defaults, NotSet and session 0.
PushNotificationQuestScheduleModel* PushNotificationQuestScheduleModel::create(int questId) {
    auto* reminder = create();
    reminder->questId = questId;
    reminder->load();
    return reminder;
}

Vector<PushNotificationQuestScheduleModel*> PushNotificationQuestScheduleModel::getAllQuestSchedules() {
    Vector<PushNotificationQuestScheduleModel*> list;
    for (const auto& row :
         SQLiteManager::getInstance()->getValuesForKeys(kSelect + std::string("ORDER BY a.quest_id"),
                                                        {Quorvane::Internal::DeviceWrapper::getLanguage()})) {
        list.pushBack(create());
        read(row, list.back());
    }
    return list;
}

PushNotificationQuestScheduleModel::SchedulesByDate
PushNotificationQuestScheduleModel::getAllQuestSchedulesByDate(int) {
    // One reminder can stand under several dates, and quests that open at the same moment share
    // one entry. The map keeps the dates ascending.
    SchedulesByDate byDate;
    for (auto* reminder : getAllQuestSchedules()) {
        // For NotSet the area stays null, the cast below gives null too, and the reminder is
        // skipped without a lookup.
        AreaModel* area =
            reminder->status == QuestPushStatus::NotSet ? nullptr : AreaModel::create(reminder->questId);
        auto* event = dynamic_cast<EventAreaModel*>(area);
        if (!event) continue;
        const bool repeats = reminder->status == QuestPushStatus::Repeat;
        std::vector<DateTime> dates;
        switch (event->getType()) {
            case QuestType::Weekly:
            case QuestType::WeeklyAccessor:
                dates = event->getRecentStartDates(repeats ? 4 : 1);
                break;
            case QuestType::Guerilla:
                dates = event->getRecentStartDates(repeats ? 6 : 1);
                break;
            case QuestType::Event:
            case QuestType::LockEvent:
            case QuestType::Loop:
            case QuestType::Accessor:
            case QuestType::DailyAccessor:
                // Asks for ten even when one is wanted; the cut to a single date follows below.
                dates = event->getRecentStartDates(10);
                break;
            default:
                break;
        }
        // A reminder for one opening counts only while the quest's first coming start is still the
        // stored updateDate. If that opening has passed or been moved, the dates differ and it is
        // left out. The check for empty keeps resize from adding a made-up date.
        if (!repeats && !dates.empty()) {
            dates.resize(1);
            if (dates[0] != reminder->updateDate) continue;
        }
        for (const DateTime& date : dates) byDate[date].pushBack(reminder);
    }
    return byDate;
}

// False when there is no row; otherwise the result of updateSchedule. The fields can therefore
// differ from the row that was just read.
bool PushNotificationQuestScheduleModel::load() {
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        kSelect + std::string("AND a.quest_id = ?2"),
        {Quorvane::Internal::DeviceWrapper::getLanguage(), questId});
    if (rows.empty()) return false;
    read(rows.front(), this);
    return updateSchedule();
}

// The status is stored as its number, which toStatus reads back, so the order of QuestPushStatus
// must not change. The name isn't stored; it comes from the master data through the join.
bool PushNotificationQuestScheduleModel::save() {
    return SQLiteManager::getInstance()->replaceValues(
        "REPLACE INTO usr.player_push_notification_quest_schedules "
        "(quest_id, push_status, quest_session, update_date) VALUES (?, ?, ?, ?)",
        {questId, static_cast<int>(status), session, updateDate.toString()});
}

bool PushNotificationQuestScheduleModel::deleteData() {
    return SQLiteManager::getInstance()->deleteForKey(
        "DELETE FROM usr.player_push_notification_quest_schedules WHERE quest_id = ?", {questId});
}

bool PushNotificationQuestScheduleModel::deleteFromDB() {
    return SQLiteManager::getInstance()->exec("DELETE FROM usr.player_push_notification_quest_schedules");
}

// An event counts until its end, so one that is running gives its own start and not the next
// one's. A weekly quest gives the start of the present run while it is open, else that of the
// next.
DateTime PushNotificationQuestScheduleModel::getStartDate() const {
    AreaModel* area = AreaModel::create(questId);
    const DateTime now = DateTime::now(true);
    if (!area) return DateTime::min();
    if (isEvent(area)) return firstStart(questId, [&](EventAreaModel* one) { return one->getEnd() >= now; });
    if (auto* weekly = dynamic_cast<WeeklyAreaModel*>(area))
        return weekly->isAvailable() ? weekly->getRunStart() : weekly->getRecentStart();
    return dynamic_cast<GuerillaAreaModel*>(area) ? area->getStart() : DateTime::min();
}

// Differs from getStartDate in that it leaves out what is running: events count by their start,
// not their end, and a weekly quest gives its next run even while it is open.
DateTime PushNotificationQuestScheduleModel::getRecentStartDate() const {
    AreaModel* area = AreaModel::create(questId);
    const DateTime now = DateTime::now(true);
    if (!area) return DateTime::min();
    if (isEvent(area))
        return firstStart(questId, [&](EventAreaModel* one) { return one->getStart() >= now; });
    if (auto* weekly = dynamic_cast<WeeklyAreaModel*>(area)) return weekly->getRecentStart();
    auto* hourly = dynamic_cast<GuerillaAreaModel*>(area);
    if (!hourly) return DateTime::min();
    // While a window is open, the start is looked up from a minute after its end, to get past the
    // present window.
    return hourly->isAvailable() ? hourly->getStart(hourly->getEnd().addSeconds(60)) : hourly->getStart();
}

// An event's end is that of the one area that create gives; its other schedules aren't searched as
// they are for the starts.
DateTime PushNotificationQuestScheduleModel::getEndDate() const {
    AreaModel* area = AreaModel::create(questId);
    if (!area) return DateTime::min();
    if (auto* weekly = dynamic_cast<WeeklyAreaModel*>(area)) return weekly->getRecentEnd();
    return isEvent(area) || dynamic_cast<GuerillaAreaModel*>(area) ? area->getEnd() : DateTime::min();
}

// Uses the same counts as a repeating reminder in getAllQuestSchedulesByDate: 6, 4 and 10. Keep
// the two in step.
std::vector<DateTime> PushNotificationQuestScheduleModel::getStartDateTimes(int questId) {
    auto* area = dynamic_cast<EventAreaModel*>(AreaModel::create(questId));
    if (!area) return {};
    if (area->getType() == QuestType::Guerilla) return area->getRecentStartDates(6);
    if (dynamic_cast<WeeklyAreaModel*>(area)) return area->getRecentStartDates(4);
    return isEvent(area) ? area->getRecentStartDates(10) : std::vector<DateTime>();
}

// Example: Next is set for Monday's opening. On Monday, status becomes NotSet and session 1, and
// the row is saved with Monday's date. Further loads during that run find the same opening and
// change nothing. Once getStartDate gives a later opening, session falls to 0 and the row is
// deleted.
bool PushNotificationQuestScheduleModel::updateSchedule() {
    const QuestPushStatus oldStatus = status;
    const int oldSession = session;
    const DateTime opening = getStartDate();
    // The opening is still ahead, so there is nothing to bring up to date.
    if (updateDate > DateTime::now(true)) return true;
    if (opening >= updateDate) {
        // Either a wish was still open and its time has come, or this is the same opening that was
        // marked earlier. The equality test relies on updateDate being left alone when Next turns
        // into NotSet.
        const bool hasCome =
            oldStatus != QuestPushStatus::NotSet || (opening == updateDate && oldSession == 1);
        session = hasCome ? 1 : 0;
        if (oldStatus == QuestPushStatus::Next) status = QuestPushStatus::NotSet;
    }
    // Nothing is wished for and no opening is marked, so the row has no more use.
    if (status == QuestPushStatus::NotSet && session == 0) return deleteData();
    // Must come before updateDate is moved on: the row has to keep the date of the opening that
    // has come.
    if (status != oldStatus) return save();
    if (session == oldSession) return true;
    // Reached only by a repeating reminder whose session has just become 1. It now waits for the
    // next opening, and until then the check against the present time returns early.
    updateDate = getRecentStartDate();
    return save();
}

// 1 is Next and 2 is Repeat; another number, such as 3, counts as NotSet.
QuestPushStatus PushNotificationQuestScheduleModel::toStatus(int value) {
    return value == 1 || value == 2 ? static_cast<QuestPushStatus>(value) : QuestPushStatus::NotSet;
}
