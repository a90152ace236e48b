/*
 * Checks how a unit in battle keeps its taps and skill gauges within bounds, what its taps are
 * worth, and how skills, abilities and statuses hung below it change its answers. Each test starts
 * with a fresh duel of two units against one enemy. It writes values into the first unit's model
 * or adds child nodes, moves the duel through states and messages where the unit has to react, and
 * then reads the model, the unit's getters or the messages that the duel has gathered. Steps
 * within a test build on each other, because gauges and statuses stay.
 */
#include "Classes/Battle/Common/Skill/BombSkillNodeBase.h"
#include "Classes/Battle/Common/Skill/SkillSerifNode.h"
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/Battle/Common/Status/Board/VirusCompilerStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/ExtraTapStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/SleepStatusNode.h"
#include "Classes/Battle/Common/Status/OverTime/TurnDamageStatusNode.h"
#include "Classes/Battle/Common/Status/Tolerance/ToleranceSkillTurnDelayStatusNode.h"
#include "Classes/Battle/Common/Status/Tolerance/ToleranceStatusNode.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "tests/battle/Common/Damage/Taps.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

struct UnitNodeTest : testing::Test {
    Duel duel{{{Fighter::Blue, 1000, 1000, 0}, {Fighter::Red, 1000, 1000, 0}}, {{Fighter::Red, 1000, 0, 0}}};
    // Taken from duel, which must therefore be declared first.
    UnitNode& unit = *duel.unit(1);

    int number(const std::string& name) const { return unit.GetModel()->GetValue<int>(name.c_str()); }
    void set(const std::string& name, int value) { unit.GetModel()->SetValue(name.c_str(), value); }
    template <class Skill>
    Skill* addSkill(const char* modelType, int index, const char* name) {
        Model* model = SampleBattle::add(modelType, nullptr);
        model->SetValue("skill_index", index);
        model->SetValue("skill_name", name);
        auto* skill = new Skill;
        skill->bind(duel.manager.get(), model);
        duel.manager->AddChildNow(&unit, skill);
        // Comes after the skill has become a child, so that the unit's search can meet it.
        unit.findSkillNode();
        return skill;
    }
};

TEST_F(UnitNodeTest, HasOneToFiveTaps) {
    // The extra taps are added to the maximum and the sum is kept between 1 and 5: 3 + 4 = 7 gives
    // 5, and 2 - 5 = -3 gives 1. Each status is destroyed again, or the next row would add to it.
    for (auto [most, extra, taps] : {std::tuple(3, 4.0f, 5), {0, 0.0f, 1}, {3, -1.0f, 2}, {2, -5.0f, 1}}) {
        set("max_tap_count", most);
        auto* status = duel.addStatus<ExtraTapStatusNode>(&unit, "val", extra);
        EXPECT_EQ(unit.getMaxTapCount(), taps);
        duel.manager->DestroyNodeNow(status);
    }
    // The unit's own maximum is 2 by now, yet 7 becomes 5: the setter caps at five for everybody
    // and has no lower bound.
    unit.setTapCount(7);
    EXPECT_EQ(unit.getCurrentTapCount(), 5);
    unit.setTapCount(-2);
    EXPECT_EQ(unit.getCurrentTapCount(), -2);
}

TEST_F(UnitNodeTest, SkillGaugesStayWithinTheirBounds) {
    set("max_skill_point", 10);
    // Without the floor at zero a gauge may go below it, as a delay, but not beyond -999.
    for (auto [value, floorAtZero, expected] :
         {std::tuple(-5, true, 0), {-5, false, -5}, {-2000, false, -999}, {11, true, 10}}) {
        unit.setSkillPoint(value, floorAtZero);
        EXPECT_EQ(number("skill_point"), expected);
    }
    unit.setSkillPoint(-3, false);
    // With true, points don't work off a delay; with false they do, and -3 + 5 gives 2.
    unit.addSkillPoint(5, true);
    EXPECT_EQ(number("skill_point"), -3) << "a delayed skill keeps its delay";
    unit.addSkillPoint(5, false);
    EXPECT_EQ(number("skill_point"), 2);
}

TEST_F(UnitNodeTest, LoweringBringsAllGaugesToOneLevel) {
    // Both gauges start at 10 and 5. Taking 3 away puts both on 10 - 3 = 7, which raises the
    // second, unless its own maximum is 5. Adding 4 moves each by itself, to 14 and 9, and adding
    // 90 stops at the maximum of 20.
    const struct {
        int most, amount, first, second;
    } cases[] = {{20, -3, 7, 7}, {5, -3, 7, 5}, {20, 4, 14, 9}, {20, 90, 20, 20}};
    // The flag chooses which family of gauges is filled, so it has to change together with the
    // prefix.
    for (const char* name : {"skill_point_multiple_", "skill_point_"}) {
        set("is_skill_charge_growth", name == std::string("skill_point_"));
        set("max_skill_point", 99);
        for (const auto& c : cases) {
            const std::string first = std::string(name) + "1", second = std::string(name) + "2";
            set("max_" + first, 20);
            set("max_" + second, c.most);
            set(first, 10);
            set(second, 5);
            set("skill_point", 50);
            unit.addSkillPoint(c.amount, true);
            EXPECT_EQ(number(first), c.first) << name;
            EXPECT_EQ(number(second), c.second) << name;
            EXPECT_EQ(number("skill_point"), 50 + c.amount > 99 ? 99 : 50 + c.amount) << name;
        }
    }
}

TEST_F(UnitNodeTest, KnowsWhatIsMissingToTheNextSkill) {
    for (auto [name, most] : {std::pair("skill_point_1", 3),
                              {"skill_point_2", 6},
                              {"skill_point_multiple_1", 4},
                              {"skill_point_multiple_2", 8}}) {
        set(std::string("max_") + name, most);
    }
    set("skill_point_1", 3);
    set("skill_point_2", 4);
    set("skill_point_multiple_1", 1);
    // The first gauge is full at 3, so the second counts: 6 - 4 = 2. Of the multiple ones the
    // first still lacks 4 - 1 = 3.
    EXPECT_EQ(unit.getSkillTurn(), 2);
    EXPECT_EQ(unit.getSkillTurnMultiple(), 3);
    EXPECT_EQ(unit.chargeGrowthSkillOkNum(), 0) << "no skills";
    for (int i = 1; i <= 7; ++i) addSkill<UnitSkillNodeBase>("UnitSkillModelBase", i, "");
    EXPECT_EQ(unit.chargeGrowthSkillOkNum(), 1) << "more skills than gauges";
    // Going on after a defeat fills the gauges. Only two of each kind have a maximum, so seven
    // skills still give 2.
    unit.onContinueState();
    EXPECT_EQ(unit.getSkillTurn(), 0);
    EXPECT_EQ(unit.chargeGrowthSkillOkNum(), 2);
    EXPECT_EQ(unit.multipleSkillOkNum(), 2);
}

struct CountingSkill : UnitSkillNodeBase {
    void invoke(CharacterNode*) override { ++uses; }
    int uses = 0;
};

TEST_F(UnitNodeTest, TheFirstSkillGivesTheNameAndTheLastIsUsed) {
    EXPECT_EQ(unit.getSkillName(), "");
    EXPECT_TRUE(unit.getSkillSerifs().empty());
    unit.invokeSkill();
    auto* one = addSkill<CountingSkill>("UnitSkillModelBase", 1, "One");
    auto* two = addSkill<CountingSkill>("UnitSkillModelBase", 2, "Two");
    addSkill<BombSkillNodeBase>("BombSkillModelBase", 1, "Crash");
    // The bomb skill was added last but doesn't count here: the last plain skill, two, is used.
    unit.invokeSkill();
    EXPECT_EQ(unit.getSkillName(), "One");
    EXPECT_EQ(unit.getSkillName(2), "Two");
    EXPECT_EQ(unit.getBombSkillName(), "Crash");
    EXPECT_EQ(two->uses, 1);
    EXPECT_EQ(unit.getSkillNode(1), nullptr) << "a plain skill has no index";

    set("is_skill_multiple", 1);
    unit.setInvokeSkillIndex(1);
    unit.invokeSkill();
    // An index without a skill is stored all the same, and using it does nothing.
    unit.setInvokeSkillIndex(9);
    unit.invokeSkill();
    EXPECT_EQ(one->uses, 1);
    EXPECT_EQ(two->uses, 1);
    EXPECT_EQ(number("invoke_skill_index"), 9);
}

TEST_F(UnitNodeTest, ATapIsWorthWhatItBreaks) {
    const auto red = BlockAttribute::Red, heart = BlockAttribute::Heal, blue = BlockAttribute::Blue;
    unit.GetModel()->SetValue("heal", 1000LL);
    // The unit is blue. Three red panels with a heart and three blue ones alone both give 1460, so
    // neither the heart nor its own colour adds to the attack. Panels without a colour are worth
    // nothing to either side.
    const struct {
        const char* name;
        Tap tap;
        long long attack, heal;
    } cases[] = {
        {"a chain", panels(3, red) + panels(1, heart), 1460, 563},
        {"of its own colour", panels(3, blue), 1460, 0},
        {"blown up by a crash panel", panels(2, red) + panels(1, red, BlockType::Bomb), 750, 0},
        {"hearts, too", panels(9, heart, BlockType::Bomb), 0, 829},
        {"as long as you like", panels(60, red), 6000, 0},
        {"nothing", panels(5, BlockAttribute::None), 0, 0},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(unit.crateAttackInfo(c.tap).point, c.attack) << c.name;
        EXPECT_EQ(unit.crateHealInfo(c.tap).point, c.heal) << c.name;
    }
    unit.GetModel()->SetValue("attack", 0LL);
    // Coloured panels give at least 1, even with no attack at all.
    EXPECT_EQ(unit.crateAttackInfo(cases[0].tap).point, 1);
}

TEST_F(UnitNodeTest, TheUnitInFrontAnswersWithItsTaps) {
    for (int taps = 1; taps <= 2; ++taps) {
        duel.begin(StateId::Puzzle);
        auto* message = new Message(MessageType::BlockBurstEnd);
        message->SetValue("burst_infos", panels(3, BlockAttribute::Red));
        duel.post(message);
    }
    // Two taps of 1460 each. They gather in the front unit until the party attacks; the other one
    // gets nothing.
    EXPECT_EQ(unit.getTotalAttackPoint(), 2920);
    EXPECT_EQ(duel.unit(2)->getTotalAttackPoint(), 0);
    duel.enter(StateId::PartyAttack);
    for (int i = 0; i < 5; ++i) duel.manager->Update(0.01f);
    EXPECT_EQ(duel.count(MessageType::UnitBlockCracked), 4) << "each unit after each tap";
    ASSERT_EQ(duel.count(MessageType::UnitAttack), 1);
    const Message* answer = duel.last(MessageType::UnitAttack);
    EXPECT_EQ(answer->GetValue<UnitNode*>("attacker"), &unit);
    EXPECT_EQ(answer->GetValue<long long>("total_attack_point"), 2920);
    // Three panels in each of two taps.
    EXPECT_EQ(answer->GetValue<int>("total_attack_count"), 6);
    EXPECT_EQ(unit.getTotalAttackPoint(), 0) << "the next turn begins anew";
}

TEST_F(UnitNodeTest, AFeverForgetsTheOneBefore) {
    FeverBurstInfo burst;
    burst.attackCount = 1;
    burst.breakCounts[1][BlockAttribute::Heal] = 3;
    // Booked before the fever begins, so that its beginning has something to wipe out.
    duel.damage().entryFeverBurstInfo(burst);
    EXPECT_EQ(unit.getTotalFeverHealCount(), 3);
    duel.begin(StateId::Fever);
    EXPECT_EQ(unit.getTotalFeverHealCount(), 0);
}

TEST_F(UnitNodeTest, AbilitiesWaitUntilASkillWasShown) {
    AppBox app;
    struct Ability : AbilitySkillNodeBase {
        void invokeAbility(CharacterNode*) override { ++uses; }
        int uses = 0;
    };
    auto* ability = new Ability;
    ability->bind(duel.manager.get(), SampleBattle::add("AbilitySkillModelBase", nullptr));
    duel.manager->AddChildNow(&unit, ability);
    int calls = 0;
    duel.begin(StateId::Skill);
    // The call comes during the Skill state, so it is held back. Three steps change nothing; only
    // once PuzzleEnd has begun do the ability and the callback run, once each.
    unit.invokeAbilityWithCallback([&] { ++calls; });
    app.step(3);
    EXPECT_EQ(ability->uses, 0);
    duel.begin(StateId::PuzzleEnd);
    app.step(2);
    EXPECT_EQ(ability->uses, 1);
    EXPECT_EQ(calls, 1);
}

TEST_F(UnitNodeTest, TolerancesKeepStatusesOff) {
    auto attach = [&](auto* status) {
        status->bind(duel.manager.get(), SampleBattle::add("StatusModelBase", nullptr));
        // A refused status has found no parent and still belongs to the caller, who deletes it.
        if (status->addTo(&unit, true)) return true;
        delete status;
        return false;
    };
    auto give = [&](const char* word, float count) {
        return duel.addStatus<ToleranceStatusNode>(&unit, "target", word, "val", count);
    };
    give("virus", 2);
    give("sleep", -1);
    std::string outcome;
    // Each round tries a virus, then sleep. The count of 2 for viruses is used up after two
    // rounds, so the third one sticks; -1 is never used up, and sleep stays off.
    for (int i = 0; i < 3; ++i) {
        outcome += attach(new TurnDamageStatusNode) ? 'V' : '-';
        outcome += attach(new SleepStatusNode) ? 'S' : '-';
    }
    EXPECT_EQ(outcome, "----V-");

    auto* compiler = duel.addStatus<VirusCompilerStatusNode>(&unit);
    give("virus", -1);
    // The virus from the third round is still there. While the compiler is attached the check
    // spares it, and the same check removes it once the compiler is gone.
    unit.checkToleranceVirusStatus();
    EXPECT_EQ(unit.GetChildren<TurnDamageStatusNode>().size(), 1u) << "it makes use of viruses";
    duel.manager->DestroyNodeNow(compiler);
    unit.checkToleranceVirusStatus();
    EXPECT_TRUE(unit.GetChildren<TurnDamageStatusNode>().empty());
}

TEST_F(UnitNodeTest, ADelayOfItsSkillMayBeWithstood) {
    EXPECT_TRUE(unit.isSkillTurnDelay());
    // The rates add up to 60 percent. The roll of 41 lies below that and the delay is withstood,
    // which a single 0.3 wouldn't manage; 99 lies above it.
    for (int i = 0; i < 2; ++i) duel.addStatus<ToleranceSkillTurnDelayStatusNode>(&unit, "rate", 0.3f);
    RandomGenerator* chance = RandomGenerator::getInstance(RandomKey::Roulette);
    chance->initialize(1);  // 41, 99, 72
    EXPECT_FALSE(unit.isSkillTurnDelay());
    EXPECT_TRUE(unit.isSkillTurnDelay());
    // Now the sum is 1.1, so 72, too high for the 60 percent before, is withstood as well.
    duel.addStatus<ToleranceSkillTurnDelayStatusNode>(&unit, "rate", 0.5f);
    EXPECT_FALSE(unit.isSkillTurnDelay());
}

}  // namespace
