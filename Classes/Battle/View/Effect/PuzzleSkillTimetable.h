#pragma once

#include <cstddef>
#include <vector>

namespace Battle {

// When the crash skills of an attack are shown: one after the other, each with its unit's banner shortly
// before its first blow. All times are seconds from the timetable's start.
struct PuzzleSkillTimetable {
    struct Use {  // what one use of a skill does, or a part of it
        long long id;
        const void* unit;
        std::vector<float> leads;  // from the start of each of its effects to the blow; none: only a banner
    };
    struct Step {
        std::size_t use, effect;
        float start;
    };

    // All effects of a use land together, half a second after the use before.
    static PuzzleSkillTimetable inFull(const std::vector<Use>& uses, float firstBlow);
    // Each unit has one banner, however often it has used its skill. Its blows fall one after the other.
    static PuzzleSkillTimetable inShort(const std::vector<Use>& uses);

    std::vector<Step> effects, banners;  // in the order of the uses
    float end = 0;                       // the battle may go on

private:
    static PuzzleSkillTimetable plan(const std::vector<Use>& uses, float firstBlow, bool isShort);
};

}  // namespace Battle
