#include "Classes/Battle/Common/Skill/TargetingStrategy.h"
#include "Classes/Battle/Common/Status/Hindrance/ProvocationStatusNode.h"
#include "tests/battle/Common/Skill/SkillDuel.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

// Units as u1, enemies as e1
std::string namesOf(const TargetingStrategy::Nodes& nodes) {
    std::string names;
    for (NodeBase* node : nodes) {
        auto* fighter = dynamic_cast<CharacterNode*>(node);
        names += (names.empty() ? "" : " ") + std::string(dynamic_cast<UnitNode*>(fighter) ? "u" : "e") +
                 std::to_string(fighter->getIndex());
    }
    return names;
}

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
        {"unit_all/enemy_all/unit_red/enemy_red", "u1 e1 u2 e2 u3"},
        {"unit_cost_20_or_under", "u1 u2"},
        {"unit_cost_20", "u2"},
        {"unit_cost", ""},
        {"unit_index_9", "u3"},
        {"enemy_index_3", "e3"},
        {"unit_dragonfly", ""},
    };
    for (const Case& c : kCases) {
        EXPECT_EQ(namesOf(TargetingStrategy::findSkillTargets(duel.unit(2), c.words, false, false, false)),
                  c.found)
            << c.words;
    }
    EXPECT_EQ(TargetingStrategy::findSkillTargets(duel.unit(1), "enemy_red", false, true, true).size(), 2u)
        << "the defeated can be added";
}

TEST(TargetingStrategyTest, TypesTribesAndTheMarkedEnemy) {
    SkillDuel duel({{Fighter::Red, 100, 0, 0}, {Fighter::Red, 100, 0, 0}, {Fighter::Blue, 100, 0, 0}},
                   {{Fighter::Green, 100, 0, 0}, {Fighter::Red, 100, 0, 0}, {Fighter::Red, 100, 0, 0}});
    const struct {
        const char *type, *tribe;
        int cost;
    } units[] = {{"attack", "1", 50}, {"heal", "2", 48}, {"attack", "1", 60}};
    for (int i = 1; i <= 3; ++i) {
        duel.unit(i)->GetModel()->SetValue("type", units[i - 1].type);
        duel.unit(i)->GetModel()->SetValue("tribe_main", units[i - 1].tribe);
        duel.unit(i)->GetModel()->SetValue("cost", units[i - 1].cost);
    }
    duel.unit(3)->GetModel()->SetValue("tribe_sub", "");
    duel.enemy(2)->damaged(100, false);
    duel.root->SetValue("target_enemy_index", 2);
    duel.addStatus<ProvocationStatusNode>(duel.unit(2), "rate", 100.0f);

    const struct {
        const char *performer, *words, *found;
        int boardDraws = 0, battleDraws = 0;
    } cases[] = {
        {"u1", "unit_red/unit_attack/and", "u1"},
        {"u1", "unit_blue/unit_red", "u1 u2 u3"},
        {"u1", "or/unit_all/enemy_all", "u1 e1 u2 u3 e3"},
        {"u1", "not/enemy_red", "e1"},
        {"e1", "myself/not", "e3"},
        {"u1", "unit_both", "u3 u2"},
        {"u1", "unit_both/unit_red", "u1 u2 u3"},
        {"u1", "unit_dragon", "u2"},
        {"u1", "unit_cost_50_or_over", "u1 u3"},
        {"u1", "unit_index_9", "u3"},
        {"u1", "enemy_one", "e3", 0, 1},
        {"u1", "unit_one", "u2", 1, 1},
        {"", "myself", ""},
        {"", "unit_left", "u3"},
        {"u1", "", ""},
    };
    for (const auto& c : cases) {
        duel.seed();
        NodeBase* performer = nullptr;
        if (*c.performer == 'u') performer = duel.unit(1);
        if (*c.performer == 'e') performer = duel.enemy(1);
        EXPECT_EQ(namesOf(TargetingStrategy::findSkillTargets(performer, c.words, true, false, false)),
                  c.found)
            << c.words;
        EXPECT_EQ(duel.draws(RandomKey::Board), c.boardDraws) << c.words;
        EXPECT_EQ(duel.draws(RandomKey::Battle), c.battleDraws) << c.words;
    }
}

}  // namespace
