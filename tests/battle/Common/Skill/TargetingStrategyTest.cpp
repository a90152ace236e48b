#include "Classes/Battle/Common/Skill/TargetingStrategy.h"
#include "tests/battle/Common/Duel.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

TEST(TargetingStrategyTest, WordsNameFighters) {
    Duel duel({{Fighter::Red, 100, 0, 0}, {Fighter::Green, 100, 0, 0}, {Fighter::Blue, 100, 0, 0}},
              {{Fighter::Red, 100, 0, 0}, {Fighter::Blue, 100, 0, 0}, {Fighter::Red, 100, 0, 0}});
    for (int i = 1; i <= 3; ++i) duel.unit(i)->GetModel()->SetValue("cost", 10 * i);
    duel.enemy(3)->damaged(100, false);

    struct Case {
        const char* words;
        const char* found;  // units as u1, enemies as e1
    };
    const Case kCases[] = {
        {"unit_all", "u1 u2 u3"},
        {"enemy_all", "e1 e2"},
        {"myself", "u2"},
        {"unit_left", "u1"},
        {"unit_both", "u1 u3"},
        {"not/unit_left", "u2 u3"},
        {"not/myself", "u1 u3"},
        {"not/enemy_red", "e2"},
        {"not", "u1 u2 u3"},
        {"unit_red/unit_blue/or", "u1 u3"},
        {"unit_red/and/unit_blue", ""},
        {"or/unit_all/enemy_red", "u1 e1 u2 u3"},
        {"unit_cost_20_or_under", "u1 u2"},
        {"unit_cost_20", "u2"},
        {"unit_cost", ""},
        {"unit_index_9", "u3"},
        {"enemy_index_3", "e3"},
        {"unit_dragonfly", ""},
    };
    for (const Case& c : kCases) {
        std::string found;
        for (NodeBase* node :
             TargetingStrategy::findSkillTargets(duel.unit(2), c.words, false, false, false)) {
            auto* fighter = dynamic_cast<CharacterNode*>(node);
            found += (found.empty() ? "" : " ") + std::string(dynamic_cast<UnitNode*>(fighter) ? "u" : "e") +
                     std::to_string(fighter->getIndex());
        }
        EXPECT_EQ(found, c.found) << c.words;
    }
    EXPECT_EQ(TargetingStrategy::findSkillTargets(duel.unit(1), "enemy_red", false, true, true).size(), 2u)
        << "the defeated can be added";
}

}  // namespace
