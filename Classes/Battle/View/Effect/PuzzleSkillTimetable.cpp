/*
 * Works out when effects and banners start by fixing the moments of the blows first and counting
 * back from them. Both public forms share `plan`, which walks the uses once and moves `blow`
 * onward by half a second.
 */
#include "Classes/Battle/View/Effect/PuzzleSkillTimetable.h"

#include <algorithm>

namespace Battle {

PuzzleSkillTimetable PuzzleSkillTimetable::inFull(const std::vector<Use>& uses, float firstBlow) {
    return plan(uses, firstBlow, false);
}

PuzzleSkillTimetable PuzzleSkillTimetable::inShort(const std::vector<Use>& uses) {
    return plan(uses, 1.5f, true);
}

PuzzleSkillTimetable PuzzleSkillTimetable::plan(const std::vector<Use>& uses, float firstBlow, bool isShort) {
    constexpr float kBetween = 0.5f, kBannerFirst = 0.6f, kAfterLast = 0.5f;
    PuzzleSkillTimetable table;
    if (uses.empty()) return table;

    // The first blow falls at `blow`, the last one at `last`, both without what goes before all.
    float before = 0, blow = 0, last = 0;
    const std::vector<float>& firstLeads = uses.front().leads;
    if (firstLeads.empty()) {
        blow = kBetween;
        before = isShort ? firstBlow - blow : std::max(0.0f, firstBlow - 2 * kBetween);
    } else {
        blow = std::max(kBetween, firstLeads.front());
        before = std::max(0.0f, firstBlow - blow);
    }
    long long former = -1;
    for (std::size_t i = 0; i < uses.size(); ++i) {
        const Use& use = uses[i];
        float first = 0;
        // Example in full, first blow at 2: leads {0.8, 0.3} give `before` 1.2 and starts at 1.2
        // and 1.7, both landing at 2.0. A next use with lead 0.2 starts at 2.3 and lands at 2.5.
        for (std::size_t j = 0; j < use.leads.size(); ++j) {
            if (use.id != former && (isShort || j == 0) && i + j > 0) blow += kBetween;
            // A lead longer than `blow` can't start before 0 and lands late, which is why `last`
            // is taken from the real landing.
            const float start = std::max(0.0f, blow - use.leads[j]);
            if (j == 0) first = start + use.leads[j];
            last = std::max(last, start + use.leads[j]);
            table.effects.push_back({i, j, before + start});
        }
        if (use.leads.empty()) {
            if (i > 0) blow += kBetween;
            first = blow;
            last = std::max(last, blow);
        }
        // Only the use just before is compared, so a unit's uses must be adjacent to share a
        // banner.
        const bool hasBanner = isShort ? i == 0 || use.unit != uses[i - 1].unit : use.id != former;
        if (hasBanner) table.banners.push_back({i, 0, before + std::max(0.0f, first - kBannerFirst)});
        former = use.id;
    }
    table.end = before + last + kAfterLast;
    return table;
}

}  // namespace Battle
