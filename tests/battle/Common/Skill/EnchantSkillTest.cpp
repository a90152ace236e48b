/*
 * Checks the effects that put a status on units, enemies, the party or the field: which status
 * each word makes, who gets it, and which message tells the screen. The large table writes all
 * statuses of the battle as one line of text and compares that, so a status on the wrong owner
 * fails too. The later tests follow single statuses through their life: used up by an attack,
 * refused when already there, switched by conditions and chance, and restored from a saved battle.
 */
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Skill/EnemySkillNodeBase.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionNodeBase.h"
#include "Classes/Battle/Common/Status/Hindrance/HackingStatusNode.h"
#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "tests/battle/Common/Skill/SkillDuel.h"

#include <gtest/gtest.h>

#include <cstdio>

using namespace Battle;

namespace {

// Three units with 3,000 hit points and 9,000 in all, against two enemies
struct Arena : SkillDuel {
    Arena()
        : SkillDuel({{Fighter::Red, 3000, 1000, 100},
                     {Fighter::Blue, 3000, 1000, 100},
                     {Fighter::Green, 3000, 1000, 100}},
                    {{Fighter::Green, 5000, 500, 0}, {Fighter::Red, 5000, 500, 0}}) {
        for (int i : {1, 2, 3}) {
            // The view index is the unit's own number, the one by which the unit_index rows expect
            // to hit it.
            unit(i)->viewIndex = i;
            unit(i)->GetModel()->SetValue("heal", 600LL);
        }
        // The result is dropped, so the call is here for what it does to the party before any
        // skill runs. The field_regenerate row counts on the total of 3 x 3000 = 9000.
        party()->getMaxHp();
    }
    // "U1 enhance/attack 0.5", with a rate "*0.1" and turns "x3"
    std::string statuses() const {
        std::string all;
        // It holds the text by reference and adds to it on each call. The separator depends on the
        // text so far and not on the owner, so owners without a status leave no stray comma.
        auto add = [&](const std::string& owner, const NodeBase* node) {
            for (auto* status : node->GetChildren<StatusNodeBase>()) {
                char values[64];
                std::snprintf(values, sizeof values, " %g*%gx%d", status->getValue(),
                              status->GetModel()->GetValue<float>("rate"), status->getTurn());
                const std::string kind = status->GetModel()->GetValue<std::string>("status");
                all += (all.empty() ? "" : ", ") + owner + " " + status->getEffect() +
                       (kind.empty() ? "" : "/" + kind) + values;
            }
        };
        for (int i : {1, 2, 3}) add("U" + std::to_string(i), unit(i));
        for (int i : {1, 2}) add("E" + std::to_string(i), enemy(i));
        add("P", party());
        add("F", BattleNode::getInstance()->getFieldNode());
        return all;
    }
    // Lists the watched message types by number, once for each time they were posted, so two of
    // type 53 read "53 53". The order is that of the list and not that of posting, and types
    // outside the list go unnoticed.
    std::string posted() const {
        std::string types;
        for (int type : {53, 54, 55, 56, 105, 107, 9505, 9524}) {
            for (int i = count(type); i > 0; --i) types += (types.empty() ? "" : " ") + std::to_string(type);
        }
        return types;
    }
};

TEST(EnchantSkillTest, EachWordMakesItsStatuses) {
    // A break is stored as a negative enhancement, 0.25 as -0.25. The same enhance_unit makes
    // "enhance" from a unit but "enemy_enhance" from an enemy. Where a share is taken of
    // something, the value is the base and the rate the share, as in 3000*0.1; a fixed virus has
    // the amount as value and 1 as rate. Poison ignores its turn:3 and stays at -1, and a charge
    // stays with its performer although the text names all enemies.
    const struct {
        char performer;  // unit 1 or enemy 1
        const char *text, *statuses, *messages;
    } cases[] = {
        {'U', "effect:enhance_unit, target:myself, turn:3, status:attack, val:0.5",
         "U1 enhance/attack 0.5*0x3", "56"},
        {'U', "effect:attack_break, target:enemy_all, turn:2, val:0.25",
         "E1 enhance/attack -0.25*0x2, E2 enhance/attack -0.25*0x2", "53"},
        {'U', "effect:guard_break, target:unit_purple, turn:2, val:1", "", "53"},
        {'E', "effect:enhance_unit, target:unit_index_2, turn:2, status:heal, val:-1",
         "U2 enemy_enhance/heal -1*0x2", "54"},
        {'U', "effect:field_enhance, target:unit_all, turn:5, status:hp, val:1", "F field_enhance/hp 1*0x5",
         "9524"},
        {'U', "effect:reduction, target:unit_index_3, turn:1, val:0.3", "U3 reduction 0.3*0x1", "56"},
        {'E', "effect:field_reduction, target:enemy_all, turn:1, val:0.3", "F field_reduction 0.3*0x1",
         "9524"},
        {'U', "effect:regenerate, target:myself, turn:3, val:0.1, type:hp_ratio", "U1 regenerate 3000*0.1x3",
         "56"},
        {'U', "effect:regenerate, target:myself, turn:3, val:0.5", "U1 regenerate 200*0.5x3", "56"},
        {'E', "effect:field_regenerate, target:unit_all, turn:3, val:0.1", "F field_regenerate 9000*0.1x3",
         "9524"},
        {'U', "effect:sleep, target:enemy_all, turn:2, rate:1", "E1 sleep 0*0x2, E2 sleep 0*0x2", "53"},
        {'U', "effect:sleep, target:enemy_all, turn:2, rate:0.41", "", "53"},  // the draw is 41
        {'U', "effect:sleep, target:enemy_all, turn:2, rate:0.42", "E1 sleep 0*0x2, E2 sleep 0*0x2", "53"},
        {'U', "effect:sleep, target:enemy_all, turn:2, rate:0.5, calc_type:target_one", "E1 sleep 0*0x2",
         "53"},
        {'U', "effect:sleep, target:unit_all, turn:2, rate:0, calc_type:target_one", "", ""},
        {'E', "effect:sleep, turn:2, rate:1", "U1 sleep 0*0x2, U2 sleep 0*0x2, U3 sleep 0*0x2", "54"},
        {'E', "effect:sleep, turn:2, rate:0.1", "", ""},
        {'E', "effect:hacking, target:unit_all, turn:2, rate:0.5, calc_type:target_one", "U1 hacking 0*0x2",
         "9505"},
        {'E', "effect:hungup, target:unit_index_1, turn:2, rate:1", "U1 hungup 0*0x2", "54"},
        {'E', "effect:hungup_fever, turn:3", "P hungup_fever 0*0x3", "105"},
        {'E', "effect:poison, val:0.05, rate:2, turn:3", "U1 poison 0.05*2x-1", "54"},
        {'E', "effect:virus, target:unit_index_2, turn:2, rate:1, val:0.1", "U2 virus 3000*0.1x2", "54"},
        {'U', "effect:virus, target:enemy_all, turn:2, rate:1, val:300, damage_type:fix",
         "E1 virus 300*1x2, E2 virus 300*1x2", "53"},
        {'U', "effect:field_virus, target:enemy_all, turn:2, rate:1, val:0.5", "F field_virus 1000*0.5x2",
         "9524"},
        {'U', "effect:virus_compiler, target:myself, turn:2", "U1 virus_compiler 1*0x2", "56"},
        {'U', "effect:extra_damage, target:myself, type:skill, type01:crash_skill, turn:1, val:9",
         "U1 extra_damage/skill 9*0x1, U1 extra_damage/crash_skill 9*0x1", ""},
        {'U', "effect:extra_damage, target:myself, type:skill, type01:all, turn:1, val:9",
         "U1 extra_damage/all 9*0x1", ""},
        {'U', "effect:change_panel_ratio, block_type:red, turn:1, val:2", "P change_panel_ratio/red 2*0x1",
         "56"},
        {'E', "effect:enhance_enemy, target:enemy_all, turn:3, status:attack, val:1.5",
         "E1 enemy_enhance/attack 1.5*0x3, E2 enemy_enhance/attack 1.5*0x3", "55"},
        {'E', "effect:freq_turn, target:enemy_all, turn:3, val:1",
         "E1 enhance/freq_turn 1*0x3, E2 enhance/freq_turn 1*0x3", "55"},
        {'E', "effect:freq_turn, target:enemy_all, turn:3, val:4, option:delay",
         "E1 enhance/freq_turn 4*0x3, E2 enhance/freq_turn 4*0x3", "107"},
        {'E', "effect:charge, target:enemy_all, status:attack, val:2", "E1 charge/attack 2*0x-1", "55"},
    };
    for (const auto& c : cases) {
        // Each row gets its own arena. This keeps the statuses apart and also brings the same draw
        // back: 41 fails against a rate of 0.41 and succeeds against 0.42. With
        // calc_type:target_one the outcome may differ between targets, so at 0.5 only the first
        // enemy falls asleep.
        Arena arena;
        const std::string text = std::string("[") + c.text + "]";
        if (c.performer == 'U') {
            arena.useSkill(arena.unit(1), text);
        } else {
            arena.useSkill(arena.enemy(1), text);
        }
        EXPECT_EQ(arena.statuses(), c.statuses) << c.text;
        // An empty status list doesn't mean silence. The guard break that finds no purple unit and
        // the unit's sleep that fails at 0.41 both post 53, while the enemy's failed sleep posts
        // nothing.
        EXPECT_EQ(arena.posted(), c.messages) << c.text;
    }
}

// Only unit 2 is free, so unit_one has to choose it, and the rate of 1 leaves nothing to chance.
// Had the choice fallen on unit 1 or 3, unit 2 would have none.
TEST(EnchantSkillTest, WhoIsHackedAlreadyIsNotHackedAgain) {
    Arena arena;
    arena.addStatus<HackingStatusNode>(arena.unit(1));
    arena.addStatus<HackingStatusNode>(arena.unit(3));
    arena.useSkill(arena.enemy(1), "[effect:hacking, target:unit_one, turn:2, rate:1]");
    for (int i : {1, 2, 3}) EXPECT_EQ(arena.unit(i)->GetChildren<HackingStatusNode>().size(), 1u);
}

TEST(EnchantSkillTest, AChargeStrengthensTheNextAttackOnly) {
    Arena arena;
    EnemyNode* enemy = arena.enemy(1);
    auto* skill = arena.addSkill<EnemySkillNodeBase>(enemy, "[effect:charge, status:attack, val:2]");
    EXPECT_TRUE(skill->canInvokeSkill(enemy));
    skill->invoke(enemy);
    // While one charge is waiting, the skill can't be used again, so charges don't pile up.
    EXPECT_FALSE(skill->canInvokeSkill(enemy));
    // The charge adds twice the attack: 500 x (1 + 2) = 1500. peek comes first and leaves the
    // charge for the real getAttack below, which uses it up. After hearAll the attack is back at
    // 500.
    EXPECT_EQ(enemy->peek(&EnemyNode::getAttack), 1500);
    EXPECT_EQ(enemy->getAttack(), 1500);
    arena.hearAll();
    EXPECT_EQ(enemy->getAttack(), 500);
}

TEST(EnchantSkillTest, EnemiesAreHurriedOnce) {
    Arena arena;
    auto* skill = arena.addSkill<EnemySkillNodeBase>(arena.enemy(1),
                                                     "[effect:freq_turn, target:enemy_one, turn:3, val:1]");
    // There are two enemies and each use hurries one of them. The third time nobody is left to
    // hurry, so the skill must be refused.
    for (bool possible : {true, true, false}) {
        EXPECT_EQ(skill->canInvokeSkill(arena.enemy(1)), possible);
        skill->invoke(arena.enemy(1));
    }
}

TEST(EnchantSkillTest, ADelayIsShownByItsEffectAlone) {
    Arena arena;
    arena.begin(StateId::EnemySkill);
    // Drops what starting the state has posted, so that the counts below belong to the skill
    // alone.
    arena.messages.clear();
    arena
        .addSkill<EnemySkillNodeBase>(arena.enemy(1),
                                      "[effect:freq_turn, option:delay, target:enemy_one, turn:3, val:1]")
        ->invoke(arena.enemy(1));
    arena.hearAll();
    EXPECT_EQ(arena.count(MessageType::EnemyTurnDelay), 1);
    EXPECT_EQ(arena.count(MessageType::EnemyStatusChanged), 0);
}

// The ability works only while its condition holds and its draw of 50 percent has succeeded. The
// test takes each of these in turn, then saves the battle, loads it and expects the same run
// again.
TEST(EnchantSkillTest, AbilitiesSwitchOnAndOff) {
    SkillDuel duel({{Fighter::Red, 3000, 1000, 0}}, {{Fighter::Green, 100, 0, 0}});
    UnitNode* unit = duel.unit(1);
    auto* ability = duel.addSkill<AbilitySkillNodeBase>(
        unit,
        R"({"ver":"1.8.0","type":"ability","logic":"and","probability":50,)"
        R"("effects":"[effect:enhance_unit,target:myself,turn:-1,status:attack,val:0.5,calc:mul]",)"
        R"("conditions":"[condition:enclose,[condition:hp_rate,lower:50],[condition:always],logic:and]"})");
    duel.party()->getMaxHp();
    RandomGenerator::getInstance(RandomKey::Battle)->initialize(1);
    ability->updateProbability();
    ability->invokeAbility(unit);
    ASSERT_EQ(ability->GetChildren<StatusConditionNodeBase>().size(), 1u);
    // The enclosing condition is a single node with the two inner ones as its children, so the
    // ability itself must have one condition and not three.
    EXPECT_EQ(ability->GetChildren<StatusConditionNodeBase>()[0]->children().size(), 2u);
    // The lower bound is included. Half of 3000 is 1500, so 1499 leaves the attack at 1000 and
    // 1500 raises it by half. No new draw is made between the two.
    for (auto [hp, attack] : {std::pair(1499LL, 1000), {1500LL, 1500}}) {
        duel.party()->setCurrentHp(hp);
        EXPECT_EQ(unit->getAttack(), attack);
    }
    // Taken before the five turns, with the party at 1500 hit points, so the loaded battle
    // fulfills the condition from the start.
    const std::string saved = duel.root->ConvToJsonStr();
    // It captures by reference, so the second call works on the unit and ability fetched after
    // loading. The turns follow from the seed of 1 and the one draw made before each call; another
    // draw in between would shift them.
    auto expectFiveTurns = [&] {
        for (int attack : {1500, 1000, 1000, 1000, 1500}) {
            EXPECT_EQ(unit->getAttack(), attack);
            ability->updateProbability();
        }
    };
    expectFiveTurns();

    Model* root = SampleBattle::add("BattleModel", nullptr);
    ASSERT_TRUE(root->ReadFromJsonStr(saved));
    duel.restart(root);
    // The restart builds new nodes, so both pointers have to be fetched again before anything uses
    // them.
    unit = duel.unit(1);
    ability = unit->GetChildren<AbilitySkillNodeBase>().at(0);
    // Builds the condition nodes for the loaded ability. The sizes checked below would also show
    // if they were there twice.
    ability->createConditionNodes(unit);
    ASSERT_EQ(ability->GetChildren<StatusConditionNodeBase>().size(), 1u);
    EXPECT_EQ(ability->GetChildren<StatusConditionNodeBase>()[0]->children().size(), 2u);
    // The same seed and the same single draw as before the first run, without which the two runs
    // couldn't be compared.
    RandomGenerator::getInstance(RandomKey::Battle)->initialize(1);
    ability->updateProbability();
    expectFiveTurns();

    duel.manager->DestroyNodeNow(ability);
    EXPECT_EQ(unit->getAttack(), 1000) << "its status stays, and knows no ability any more";
}

}  // namespace
