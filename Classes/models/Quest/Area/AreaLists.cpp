// The quests of each kind. Every call reads them anew.
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/GuerillaAreaModel.h"
#include "Classes/models/Quest/Area/LockAreaModel.h"
#include "Classes/models/Quest/Area/RaidAreaModel.h"
#include "Classes/models/Quest/Area/RankingAreaModel.h"
#include "Classes/models/Quest/Area/TotalWarAreaModel.h"
#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "Classes/models/Quest/Area/WeeklyAreaModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <algorithm>

using engine::Vector;
using Quorvane::DateTime;
using Quorvane::SQLiteManager;

namespace {

// Which rows a list is made of. They only save time: the areas are asked for their kind all the same.
constexpr const char* kAll = "1";
// Written as an exclusion so that words toType does not know, which become Normal, are read too.
// The ids of the lesson come in whatever their type, and the lists built on this ask for the type
// again.
constexpr const char* kNormal =
    "a.quest_type NOT IN ('event', 'guerilla', 'weekly', 'lock', 'lock_event', 'ranking', 'raid', "
    "'raid_directly', 'raid_encount', 'loop', 'accessor', 'daily_accessor', 'weekly_accessor', 'traversal', "
    "'total_war') OR a.quest_id BETWEEN 53 AND 57";
constexpr const char* kEvents = "a.quest_type IN ('event', 'loop', 'lock_event')";
// The words raid and raid_directly both become QuestType::Raid, so a condition on raids has to
// name the two.
constexpr const char* kRaidsAndEncounters = "a.quest_type IN ('raid', 'raid_directly', 'raid_encount')";
constexpr const char* kTower = "a.quest_type = 'loop'";
// Leaves out weekly_accessor, which also becomes a WeeklyAreaModel. WeeklyAreaModel::getAreas
// tests with isAny, so there this condition alone keeps those quests away.
constexpr const char* kWeekly = "a.quest_type = 'weekly'";
constexpr const char* kGuerilla = "a.quest_type = 'guerilla'";
// Likewise lock_event quests are LockAreaModels too and are kept out of the lock lists by this
// condition, not by the cast.
constexpr const char* kLock = "a.quest_type = 'lock'";
constexpr const char* kRanking = "a.quest_type = 'ranking'";
constexpr const char* kRaids = "a.quest_type IN ('raid', 'raid_directly')";
constexpr const char* kTotalWar = "a.quest_type = 'total_war'";

bool isAny(AreaModel*) {
    return true;
}
bool isVisible(AreaModel* area) {
    return area->isVisible();
}
bool isAnnounced(AreaModel* area) {
    return area->shouldShowOnSchedule();
}

bool isEvent(const AreaModel* area) {
    // The class is not enough to go by: accessor quests are EventAreaModels as well but do not
    // belong in the event lists.
    const QuestType type = area->getType();
    return type == QuestType::Event || type == QuestType::Loop || type == QuestType::LockEvent;
}

template <class Kind, class Test>
Vector<Kind*> listOf(const char* rows, Test test) {
    Vector<Kind*> list;
    for (const auto& row : AreaModel::selectValuesWhere(SQLiteManager::getInstance(), rows)) {
        // A cast of null is null, so rows that make no area and areas of another kind drop out by
        // the same check. A quest with several schedules can appear several times, once for each
        // row that passes.
        auto* area = dynamic_cast<Kind*>(AreaModel::createInstance(row));
        if (area && test(area)) list.pushBack(area);
    }
    return list;
}

// Of a quest's schedules the first that passes, else the last.
template <class Kind, class Test>
Kind* scheduleOf(int areaId, Test test) {
    // Has to stand before the select, because selectValues takes a negative id to mean all quests.
    if (areaId < 0) return nullptr;
    Kind* area = nullptr;
    // Rows come by start date. With one schedule over, one open and one ahead, the open one is
    // returned; with none open, the one ahead is. So an area from here may well fail the test, and
    // callers must ask it themselves. An id without rows gives null.
    for (const auto& row : AreaModel::selectValues(SQLiteManager::getInstance(), areaId)) {
        area = dynamic_cast<Kind*>(AreaModel::createInstance(row));
        if (area && test(area)) return area;
    }
    return area;
}

}  // namespace

AreaModel* AreaModel::create(int areaId) {
    // Announced schedules pass as well, unlike in EventAreaModel::create, which looks for an open
    // one only.
    return scheduleOf<AreaModel>(
        areaId, [](AreaModel* area) { return area->isAvailable() || area->shouldShowOnSchedule(); });
}

Vector<AreaModel*> AreaModel::getAllAreas() {
    return listOf<AreaModel>(kAll, isAny);
}

Vector<AreaModel*> AreaModel::getAllAvailableAreas() {
    // The leading colons are needed: inside a member function the plain name would find the member
    // isVisible and not the test above.
    return listOf<AreaModel>(kAll, ::isVisible);
}

Vector<AreaModel*> AreaModel::getAllPreviewAreas() {
    return listOf<AreaModel>(kAll, isAnnounced);
}

Vector<AreaModel*> AreaModel::getAreas() {
    return listOf<AreaModel>(kNormal, [](AreaModel* area) {
        return area->getType() == QuestType::Normal || area->getType() == QuestType::Tutorial;
    });
}

Vector<AreaModel*> AreaModel::getAvailableAreas() {
    // Asked once before the rows are read, so the whole list follows the same answer. Tutorial
    // quests drop out as soon as the lesson is over.
    const bool isLessonOver = My::player()->isTutorialCompleted();
    return listOf<AreaModel>(kNormal, [isLessonOver](AreaModel* area) {
        const QuestType type = area->getType();
        return (type == QuestType::Normal || (type == QuestType::Tutorial && !isLessonOver)) &&
               area->isVisible();
    });
}

EventAreaModel* EventAreaModel::create(int areaId) {
    return scheduleOf<EventAreaModel>(areaId, [](AreaModel* area) { return area->isAvailable(); });
}

Vector<EventAreaModel*> EventAreaModel::getAreas() {
    return listOf<EventAreaModel>(kEvents, isEvent);
}

Vector<EventAreaModel*> EventAreaModel::getAvailableAreas() {
    return listOf<EventAreaModel>(kEvents,
                                  [](AreaModel* area) { return isEvent(area) && area->isVisible(); });
}

Vector<EventAreaModel*> EventAreaModel::getPreviewAreas() {
    return listOf<EventAreaModel>(
        kEvents, [](AreaModel* area) { return isEvent(area) && area->shouldShowOnSchedule(); });
}

Vector<EventAreaModel*> EventAreaModel::getRecentAreas() {
    // Taken once, so that all areas are measured against the same moment. Events without a
    // schedule start at DateTime::min() and never count as coming.
    const DateTime now = DateTime::now(true);
    return listOf<EventAreaModel>(kEvents,
                                  [now](AreaModel* area) { return isEvent(area) && area->getStart() > now; });
}

Vector<EventAreaModel*> EventAreaModel::getAvailableRaidEncounterAreas() {
    return listOf<EventAreaModel>(kRaidsAndEncounters, [](AreaModel* area) {
        return area->getType() != QuestType::Normal && area->isVisible();
    });
}

Vector<EventAreaModel*> EventAreaModel::getAvailableTowerAreas() {
    return listOf<EventAreaModel>(
        kTower, [](AreaModel* area) { return area->getType() == QuestType::Loop && area->isVisible(); });
}

EventAreaModel* EventAreaModel::getAvailableTowerArea() {
    // Rows are ordered by quest id, so with several towers open the one with the lowest id is
    // taken.
    const auto areas = getAvailableTowerAreas();
    return areas.empty() ? nullptr : areas.front();  // the release pool has it, too
}

WeeklyAreaModel* WeeklyAreaModel::create(int areaId) {
    return scheduleOf<WeeklyAreaModel>(areaId, [](AreaModel* area) { return area->isAvailable(); });
}

Vector<WeeklyAreaModel*> WeeklyAreaModel::getAreas() {
    return listOf<WeeklyAreaModel>(kWeekly, isAny);
}

Vector<WeeklyAreaModel*> WeeklyAreaModel::getAvailableAreas() {
    return listOf<WeeklyAreaModel>(kWeekly, ::isVisible);
}

Vector<WeeklyAreaModel*> WeeklyAreaModel::getPreviewAreas() {
    return listOf<WeeklyAreaModel>(kWeekly, isAnnounced);
}

GuerillaAreaModel* GuerillaAreaModel::create(int areaId) {
    return scheduleOf<GuerillaAreaModel>(areaId, ::isVisible);
}

Vector<GuerillaAreaModel*> GuerillaAreaModel::getAreas() {
    return listOf<GuerillaAreaModel>(kGuerilla, isAny);
}

Vector<GuerillaAreaModel*> GuerillaAreaModel::getAvailableAreas() {
    return listOf<GuerillaAreaModel>(kGuerilla, ::isVisible);
}

// The window is kept until it has ended.
bool GuerillaAreaModel::isAppearingNow() {
    // Shared by all calls. Both begin at DateTime::min(), so the first call past isActive reads
    // the areas. While none is found they stay there, and each later call reads again.
    static DateTime nextStart = DateTime::min(), nextEnd = DateTime::min();
    if (!isActive()) return false;
    const DateTime now = DateTime::now(true);
    if (nextEnd < now) {
        for (GuerillaAreaModel* area : getAvailableAreas()) {
            // As long as no live window is held, any area will do; after that only an earlier
            // start wins. At 8:00, a window from 10:00 is taken first and then gives way to one
            // from 9:00.
            const bool isNearer = nextEnd < now || area->getStart() < nextStart;
            if (area->getEnd() < now || !isNearer) continue;
            nextStart = area->getStart();
            nextEnd = area->getEnd();
        }
    }
    // The window kept may still lie ahead, and the answer is then no until it starts. Both ends
    // count as inside.
    return nextStart <= now && now <= nextEnd;
}

LockAreaModel* LockAreaModel::create(int areaId) {
    return scheduleOf<LockAreaModel>(areaId, ::isVisible);
}

Vector<LockAreaModel*> LockAreaModel::getAreas() {
    return listOf<LockAreaModel>(kLock, isAny);
}

Vector<LockAreaModel*> LockAreaModel::getAvailableAreas() {
    return listOf<LockAreaModel>(kLock, ::isVisible);
}

RankingAreaModel* RankingAreaModel::create(int areaId) {
    return scheduleOf<RankingAreaModel>(areaId, ::isVisible);
}

Vector<RankingAreaModel*> RankingAreaModel::getAreas() {
    return listOf<RankingAreaModel>(kRanking, isAny);
}

Vector<RankingAreaModel*> RankingAreaModel::getAvailableAreas() {
    return listOf<RankingAreaModel>(kRanking, ::isVisible);
}

RaidAreaModel* RaidAreaModel::create(int areaId) {
    return scheduleOf<RaidAreaModel>(areaId, ::isVisible);
}

Vector<RaidAreaModel*> RaidAreaModel::getAreas() {
    // Raids whose loadExpanded failed were never made, so even this full list lacks them.
    return listOf<RaidAreaModel>(kRaids, isAny);
}

Vector<RaidAreaModel*> RaidAreaModel::getAvailableAreas() {
    return listOf<RaidAreaModel>(kRaids, ::isVisible);
}

TotalWarAreaModel* TotalWarAreaModel::create(int areaId) {
    return scheduleOf<TotalWarAreaModel>(areaId, ::isVisible);
}

Vector<TotalWarAreaModel*> TotalWarAreaModel::getAreas() {
    // Takes open and closed ones alike, but only those whose expanded data could be loaded.
    return listOf<TotalWarAreaModel>(kTotalWar, isAny);
}

Vector<TotalWarAreaModel*> TotalWarAreaModel::getAvailableAreas() {
    return listOf<TotalWarAreaModel>(kTotalWar, ::isVisible);
}
