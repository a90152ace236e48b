#include "Classes/Battle/Common/Skill/AbilitySkillModelBase.h"
#include "Classes/Battle/Common/Status/Attack/AllAttackCommandStatusNode.h"
#include "Classes/Battle/Common/Status/Attack/AttackSkillBaseStatusNode.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionNodeBase.h"
#include "Classes/Battle/Common/Status/Hindrance/AbilityLockStatusNode.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "libs/framework/Battle/Director.h"
#include "tests/battle/Common/Duel.h"

#include <gtest/gtest.h>

#include <cstdlib>

using namespace Battle;

namespace {

struct AbilityTest : testing::Test {
    Duel duel{{{Fighter::Red, 1000, 0, 0}, {Fighter::Blue, 1000, 0, 0}}, {{Fighter::Green, 1000, 0, 0}}};

    AbilitySkillNodeBase* give(int unit, const std::string& conditions, const std::string& members = "",
                               const std::string& effects = "[effect:attack_command,target:myself,val:0.5]") {
        auto* model =
            static_cast<AbilitySkillModelBase*>(SampleBattle::add("AbilitySkillModelBase", nullptr));
        model->init((R"({"ver":"1.8.0","type":"ability","conditions":")" + conditions + R"(","effects":")" +
                     effects + "\"" + members + "}")
                        .c_str());
        duel.manager->PostCreateNode(duel.unit(unit), model);
        duel.manager->Update(0.01f);
        return duel.unit(unit)->GetChildren<AbilitySkillNodeBase>().back();
    }
    int attackers() const { return static_cast<int>(duel.damage().getNormalAttackAttackerList().size()); }
};

TEST_F(AbilityTest, ItsStatusCountsWhileItsConditionsHold) {
    AbilitySkillNodeBase* ability = give(2, "[condition:hp_rate,lower:50],[condition:quest_id,quest:0]");
    for (int i = 0; i < 2; ++i) ability->invokeAbility(duel.unit(2));
    EXPECT_EQ(ability->GetChildren<StatusConditionNodeBase>().size(), 2u) << "made once";
    EXPECT_EQ(ability->GetModel()->children().size(), 3u) << "stored with the battle";

    EXPECT_EQ(attackers(), 2);
    duel.party()->damaged(1001);
    EXPECT_EQ(attackers(), 1);
    duel.party()->setHealHp(1);
    EXPECT_EQ(attackers(), 2);
    duel.addStatus<AbilityLockStatusNode>(duel.unit(2));
    EXPECT_EQ(attackers(), 1);
    ability->GetModel()->SetValue("ignore_ability_lock", 1);
    EXPECT_EQ(attackers(), 2);
}

TEST_F(AbilityTest, ConditionsByTheirLogic) {
    const std::string yes = "[condition:always]", no = "[condition:quest_id,quest:5]";
    const struct {
        std::string conditions;
        const char* logic;
        bool isActive;
    } cases[] = {
        {"", "and", true},
        {yes + "," + no, "and", false},
        {yes + "," + no, "or", true},
        {yes + "," + no, "not", false},
        {no + "," + no, "not", true},
        {"[condition:enclose," + yes + "," + no + ",logic:or]", "and", true},
        {"[" + yes + "," + no + "]", "and", false},
        {"[condition:full_moon]," + no, "and", false},
    };
    for (const auto& c : cases) {
        AbilitySkillNodeBase* ability = give(1, c.conditions, std::string(R"(,"logic":")") + c.logic + "\"");
        ability->invokeAbility(duel.unit(1));
        EXPECT_EQ(ability->isConditionActive(), c.isActive) << c.logic << " " << c.conditions;
    }
}

TEST_F(AbilityTest, OneDrawForEachTurn) {
    AbilitySkillNodeBase* rare = give(1, "", R"(,"probability":30)");
    AbilitySkillNodeBase* often = give(2, "", R"(,"probability":60)");
    for (auto* ability : {rare, often}) ability->GetModel()->SetValue("bugmax_effect_id", 7);
    RandomGenerator::getInstance(RandomKey::Battle)->initialize(1);
    std::string active;
    for (int turn = 0; turn < 6; ++turn) {
        duel.enter(StateId::PartyRotate);
        duel.enter(StateId::PuzzleEnd);
        RandomGenerator draws = *RandomGenerator::getInstance(RandomKey::Battle);
        const bool isRare = rare->isConditionActive(), isOften = often->isConditionActive();
        EXPECT_TRUE(isOften || !isRare) << "both have the draw of the first";
        EXPECT_EQ(rare->GetModel()->GetValue<int>("active_in_turn"), isRare ? 1 : 0);
        EXPECT_EQ(draws.getCallCount(), RandomGenerator::getInstance(RandomKey::Battle)->getCallCount());
        active += isRare ? '2' : isOften ? '1' : '0';
    }
    EXPECT_NE(active.find('0'), std::string::npos) << active;
    EXPECT_NE(active.find_first_of("12"), std::string::npos) << active;
}

// What the display hears
struct Banner final : StatusConditionManager::Display {
    Banner() { StatusConditionManager::display = this; }
    ~Banner() { StatusConditionManager::display = nullptr; }
    void updateStatusSoon(UnitNode*) override { ++updates; }
    void showInvokeAbility(UnitNode* unit, bool, bool leaderSkill, bool) override {
        shown += std::to_string(unit->getIndex()) + (leaderSkill ? "L" : "");
    }
    void showSkillBoost(UnitNode* unit, int points) override {
        shown += std::to_string(unit->getIndex()) + "+" + std::to_string(points);
    }
    int updates = 0;
    std::string shown;
};

TEST_F(AbilityTest, ChangesAreToldOnceTheBattleHasBegun) {
    Banner banner;
    auto entries = [&] { return duel.statistic->children().size(); };
    AbilitySkillNodeBase* ability = give(2, "[condition:battle_start]");
    ability->GetModel()->SetValue("is_leader_skill_ability", 1);
    ability->invokeAbility(duel.unit(2));
    auto* conditions = StatusConditionManager::getInstance();
    conditions->onBattleStart();
    const auto before = entries();
    EXPECT_TRUE(ability->isConditionActive());
    EXPECT_EQ(banner.shown, "");
    EXPECT_EQ(entries(), before);

    conditions->startConditionsUpdate();
    conditions->updateStatusConditions();
    EXPECT_EQ(banner.shown, "2L");
    EXPECT_EQ(banner.updates, 1);
    EXPECT_EQ(entries(), before + 1);
    conditions->onPlayerInput();
    conditions->updateStatusConditions();
    EXPECT_EQ(banner.shown, "2L");
    EXPECT_EQ(banner.updates, 2);
    EXPECT_EQ(entries(), before + 2);
}

TEST_F(AbilityTest, SkillPointsComeAtOnce) {
    Banner banner;
    duel.unit(2)->GetModel()->SetValue("max_skill_point", 9);
    AbilitySkillNodeBase* ability =
        give(2, "[condition:battle_start]", "", "[effect:enhance_sp_boost,target:myself,count:3]");
    ability->invokeAbility(duel.unit(2));
    auto* conditions = StatusConditionManager::getInstance();
    conditions->onBattleStart();
    conditions->startConditionsUpdate();
    for (int look = 0; look < 2; ++look) conditions->updateStatusConditions();
    EXPECT_EQ(duel.unit(2)->GetModel()->GetValue<int>("skill_point"), 3);
    EXPECT_NE(banner.shown.find("2+3"), std::string::npos) << banner.shown;

    // Each turn begins anew; an interruption is no turn.
    duel.enter(StateId::DecreaseStatusTurn);
    duel.restart(Director::GetInstance()->CreateModelFromJson(duel.manager->ConvToJsonStr().c_str()));
    conditions = StatusConditionManager::getInstance();
    conditions->startConditionsUpdate();
    conditions->updateStatusConditions();
    EXPECT_EQ(duel.unit(2)->GetModel()->GetValue<int>("skill_point"), 3);
}

// Whatever else holds, or still holds from the turn before, neither sets it off again nor keeps it back. The
// ability's strengths last through it.
TEST_F(AbilityTest, OneThatCountsActsOnceForEachCount) {
    const struct {
        const char *conditions, *strikes;  // in three turns: after the rotation, then after each of two hits
    } cases[] = {
        {"[condition:stack_every_turn]", "111 111 111 "},
        {"[condition:stack_every_turn],[condition:always]", "111 111 111 "},
        {"[condition:just_enemy_attack_damage],[condition:always]", "123 012 012 "},
        {"[condition:every_enemy_attack_damage,extra_turn:2]", "012 012 012 "},
    };
    const std::string fresh = duel.manager->ConvToJsonStr();
    for (const auto& row : cases) {
        duel.restart(Director::GetInstance()->CreateModelFromJson(fresh.c_str()));
        for (int unit : {1, 2}) duel.unit(unit)->GetModel()->SetValue("max_skill_point", 99);
        AbilitySkillNodeBase* ability = give(1, row.conditions, R"(,"logic":"or")",
                                             "[effect:enhance_unit,target:myself,status:action,val:1],"
                                             "[effect:enhance_sp_boost,target:unit_all,count:1],"
                                             "[effect:damage,target:enemy_one,color:red,val:1]");
        ability->invokeAbility(duel.unit(1));
        auto look = [] {
            auto* conditions = StatusConditionManager::getInstance();
            conditions->startConditionsUpdate();
            for (int i = 0; i < 2; ++i) conditions->updateStatusConditions();
        };
        auto points = [&](int unit) { return duel.unit(unit)->GetModel()->GetValue<int>("skill_point"); };
        std::string strikes;
        int expected = 0;
        for (int turn = 1; turn <= 3; ++turn) {
            duel.enter(StateId::PartyRotate);
            duel.enter(StateId::InvokeMagnet);
            look();
            if (turn == 2) {  // the program ends, and the battle is resumed
                duel.restart(
                    Director::GetInstance()->CreateModelFromJson(duel.manager->ConvToJsonStr().c_str()));
                look();
            }
            auto* strike = duel.unit(1)->GetChildren<AttackSkillBaseStatusNode>().at(0);
            auto armed = [&] {
                return std::atoi(strike->GetModel()->GetValue<std::string>("option").c_str());
            };
            auto hit = [&] {
                StatusConditionManager::getInstance()->onAttackToTarget(duel.enemy(1), duel.unit(1));
                look();
            };
            strikes += std::to_string(armed());
            if (turn > 1) EXPECT_EQ(duel.unit(1)->getMaxTapCount(), 2) << row.conditions;
            for (int i = 0; i < 2; ++i) {
                hit();
                strikes += std::to_string(armed());
            }
            if (turn > 1) EXPECT_EQ(duel.unit(1)->getCurrentTapCount(), 2) << row.conditions;
            strikes += ' ';
            expected += armed() + 1;  // each rotation gives one, too
            strike->GetModel()->SetValue("option", "");
            duel.enter(StateId::DecreaseStatusTurn);
            if (turn == 2) {  // a last hit, and the floor is cleared
                hit();
                expected += armed();
                duel.enter(StateId::EnemyDead);
            }
            duel.enter(StateId::EnemyDrop);
            for (int unit : {1, 2}) EXPECT_EQ(points(unit), expected) << row.conditions << " turn " << turn;
        }
        EXPECT_EQ(strikes, row.strikes) << row.conditions;
    }
}

// Enemies may throw each strike back: both would go on for ever.
TEST_F(AbilityTest, AStrikeForEachHitIsNoAnswerToAnAnswer) {
    const std::string fresh = duel.manager->ConvToJsonStr();
    for (const char* condition : {"just_enemy_attack_damage", "every_enemy_attack_damage"}) {
        duel.restart(Director::GetInstance()->CreateModelFromJson(fresh.c_str()));
        give(1, "[condition:" + std::string(condition) + "]", "",
             "[effect:damage,target:enemy_one,color:red,val:1]")
            ->invokeAbility(duel.unit(1));
        std::string armed;
        for (int state : {StateId::EnemyCounter, StateId::EnemyAttack}) {
            duel.enter(state);
            auto* conditions = StatusConditionManager::getInstance();
            conditions->onAttackToTarget(duel.enemy(1), duel.unit(1));
            conditions->startConditionsUpdate();
            conditions->updateStatusConditions();
            auto* strike = duel.unit(1)->GetChildren<AttackSkillBaseStatusNode>().at(0);
            armed += strike->GetModel()->GetValue<std::string>("option") + ' ';
        }
        EXPECT_EQ(armed, " 1 ") << condition;
    }
}

}  // namespace
