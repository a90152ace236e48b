#pragma once

#include "Classes/models/Mission/Missions.h"

#include <limits>

// Completed; its reward may be received, or have run out since.
bool isDone(const MissionModel& mission);

// Missions that open level after level, as a newcomer's guide or a panel board. Each level has ordinary
// missions and a last one, which opens once those have been received; its own reward opens the next level.
// Levels count from 1. There may be none, and a level may be empty: then nothing is left to do there.
class MissionLevels {
public:
    MissionLevels() = default;
    // More levels than `most` have no place on the screen.
    explicit MissionLevels(Missions::Levels levels, int most = std::numeric_limits<int>::max())
        : levels(std::move(levels)), most(most) {}

    int count() const { return std::min(static_cast<int>(levels.size()), most); }
    int current() const;  // the one being played, in the end the highest
    bool isAllReceived() const;

    const engine::Vector<MissionModel*>& of(int level) const;
    engine::Vector<MissionModel*> ordinaryOf(int level) const;
    MissionModel* lastOf(int level) const;  // null for an empty one
    int receivedOf(int level) const;        // the last one counts, too
    bool isOpen(int level) const;           // the one before is done
    bool isLastOpen(int level) const;       // the ordinary ones have been received

private:
    Missions::Levels levels;
    int most = 0;
};
