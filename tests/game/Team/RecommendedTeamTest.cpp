#include "Classes/Keeper/Team/TeamFormationKeeper.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "tests/support/WorldBox.h"

#include <gtest/gtest.h>

#include <functional>

namespace {

using Options = TeamFormationKeeper::RecommendOptions;

std::vector<int> membersOf(TeamModel* team) {
    std::vector<int> seqs;
    for (int place = 0; place < 4; ++place) {
        if (const UnitModel* unit = team->getUnit(place)) seqs.push_back(unit->getSeq());
    }
    return seqs;
}

}  // namespace

// Mira's first sixty: of each kind the highest number is the strongest. Foxes to 28, otters to 38, bears to
// 48, keepers, who break ice, to 60. 18 is a hare that breaks worms.
TEST(RecommendedTeamTest, WishesCountInTheirOrder) {
    WorldBox app;
    // The six guests among the keepers would be everybody's first choice.
    app.server.change([](world::World& world) {
        auto& units = world.players[99].units;
        units.resize(60);
        // More plus values than anybody can have keep the kinds apart.
        for (auto plus : {&world::Unit::hp_plus, &world::Unit::attack_plus, &world::Unit::defense_plus,
                          &world::Unit::heal_plus}) {
            for (std::size_t i = 0; i < 10; ++i) {
                const int grown = static_cast<int>(i);
                units[18 + i].*plus = 5 + 94 * grown / 9;
                units[38 + i].*plus = 119 * grown / 9;
            }
            units[59].*plus = 50;
        }
        for (std::size_t i = 28; i < 38; ++i) {
            units[i].attack_plus = 99;
            units[i].heal_plus = 11 * static_cast<int>(i - 28);
        }
        units[37].potential_bug = 4;
        for (std::size_t i = 53; i < 59; ++i) {
            units[i] = units[59];
            units[i].folder_unit_no = static_cast<int>(i) + 1;
            units[i].level = static_cast<int>(i) - 30;
        }
    });
    app.signIn(99);
    struct Case {
        const char* name;
        std::function<void(Options&)> wish;
        std::vector<int> team;
    } cases[] = {
        {"the strongest", [](Options&) {}, {48, 28, 38}},
        {"a colour first", [](Options& o) { o.useBlue = true; }, {38, 37, 36}},
        {"then what they can do, the most important first",
         [](Options& o) { o.wormBreakWeight = 10000, o.protectBreakWeight = 1000; },
         {18, 60, 59}},
        {"but of that colour",
         [](Options& o) { o.useGreen = true, o.wormBreakWeight = 10000; },
         {48, 47, 46}},
        {"within the cost, or else", [](Options& o) { o.useRed = true, o.maxCost = 10; }, {10, 1, 28}},
        {"nobody whom the rank forbids", [](Options& o) { o.maxTeamCost = 21; }, {48, 16}},
        {"not the helper", [](Options& o) { o.excludedUnitSeq = 48; }, {28, 38, 60}},
        {"a leader with potential",
         [](Options& o) { o.useRed = o.useBlue = o.preferPotentialBugMax = true; },
         {38, 28, 27}},
        {"a fourth of the helper's colour",
         [](Options& o) { o.fourMembers = o.fourthRed = true; },
         {48, 28, 38, 27}},
        {"only red and blue may enter",
         [](Options& o) { o.useGreen = true, o.areaId = 12, o.stageId = 1; },
         {28, 38, 27}},
        {"foxes bring more there",
         [](Options& o) { o.useGreen = o.useFormationBonus = true, o.areaId = 3, o.stageId = 1; },
         {48, 47, 28}},
    };
    for (const Case& c : cases) {
        Options options;
        c.wish(options);
        EXPECT_EQ(membersOf(TeamFormationKeeper::getRecommended(options)), c.team) << c.name;
    }
}
