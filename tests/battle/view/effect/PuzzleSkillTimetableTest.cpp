/*
 * Checks the start times of skill banners and effects against a table of cases, each run through
 * either the full or the short schedule. Where there are blows, the expected times follow from
 * when they land: an effect starts its run-up before the landing, and the end comes 0.5 after the
 * last one. One loop builds each timetable, copies out the start times and compares them in order.
 */
#include "Classes/Battle/View/Effect/PuzzleSkillTimetable.h"

#include <gmock/gmock.h>

using Battle::PuzzleSkillTimetable;
using testing::FloatNear;
using testing::Pointwise;

namespace {

TEST(PuzzleSkillTimetableTest, BannersBlowsAndTheEnd) {
    const int first = 1, second = 2;  // units
    using Times = std::vector<float>;
    const struct {
        const char* what;
        bool isShort;
        // In "a use lands together" both uses numbered 1 land at 2.5 (2.2 + 0.3 and 2.1 + 0.4),
        // number 2 lands at 3.0 and number 3 at 3.5. A use numbered -1 gets no banner.
        std::vector<PuzzleSkillTimetable::Use> uses;
        Times banners, effects;
        float end;
    } rows[] = {
        {"nobody", false, {}, {}, {}, 0},
        {"a heal", false, {{1, &first, {0.3f}}}, {2}, {2.2f}, 3},
        {"a long run-up", false, {{1, &first, {0.8f}}}, {1.9f}, {1.7f}, 3},
        {"longer than the time before", false, {{1, &first, {3.0f}}}, {2.4f}, {0}, 3.5f},
        {"a use lands together",
         false,
         {{1, &first, {0.3f, 0.3f}}, {1, &first, {0.4f}}, {2, &first, {0.3f, 0.3f}}, {3, &second, {1.5f}}},
         {2, 2.4f, 2.9f},
         {2.2f, 2.2f, 2.1f, 2.7f, 2.7f, 2.0f},
         4},
        {"only banners", false, {{1, &first, {}}, {2, &second, {}}}, {1.5f, 1.9f}, {}, 3},
        {"without a use", false, {{-1, &first, {0.3f}}, {1, &second, {0.3f}}}, {2.4f}, {2.2f, 2.7f}, 3.5f},
        {"a heal", true, {{1, &first, {0.3f}}}, {1}, {1.2f}, 2},
        {"blow after blow, one banner a unit",
         true,
         {{1, &first, {0.3f, 0.3f, 0.3f}}, {1, &first, {0.3f, 0.3f}}, {2, &first, {0.3f}}, {3, &second, {0}}},
         {1, 2.9f},
         {1.2f, 1.7f, 2.2f, 2.2f, 2.2f, 2.7f, 3.5f},
         4},
        {"only banners", true, {{1, &first, {}}, {2, &second, {}}}, {1, 1.4f}, {}, 2.5f},
    };
    for (const auto& row : rows) {
        const auto table = row.isShort ? PuzzleSkillTimetable::inShort(row.uses)
                                       : PuzzleSkillTimetable::inFull(row.uses, 2.5f);
        Times banners, effects;
        for (const auto& step : table.banners) banners.push_back(step.start);
        for (const auto& step : table.effects) effects.push_back(step.start);
        // Pointwise also fails when the lengths differ, so a missing or surplus banner is caught.
        EXPECT_THAT(banners, Pointwise(FloatNear(0.001f), row.banners)) << row.what;
        EXPECT_THAT(effects, Pointwise(FloatNear(0.001f), row.effects)) << row.what;
        EXPECT_NEAR(table.end, row.end, 0.001f) << row.what;
    }
}

}  // namespace
