#include "Classes/Battle/Common/Node/DropAggregateNode.h"
#include "Classes/Battle/Common/Skill/EnemySkillNodeBase.h"
#include "Classes/Battle/Common/Status/Enhance/EnhanceStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/HackingStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/SleepStatusNode.h"
#include "Classes/Battle/Common/Status/OverTime/PoisonStatusNode.h"
#include "Classes/debug/Character/DebugEnemyNode.h"
#include "Classes/debug/Character/DebugPartyNode.h"
#include "Classes/debug/DebugSetting.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "libs/framework/Battle/Director.h"
#include "tests/battle/Common/Duel.h"

#include <gtest/gtest.h>

#include <cstring>
#include <limits>
#include <tuple>

using namespace Battle;

namespace {

EnemySkillNodeBase* addSkill(Duel& duel, const char* name, int priority, float rate, int uses) {
    Model* model = SampleBattle::add("EnemySkillModelBase", nullptr);
    model->SetValue("skill_name", name);
    model->SetValue("invoke_priority", priority);
    model->SetValue("invoke_rate", rate);
    model->SetValue("invoke_times", uses);
    auto* skill = new EnemySkillNodeBase;
    skill->bind(duel.manager.get(), model);
    duel.manager->AddChildNow(duel.enemy(1)->getCurrentStateData(), skill);
    return skill;
}

TEST(EnemyNodeTest, ChoosesItsSkillsByTheSeedWhateverIsPreviewed) {
    struct Row {
        const char* name;
        int priority;
        float rate;
        int uses;
    };
    const struct {
        std::vector<Row> skills;
        const char* chosen;
        int draws;
    } cases[] = {
        {{{"A", 5, 40, -1}, {"B", 3, 50, -1}, {"C", -1, 30, -1}}, "-BAAB", 9},
        {{{"A", 5, 30, -1}, {"B", 5, 30, -1}, {"C", -1, 50, 1}}, "B-CAB-", 8},
        {{{"A", 5, 100, -1}, {"B", 5, 50, -1}}, "ABBB", 4},  // one of them always
    };
    for (const auto& row : cases) {
        Duel duel({{Fighter::Red, 100, 0, 0}}, {{Fighter::Red, 100, 0, 0}});
        EnemyNode* enemy = duel.enemy(1);
        enemy->setTurn(0, false);
        for (const Row& values : row.skills) {
            addSkill(duel, values.name, values.priority, values.rate, values.uses);
        }
        auto* chance = RandomGenerator::getInstance(RandomKey::Battle);
        chance->initialize(1);
        const long long before = chance->getCallCount();
        std::string chosen;
        while (chosen.size() < std::strlen(row.chosen)) {
            enemy->selectInvokeSkill(true);
            enemy->decideInvokeSkill();
            EnemySkillNodeBase* skill = enemy->getDecidedSkill();
            chosen += skill ? skill->getSkillName() : "-";
            if (skill) skill->invoke(enemy);
        }
        EXPECT_EQ(chosen, row.chosen);
        EXPECT_EQ(chance->getCallCount() - before, row.draws) << row.chosen;
    }
}

// It has a skill A with these rules, and B, which it may always use.
TEST(EnemyNodeTest, RulesSayWhenASkillMayBeUsed) {
    using Rules = std::vector<std::pair<const char*, int>>;
    enum Moment { Turn, EveryTurns, FirstTurn, NeighborDead, OwnDead };
    const struct {
        Moment moment;
        Rules rules;
        const char* chosen;
        int hp = 700;  // of 1000
    } cases[] = {
        {Turn, {}, "A"},
        {Turn, {{"invoke_times", 0}}, "B"},
        {Turn, {{"invoke_upper_hp_rate", 50}}, "A", 500},
        {Turn, {{"invoke_upper_hp_rate", 50}}, "B", 501},
        {Turn, {{"invoke_lower_hp_rate", 50}}, "B", 499},
        {Turn, {{"invoke_lower_hp_rate", 20}, {"invoke_upper_hp_rate", 50}}, "A", 200},
        {Turn, {{"invoke_lower_hp_rate", 20}, {"invoke_upper_hp_rate", 50}}, "B", 199},
        {Turn, {{"invoke_anti_target_id", 101}}, "A"},
        {Turn, {{"invoke_anti_target_id", 55}}, "A"},  // a unit's base
        {Turn, {{"invoke_anti_target_id", 999}}, "B"},
        {Turn, {{"invoke_anti_target_id", 101}, {"invoke_priority", 5}}, "B"},
        {Turn, {{"invoke_first_target_id", 0}}, "B"},
        {Turn, {{"invoke_neighbor_dead_id", 0}}, "B"},
        {Turn, {{"invoke_every_time_count", 2}}, "B"},
        {Turn, {{"invoke_unit_skill_trigger", 1}}, "B"},
        {EveryTurns, {{"invoke_every_time_count", 2}}, "A"},
        {EveryTurns, {{"invoke_every_time_count", 3}}, ""},
        {EveryTurns, {{"invoke_every_time_count", 2}, {"invoke_times", 0}}, ""},
        {FirstTurn, {}, ""},
        {FirstTurn, {{"invoke_first_time", 1}}, "A"},
        {FirstTurn, {{"invoke_first_time", 1}, {"invoke_first_target_id", 55}}, "A"},
        {FirstTurn, {{"invoke_first_time", 1}, {"invoke_first_target_id", 999}}, ""},
        {NeighborDead, {{"invoke_neighbor_dead_id", 0}}, "A"},
        {NeighborDead, {{"invoke_neighbor_dead_id", 77}}, "A"},
        {NeighborDead, {{"invoke_neighbor_dead_id", 78}}, ""},
        {OwnDead, {{"invoke_own_dead_target_id", 102}, {"invoke_times", 0}}, "A"},
        {OwnDead, {{"invoke_own_dead_target_id", 999}}, ""},
    };
    for (const auto& row : cases) {
        Duel duel({{Fighter::Red, 100, 0, 0}, {Fighter::Red, 100, 0, 0}}, {{Fighter::Red, 1000, 0, 0}});
        duel.unit(2)->GetModel()->SetValue("base_unit_id", 55);
        EnemyNode* enemy = duel.enemy(1);
        enemy->setTurn(0, false);
        enemy->damaged(1000 - row.hp, false);
        auto* skill = addSkill(duel, "A", 9, 100, -1);
        for (const auto& [rule, value] : row.rules) skill->GetModel()->SetValue(rule, value);
        addSkill(duel, "B", 5, 100, -1);
        for (int i = 0; i < 2; ++i) enemy->updateActedTurn();
        switch (row.moment) {
            case Turn:
                enemy->decideInvokeSkill();
                break;
            case EveryTurns:
                enemy->decideEveryTurnCountSkill();
                break;
            case FirstTurn:
                enemy->canInvokeFirstSkill();
                EXPECT_FALSE(skill->isInvokeFirstTime()) << "it comes once";
                break;
            case NeighborDead:
                enemy->canInvokeNeighborDeadSkill(77);
                break;
            case OwnDead:
                enemy->canInvokeOwnDeadSkill();
                break;
        }
        std::string rules;
        for (const auto& [rule, value] : row.rules) rules += rule + (" " + std::to_string(value)) + " ";
        EXPECT_EQ(enemy->getSkillName(), row.chosen) << row.moment << " " << rules << row.hp;
    }
}

TEST(EnemyNodeTest, HasFormsAndReturnsFromDeath) {
    Duel duel({{Fighter::Red, 100, 0, 0}}, {{Fighter::Red, 300, 0, 0}});
    EnemyNode* enemy = duel.enemy(1);
    enemy->GetModel()->SetValue("state_max", 2);
    Model* second = SampleBattle::add("EnemyStateDataModel", nullptr);
    second->SetValue("hp", 500LL);
    second->SetValue("max_hp", 500LL);
    duel.manager->PostCreateNode(enemy, second);
    duel.hearAll();
    duel.addStatus<PoisonStatusNode>(enemy);
    Model* drop = SampleBattle::add("DropModel", nullptr);
    drop->SetValue("bit", 70);
    duel.manager->PostCreateNode(enemy, drop);
    duel.hearAll();
    auto gained = [&] {
        duel.enter(StateId::EnemyDrop);
        return static_cast<DropAggregateNode*>(duel.manager->FindNodeByType("DropAggregateNode"))
            ->getTotalBit();
    };

    enemy->damaged(500, false);
    EXPECT_EQ(enemy->getHp(), 0);
    EXPECT_TRUE(enemy->isAlive());
    EXPECT_EQ(enemy->getActionState(), EnemyNode::ChangingForm);
    enemy->changeForm();
    EXPECT_EQ(enemy->getHp(), 500);
    EXPECT_TRUE(enemy->GetChildren<PoisonStatusNode>().empty());
    enemy->damaged(600, false);
    EXPECT_TRUE(enemy->isDeadBodyState());
    EXPECT_EQ(gained(), 70);
    EXPECT_EQ(gained(), 70);
    enemy->resurrection();
    EXPECT_EQ(enemy->getHp(), 1);
    enemy->damaged(1, true);
    EXPECT_EQ(gained(), 70) << "it has nothing more to leave";
    EXPECT_EQ(duel.statistic->GetValue<long long>("attack_total"), 1100);
}

TEST(EnemyNodeTest, LeavesItsLootAlsoAfterAnInterruption) {
    Duel duel({{Fighter::Red, 100, 0, 0}}, {{Fighter::Red, 300, 0, 0}, {Fighter::Red, 300, 0, 0}});
    for (int i : {1, 2}) SampleBattle::add("DropModel", duel.enemy(i)->GetModel())->SetValue("bit", i * 10);
    auto resume = [&] {
        duel.restart(Director::GetInstance()->CreateModelFromJson(duel.manager->ConvToJsonStr().c_str()));
    };
    auto gained = [&] {
        duel.enter(StateId::EnemyDrop);
        return static_cast<DropAggregateNode*>(duel.manager->FindNodeByType("DropAggregateNode"))
            ->getTotalBit();
    };
    duel.enemy(1)->damaged(300, false);
    resume();
    duel.enemy(2)->damaged(300, false);
    EXPECT_EQ(gained(), 30);
    resume();
    EXPECT_EQ(gained(), 30) << "once";
}

TEST(EnemyNodeTest, HitPointsStopAtTheirEnd) {
    Duel duel({{Fighter::Red, 100, 0, 0}}, {{Fighter::Red, 300, 0, 0}});
    duel.enemy(1)->heal(std::numeric_limits<long long>::max());
    EXPECT_EQ(duel.enemy(1)->getHp(), 300);
    for (int i = 0; i < 2; ++i) duel.enemy(1)->damaged(std::numeric_limits<long long>::max(), false);
    EXPECT_EQ(duel.statistic->GetValue<long long>("attack_total"), std::numeric_limits<long long>::max());
}

TEST(EnemyNodeTest, OnlyWhoSleepsAndIsHackedStopsCounting) {
    for (auto [sleeps, isHacked, turn] : {std::tuple(true, false, 8), {false, true, 8}, {true, true, 9}}) {
        Duel duel({{Fighter::Red, 100, 0, 0}}, {{Fighter::Red, 300, 0, 0}});
        if (sleeps) duel.addStatus<SleepStatusNode>(duel.enemy(1));
        if (isHacked) duel.addStatus<HackingStatusNode>(duel.enemy(1));
        duel.enemy(1)->updateTurn();
        EXPECT_EQ(duel.enemy(1)->getTurn(), turn) << sleeps << isHacked;
    }
}

// After a turn reset the boss of a total war may stand there without hit points.
TEST(EnemyNodeTest, IsNoSoulWhileATotalWarGoesOn) {
    for (int overKill : {1, 0}) {
        SampleBattle models(1);
        models.area->SetValue("quest_type", int{AreaNode::TotalWar});
        models.root->SetValue("total_war_over_kill_mode", overKill);
        models.area->children()[0]->children()[0]->children()[0]->SetValue("hp", 0LL);
        BattleManager battle(models.root);
        const EnemyNode* boss =
            BattleNode::getInstance()->getAreaNode()->getCurrentFloor()->getEnemyAtIndex(1);
        EXPECT_EQ(boss->isSoulEnemyLayer(), overKill == 0);
        EXPECT_EQ(boss->isAlive(), overKill == 1);
    }
}

TEST(DebugNodesTest, NeitherSideDiesWhenToldSo) {
    for (const char* flag : {"EnemyUndeadMode", "PartyUndeadMode"}) {
        DebugSetting::getInstance()->saveDebugData(flag, true);
    }
    Duel duel({{Fighter::Red, 100, 0, 0}}, {{Fighter::Red, 300, 0, 0}});
    DebugEnemyNode enemy;
    DebugPartyNode party;
    enemy.bind(duel.manager.get(), duel.enemy(1)->GetModel());
    party.bind(duel.manager.get(), duel.party()->GetModel());
    auto* form = new EnemyStateDataNode;
    form->bind(duel.manager.get(), duel.enemy(1)->getCurrentStateData()->GetModel());
    enemy.AddChild(form);
    auto* unit = new UnitNode;
    unit->bind(duel.manager.get(), duel.unit(1)->GetModel());
    party.AddChild(unit);
    for (int i = 0; i < 2; ++i) enemy.damaged(300, true);
    party.damaged(100);
    EXPECT_EQ(enemy.getHp(), 1);
    EXPECT_EQ(party.getCurrentHp(), 1);
    party.rateDamaged(1);
    EXPECT_EQ(party.getCurrentHp(), 1);
    for (const char* flag : {"EnemyUndeadMode", "PartyUndeadMode"}) {
        DebugSetting::getInstance()->saveDebugData(flag, false);
    }
    party.damaged(100);
    EXPECT_FALSE(party.isAlive());
}

TEST(PartyNodeTest, OnePoolForAllGrowsWithItsMaximumUntilTheFirstInput) {
    for (auto [rate, left] : {std::pair(-0.2f, 2400), std::pair(0.2f, 3600)}) {
        Duel duel({{Fighter::Red, 1000, 0, 0}, {Fighter::Red, 1000, 0, 0}, {Fighter::Red, 1000, 0, 0}},
                  {{Fighter::Red, 300, 0, 0}});
        auto enhance = [&, rate = rate] {
            for (int i = 1; i <= 3; ++i) {
                duel.addStatus<EnhanceStatusNode>(duel.unit(i), "status", "hp", "calc", "mul", "val", rate);
            }
            duel.party()->updatePartyStatus();
        };
        enhance();
        EXPECT_EQ(duel.party()->getCurrentHp(), left);
        EXPECT_EQ(duel.party()->getMaxHp(), left);
        duel.party()->onPlayerInput();
        if (rate < 0) {  // what lies above a fallen maximum takes no blow
            duel.addStatus<EnhanceStatusNode>(duel.unit(1), "status", "hp", "calc", "mul", "val", rate);
            duel.party()->damaged(100);
            EXPECT_EQ(duel.party()->getCurrentHp(), 2100);
            continue;
        }
        enhance();
        EXPECT_EQ(duel.party()->getCurrentHp(), 3600);
        EXPECT_EQ(duel.party()->getMaxHp(), 4200);
    }
}

}  // namespace
