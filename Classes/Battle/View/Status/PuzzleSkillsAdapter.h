#pragma once

#include <string>
#include <vector>

namespace Battle {

class StatusNodeBase;

// A line of the list of what shapes the board: a unit, one of its statuses, or that it has none.
struct PuzzleSkillsDetailsListItem {
    enum Kind { Unit, Nothing, Status };
    Kind kind = Status;
    std::string unitName;
    int attribute = 0;  // the unit's colour
    std::string description, iconName;
    bool active = true;
    int turn = 0;       // left; below 0: without end
    int dropCount = 0;  // panels that are still to come
};

// Which statuses shape the board now, the acting unit's first. Abilities aren't among them.
class PuzzleSkillsAdapter {
public:
    static std::vector<StatusNodeBase*> GetStatuses(bool includeAllUnits);
    static std::vector<PuzzleSkillsDetailsListItem> GetDetailedStatuses();
};

}  // namespace Battle
