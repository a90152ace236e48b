/*
 * Answers which level of a mission board is being played and what is open or received in it.
 * Nothing is stored about progress: each answer is worked out anew from the states of the
 * missions. The last mission of a level is the key to the next, so most questions come down to
 * whether that one is received.
 */
#include "Classes/models/Mission/MissionLevels.h"

#include <algorithm>

namespace {

// No mission counts as received, so an empty level doesn't block the one after it.
bool isReceived(const MissionModel* mission) {
    return !mission || mission->getStatus() == MissionState::Received;
}

}  // namespace

// An expired mission is done only if it has a completion date, that is, if the reward ran out and
// not the time to achieve it.
bool isDone(const MissionModel& mission) {
    const MissionState state = mission.getStatus();
    return state == MissionState::Completed || state == MissionState::Received ||
           (state == MissionState::Expired && mission.getCompletedDate() != Quorvane::DateTime::unlimited());
}

// With the last missions of levels 1 and 2 received and that of 3 not, this gives 3. It relies on
// levels being numbered from 1 without gaps. Without levels it gives 1.
int MissionLevels::current() const {
    for (int level = 1; level <= count(); ++level) {
        if (!isReceived(lastOf(level))) return level;
    }
    return std::max(count(), 1);
}

bool MissionLevels::isAllReceived() const {
    return !levels.empty() && isReceived(lastOf(levels.rbegin()->first));
}

const engine::Vector<MissionModel*>& MissionLevels::of(int level) const {
    static const engine::Vector<MissionModel*> none;
    const auto found = levels.find(level);
    return found == levels.end() ? none : found->second;
}

// Works on a copy, so taking off the last mission leaves the level itself whole.
engine::Vector<MissionModel*> MissionLevels::ordinaryOf(int level) const {
    engine::Vector<MissionModel*> missions = of(level);
    if (!missions.empty()) missions.popBack();
    return missions;
}

MissionModel* MissionLevels::lastOf(int level) const {
    return of(level).empty() ? nullptr : of(level).back();
}

int MissionLevels::receivedOf(int level) const {
    return static_cast<int>(std::count_if(of(level).begin(), of(level).end(), isReceived));
}

bool MissionLevels::isOpen(int level) const {
    return level <= 1 || isReceived(lastOf(level - 1));
}

// A level may consist of its last mission alone.
bool MissionLevels::isLastOpen(int level) const {
    if (!isOpen(level)) return false;
    const engine::Vector<MissionModel*> missions = ordinaryOf(level);
    return std::all_of(missions.begin(), missions.end(), isReceived);
}
