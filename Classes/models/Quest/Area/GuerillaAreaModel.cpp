/*
 * Works out when a quest with short daily windows is open to the player. Each of the four slots of
 * a day has a table with one window for each player type; `getGuerillaTargets` tells which slots
 * the quest uses, and `getGuerillaType` which window is the player's on a given day. `Timetable`
 * reads the four tables once, so that `getPeriod` and `getRecentStartDates` can ask for several
 * days without reading them again. `isGuerillaTimeNow` and `isActive` leave the single quest aside
 * and ask about the kind as a whole.
 */
#include "Classes/models/Quest/Area/GuerillaAreaModel.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <algorithm>
#include <array>

using Quorvane::DateTime;
using Quorvane::SQLiteManager;
using Quorvane::Time;
using Period = GuerillaAreaModel::Period;

namespace {

// The slots of a day, in the order of their bits.
constexpr const char* kSlots[] = {"midnight", "morning", "noon", "night"};

// One window for each type of player.
std::vector<Period> windowsOf(const char* slot) {
    std::vector<Period> windows;
    for (const auto& row :
         SQLiteManager::getInstance()->getValuesForKeys(std::string("SELECT start_time, end_time FROM mst.") +
                                                        slot + "_guerilla_times ORDER BY guerilla_type")) {
        windows.push_back({DateTime::now(true), Time::fromString(row[0]), Time::fromString(row[1])});
    }
    return windows;
}

DateTime startOf(const Period& window) {
    return DateTime::from(window.date, window.start);
}

DateTime endOf(const Period& window) {
    return DateTime::from(window.date, window.end);
}

// The windows of all slots, and which of them are the player's.
class Timetable {
public:
    Timetable() {
        std::transform(std::begin(kSlots), std::end(kSlots), slots.begin(), windowsOf);
        types = slots[0].size();
        // The shortest table sets the number of types, so that a type is a valid index in every
        // slot. One empty table therefore makes the whole timetable empty.
        for (const auto& slot : slots) types = std::min(types, slot.size());
    }

    bool isEmpty() const { return types == 0; }

    // Needs a timetable that isn't empty: with no types `getGuerillaType` would divide by zero.
    Period windowOn(const DateTime& day, std::size_t slot) const {
        const int type = GuerillaAreaModel::getGuerillaType(static_cast<int>(types), day);
        Period window = slots[slot][static_cast<std::size_t>(type - 1)];
        window.date = day;
        return window;
    }

private:
    std::array<std::vector<Period>, std::size(kSlots)> slots;
    std::size_t types;
};

}  // namespace

GuerillaAreaModel* GuerillaAreaModel::create() {
    auto* model = new GuerillaAreaModel;
    model->autorelease();
    return model;
}

bool GuerillaAreaModel::isVisible() {
    const DateTime now = DateTime::now(true);
    if (now < viewOpen || viewClose < now || getStatus() == QuestStatus::None) return false;
    return !getAvailableStages().empty();
}

std::vector<Period> GuerillaAreaModel::getMidnightGuerillaTables() {
    return windowsOf(kSlots[0]);
}

std::vector<Period> GuerillaAreaModel::getMorningGuerillaTables() {
    return windowsOf(kSlots[1]);
}

std::vector<Period> GuerillaAreaModel::getNoonGuerillaTables() {
    return windowsOf(kSlots[2]);
}

std::vector<Period> GuerillaAreaModel::getNightGuerillaTables() {
    return windowsOf(kSlots[3]);
}

int GuerillaAreaModel::getGuerillaType(int typeCount, DateTime day) {
    const auto daysSince1970 = day.addHours(9).toStandardTime() / 86400;  // at midnight by the server's clock
    // The player's id gives one of four fixed groups, and the day moves it on by one type. With id
    // 6, day 20000 and 4 types: 6 % 4 = 2, 20000 % 4 = 0, so the type is 3; the next day it is 4,
    // then 1.
    return static_cast<int>((My::player()->getId() % 4 + daysSince1970 % typeCount) % typeCount) + 1;
}

int GuerillaAreaModel::getGuerillaTargets() {
    int bits = 0;
    for (const Row& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT appearance_time FROM mst.guerilla_quests WHERE quest_id = ?", {getAreaId()})) {
        // A word that isn't in `kSlots` gives the index 4 and sets no bit. Rows for "midnight" and
        // "night" together give 1 + 8 = 9.
        const auto slot = std::find(std::begin(kSlots), std::end(kSlots), row[0]) - std::begin(kSlots);
        if (slot < std::end(kSlots) - std::begin(kSlots)) bits |= 1 << slot;
    }
    return bits;
}

Period GuerillaAreaModel::getPeriod(DateTime at) {
    Period next{DateTime::min(), DateTime::min().getTime(), DateTime::min().getTime()};
    const Timetable timetable;
    if (timetable.isEmpty()) return next;
    const int targets = getGuerillaTargets();
    bool isFound = false;
    for (std::size_t slot = 0; slot < std::size(kSlots); ++slot) {
        // The shift binds tighter than `&`, so this tests the slot's own bit.
        if (!(targets & 1 << slot)) continue;
        Period window = timetable.windowOn(at, slot);
        // A window that is over gives way to tomorrow's, which has to be looked up anew because
        // the player's type changes with the day. At 13:00 a noon window that ended at 12:30 moves
        // to tomorrow, and one at 21:00 today wins below as the earlier start. An open window
        // began before `at`, so it comes before those still ahead.
        if (endOf(window) < at) window = timetable.windowOn(at.addDays(1), slot);
        if (!isFound || startOf(window) < startOf(next)) next = window;
        isFound = true;
    }
    return next;
}

DateTime GuerillaAreaModel::getStart(DateTime at) {
    return startOf(getPeriod(at));
}

DateTime GuerillaAreaModel::getEnd(DateTime at) {
    return endOf(getPeriod(at));
}

std::vector<DateTime> GuerillaAreaModel::getRecentStartDates(int count) {
    std::vector<DateTime> dates;
    const Timetable timetable;
    const int targets = getGuerillaTargets();
    if (timetable.isEmpty() || targets == 0) return dates;
    const DateTime now = DateTime::now(true);
    const auto wanted = static_cast<std::size_t>(std::max(count, 0));
    // Days are counted from midnight so that the last one isn't missed: if now is 15:00 and the
    // view closes tomorrow at 10:00, counting from 15:00 would skip tomorrow and its opening at
    // 07:00.
    const DateTime midnight = DateTime::fromString(now.toString("%Y-%m-%d 00:00:00"));
    for (DateTime day = midnight; dates.size() < wanted && day <= viewClose; day = day.addDays(1)) {
        const auto first = static_cast<std::ptrdiff_t>(dates.size());
        for (std::size_t slot = 0; slot < std::size(kSlots); ++slot) {
            if (!(targets & 1 << slot)) continue;
            const DateTime opening = startOf(timetable.windowOn(day, slot));
            if (now < opening && opening <= viewClose) dates.push_back(opening);
        }
        // The tables don't promise that the slots start in the order of their bits. Sorting the
        // day's own part is enough, since the days themselves come in order.
        std::sort(dates.begin() + first, dates.end());
    }
    // The loop checks the number only between days, so the last day can bring up to three dates
    // too many.
    if (dates.size() > wanted) dates.erase(dates.begin() + static_cast<std::ptrdiff_t>(wanted), dates.end());
    return dates;
}

bool GuerillaAreaModel::isGuerillaTimeNow() {
    const DateTime now = DateTime::now(true);
    // The windows carry today's date from `windowsOf`, so they can be compared with now directly.
    // Windows of all types count, whichever is the player's.
    auto isOpen = [&now](const Period& window) { return startOf(window) <= now && now <= endOf(window); };
    const auto noon = getNoonGuerillaTables(), night = getNightGuerillaTables();
    return std::any_of(noon.begin(), noon.end(), isOpen) || std::any_of(night.begin(), night.end(), isOpen);
}

// The footer asks all the time, also before there are any tables: "no" holds for a minute.
bool GuerillaAreaModel::isActive() {
    static DateTime deniedAt = DateTime::min();
    const DateTime now = DateTime::now(true);
    // Only a "no" is remembered; a "yes" is asked again each time. The first comparison drops the
    // memory if the clock has been set back before `deniedAt`.
    if (deniedAt <= now && now < deniedAt.addMinutes(1)) return false;
    // The query compares dates as text, so this format must sort in the same way as the columns
    // do.
    const std::string text = now.toString();
    const bool isScheduled = !SQLiteManager::getInstance()
                                  ->getValuesForKeys(
                                      "SELECT a.quest_id FROM mst.quests a "
                                      "JOIN mst.quest_schedules b ON a.quest_id = b.quest_id "
                                      "WHERE a.quest_type = 'guerilla' AND b.start_date <= ? "
                                      "AND b.end_date >= ? AND a.valid_flg >= 3 LIMIT 1",
                                      {text, text})
                                  .empty();
    if (!isScheduled) deniedAt = now;
    return isScheduled;
}
