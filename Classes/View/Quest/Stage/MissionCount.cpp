#include "Classes/View/Quest/Stage/MissionCount.h"

#include <algorithm>

void MissionCount::add(const MissionModel* mission) {
    const MissionState state = mission->getStatus();
    const auto now = Quorvane::DateTime::now(true);
    const bool runs = mission->getBeginDate() <= now && now <= mission->getExpiredDate();
    achieved += runs && (state == MissionState::Completed || state == MissionState::Received);
    claimable += state == MissionState::Completed;
}

MissionCount MissionCount::of(const Vector<MissionModel*>& missions) {
    MissionCount count;
    for (const MissionModel* mission : missions) count.add(mission);
    count.total = static_cast<int>(missions.size());
    return count;
}

MissionCount MissionCount::of(const PanelMissionModel::Levels& panels) {
    auto isReceived = [](const MissionModel* mission) {
        return mission->getStatus() == MissionState::Received;
    };
    MissionCount count;
    bool isOpen = true;
    for (const auto& [level, missions] : panels) {
        if (missions.empty()) continue;
        count.total += static_cast<int>(missions.size());
        const auto last = missions.end() - 1;
        if (isOpen)
            std::for_each(missions.begin(), last, [&](const MissionModel* mission) { count.add(mission); });
        if (std::all_of(missions.begin(), last, isReceived)) count.add(*last);
        isOpen = isReceived(*last);
    }
    return count;
}
