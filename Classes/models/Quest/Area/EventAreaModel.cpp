/*
 * Decides from a quest's dates whether it is listed, counted down to or announced, and looks up
 * its coming openings. A countdown makes a quest visible before its start; otherwise `isAvailable`
 * decides. Coming openings are read from the schedule table, not from `start`.
 */
#include "Classes/models/Quest/Area/EventAreaModel.h"

#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::DateTime;

// The base class sets both dates to the present moment; here they span all time until a schedule
// is set.
EventAreaModel::EventAreaModel() {
    start = DateTime::min();
    end = DateTime::unlimited();
}

EventAreaModel* EventAreaModel::create() {
    auto* model = new EventAreaModel;
    model->autorelease();
    return model;
}

bool EventAreaModel::isVisible() {
    return shouldShowCountdown() || isAvailable();
}

bool EventAreaModel::shouldShowCountdown() {
    const DateTime now = DateTime::now(true);
    // With 3 days and a start on the 10th at 12:00, this holds from the 7th at 12:00 until just
    // before the start. With 0 days it never holds.
    return start.addDays(-openRemainingDays) <= now && now < start;
}

bool EventAreaModel::shouldShowOnSchedule() {
    const DateTime now = DateTime::now(true);
    // A start exactly seven days ahead still counts, but the preview must also be running, and its
    // end is excluded.
    return now < start && start <= now.addDays(7) && getPreviewStart() <= now && now < getPreviewEnd();
}

bool EventAreaModel::canReserve() {
    return displayGroup != QuestDisplayGroup::Second;
}

std::vector<DateTime> EventAreaModel::getRecentStartDates(int days) {
    const DateTime now = DateTime::now(true), last = now.addDays(days);
    std::vector<DateTime> dates;
    for (const Row& row : Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT coalesce(start_date, '') FROM mst.quest_schedules WHERE quest_id = ? ORDER BY "
             "start_date",
             {getAreaId()})) {
        const DateTime date = DateTime::fromString(row[0]);
        if (now <= date && date <= last) dates.push_back(date);
    }
    return dates;
}

EventTutorialAreaModel* EventTutorialAreaModel::create() {
    auto* model = new EventTutorialAreaModel;
    model->autorelease();
    return model;
}
