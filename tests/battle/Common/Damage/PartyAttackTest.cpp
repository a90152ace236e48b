/*
 * Plays whole party attacks, from the panels broken in each tap to the hits on the enemies, and
 * checks order, size and side effects. Tests build taps with panels, register them with enterTap
 * and then let attackWith run the attack and return its hits. The taps have to be entered first,
 * since the attack works on what was gathered and empties it. Some tests call the controller's
 * functions directly to pin down one rule, such as rounding or who joins in.
 */
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Skill/BombSkillNodeBase.h"
#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"
#include "Classes/Battle/Common/Status/Attack/AllAttackCommandStatusNode.h"
#include "Classes/Battle/Common/Status/Attack/EnhanceAllAttackCommandStatusNode.h"
#include "Classes/Battle/Common/Status/Board/DisPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/StatusPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionModel.h"
#include "Classes/Battle/Common/Status/Enhance/DamageUpStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/EnhanceStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/SleepStatusNode.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "tests/battle/Common/Damage/Taps.h"

#include <gmock/gmock.h>

using Battle::AllAttackCommandStatusNode;
using Battle::DamageInfo;
using Battle::MessageType::PartyAttackReady, Battle::MessageType::PartyAttackSequence;
using testing::ElementsAre;

namespace {

constexpr auto kRed = BlockAttribute::Red, kGreen = BlockAttribute::Green, kBlue = BlockAttribute::Blue,
               kYellow = BlockAttribute::Yellow;
// Value of skill_kind_type for a status that a skill put on. Statuses from abilities carry 2 here,
// together with the invoker and skill index that lead to the ability.
constexpr int kSkill = 1;

// Keeps the order of the hits, so the results can be compared one by one with the attack's course.
std::vector<long long> hitsOn(const Battle::CharacterNode* target, const std::vector<DamageInfo>& hits) {
    std::vector<long long> damages;
    for (const DamageInfo& hit : hits) {
        if (hit.target == target) damages.push_back(hit.value);
    }
    return damages;
}

}  // namespace

TEST(PartyAttackTest, HitByHit) {
    AppDuel duel({{Fighter::Red, 1000, 700, 0}, {Fighter::Blue, 1000, 500, 0}},
                 {{Fighter::Green, 2000, 1, 100}, {Fighter::Blue, 9000, 1, 50}});
    // Lets the second unit attack too, after the one in front.
    duel.addStatus<AllAttackCommandStatusNode>(duel.unit(2), "val", 0.5f, "skill_kind_type", kSkill);
    enterTap(duel, panels(4, kRed) + panels(2, kBlue) + panels(1, kGreen));
    enterTap(duel, panels(3, kYellow) + panels(1, kRed, BlockType::Laser));
    const auto hits = attackWith(duel);

    ASSERT_EQ(hits.size(), 34u);
    // Only the first hit meets the defence of 100: 463 - 100 = 363. Four hits make 1754 of the
    // 2000 hit points, so it takes the fifth to bring the enemy down.
    EXPECT_THAT(hitsOn(duel.enemy(1), hits), ElementsAre(363, 464, 463, 464, 463));
    const auto onB = hitsOn(duel.enemy(2), hits);
    // The attack moves on to the second enemy, whose defence of 50 again shortens just the first
    // hit, from 155 to 105.
    EXPECT_THAT(std::vector(onB.begin(), onB.begin() + 5), ElementsAre(105, 154, 155, 154, 157));
    EXPECT_FALSE(duel.enemy(1)->isAlive());
    // 9000 - 2996. With the 2217 dealt to the first enemy this makes the total of 5213, damage
    // beyond its hit points included, and 5213 / 34 is cut to 153.
    EXPECT_EQ(duel.enemy(2)->getHp(), 6004);
    EXPECT_EQ(duel.statistic->GetValue<int>("attack_count"), 34);
    for (auto [name, value] : {std::pair("attack_total", 5213LL), std::pair("attack_max", 464LL),
                               std::pair("attack_average", 153LL)})
        EXPECT_EQ(duel.statistic->GetValue<long long>(name), value) << name;
    for (std::size_t i = 0; i < hits.size(); ++i) {
        // The first enemy is down; the end of each attacker's taps
        const bool isLast = i == 4 || i == 9 || i == 16 || i == 26 || i == 33;
        EXPECT_EQ(hits[i].isLastHit, isLast) << i;
        // Each attacker has 17 hits, 10 from the first tap and 7 from the second. The second
        // attacker's begin at 17 and carry the effect's name.
        EXPECT_EQ(hits[i].animationId, i < 17 ? "" : "attack_command_effect") << i;
    }
    // Nothing may be left over, or the next attack would use these taps again.
    EXPECT_TRUE(duel.damage().getBreakInfoGroup().empty());
}

TEST(PartyAttackTest, DefenceWearsDownAndEverySecondHitRoundsUp) {
    AppDuel duel({{Fighter::Red, 1000, 700, 0}}, {{Fighter::Green, 2000, 1, 0}, {Fighter::None, 2000, 1, 0}});
    // The map goes in by reference and holds the defence each enemy has left, so the calls below
    // depend on their order.
    auto hit = [&](int enemy, long long attack, float rate, Battle::DamageController::DefenseMap& defenses) {
        return duel.damage().getDefaultUnitToEnemyDamage(duel.unit(1), duel.enemy(enemy), attack, rate,
                                                         defenses);
    };
    Battle::DamageController::DefenseMap none, thirty{{2, 30}};
    // 11 x 1.5 is 16.5: the first call rounds it down, the second up. The controller remembers
    // this between calls.
    EXPECT_EQ(hit(1, 11, 1, none), 16);
    EXPECT_EQ(hit(1, 11, 1, none), 17);
    // Defence of 30 against hits of 20: the first hit is swallowed but still does 1 and leaves a
    // defence of 10, the second does 10, the third the full 20.
    EXPECT_EQ(hit(2, 20, 1, thirty), 1);
    EXPECT_EQ(hit(2, 20, 1, thirty), 10);
    EXPECT_EQ(hit(2, 20, 1, thirty), 20);
    // 20 x 0.01 is 0.2, and here too a hit does at least 1.
    EXPECT_EQ(hit(2, 20, 0.01f, thirty), 1);
    EXPECT_EQ(hit(2, 3'000'000'000, 2, none), 6'000'000'000);

    long long damage = 7;
    duel.damage().checkAttackBoosterDamage(damage);
    EXPECT_EQ(damage, 7);
    duel.root->SetValue("attack_booster", 1);
    // The rate is in thousandths: 7 x 1.5 is 10.5, cut to 10. Without the attack_booster flag the
    // damage stays as it is.
    duel.root->SetValue("attack_booster_rate_damage", 1500);
    duel.damage().checkAttackBoosterDamage(damage);
    EXPECT_EQ(damage, 10);
}

TEST(PartyAttackTest, WhoJoinsIn) {
    AppDuel duel({{Fighter::Red, 100, 100, 0},
                  {Fighter::Red, 100, 100, 0},
                  {Fighter::Red, 100, 100, 0},
                  {Fighter::Red, 100, 100, 0}},
                 {{Fighter::Green, 100000, 1, 0}});
    for (int i : {2, 3, 4}) duel.addStatus<AllAttackCommandStatusNode>(duel.unit(i));
    duel.addStatus<Battle::SleepStatusNode>(duel.unit(3));
    // Turns the places of units 2 and 4 around, so that the order of indices and the order on
    // screen differ.
    duel.unit(2)->viewIndex = 4;
    duel.unit(4)->viewIndex = 2;
    // The list goes by index, while getNextAttacker goes by viewIndex and so calls unit 4 before
    // unit 2. Unit 3 could join in but sleeps, and both leave it out.
    EXPECT_THAT(duel.damage().getNormalAttackAttackerList(),
                ElementsAre(duel.unit(1), duel.unit(2), duel.unit(4)));
    std::vector<Battle::UnitNode*> attacked{duel.unit(1)};
    while (auto* next = duel.damage().getNextAttacker(attacked)) attacked.push_back(next);
    EXPECT_THAT(attacked, ElementsAre(duel.unit(1), duel.unit(4), duel.unit(2)));
}

TEST(PartyAttackTest, RatesOfTheUnitInFront) {
    struct {
        const char* name;
        float bySkill, byAbility;
        long long damage;
    } cases[] = {{"a skill's", 2, 3, 200},
                 {"a weak skill hides abilities", 0.8f, 3, 100},
                 {"an ability's", 0, 3, 300}};
    for (const auto& [name, bySkill, byAbility, damage] : cases) {
        AppDuel duel({{Fighter::Yellow, 100, 100, 0}}, {{Fighter::None, 100000, 1, 0}});
        using Status = Battle::EnhanceAllAttackCommandStatusNode;
        duel.addAbility(duel.unit(1));
        // 0 means no status at all, which isn't the same as a weak one: only without it does the
        // ability's rate count.
        if (bySkill > 0) duel.addStatus<Status>(duel.unit(1), "val", bySkill, "skill_kind_type", 1);
        duel.addStatus<Status>(duel.unit(1), "val", byAbility, "skill_kind_type", 2, "invoker_index", 1,
                               "skill_index", 7);
        enterTap(duel, panels(1, kRed));
        EXPECT_THAT(hitsOn(duel.enemy(1), attackWith(duel)), ElementsAre(damage)) << name;
        EXPECT_EQ(Battle::DamageController::getEnhanceCommandDamageOnCounts(100, 1), damage) << name;
        // No counts still give 1, not 0.
        EXPECT_EQ(Battle::DamageController::getEnhanceCommandDamageOnCounts(100, 0), 1) << name;
    }
}

TEST(PartyAttackTest, StatusesRaiseHits) {
    AppDuel duel({{Fighter::Yellow, 100, 100, 0}}, {{Fighter::None, 100000, 1, 0}});
    using Status = Battle::DamageUpStatusNode;
    duel.addStatus<Status>(duel.unit(1), "status", "attack", "val", 1.5f, "option", "killer");
    duel.addStatus<Status>(duel.unit(1), "status", "all", "val", 2.0f);
    duel.addStatus<Status>(duel.unit(1), "status", "skill", "val", 9.0f);
    enterTap(duel, panels(1, kRed));
    const auto hits = attackWith(duel);
    ASSERT_EQ(hits.size(), 1u);
    // The rates for attack and for all multiply: 100 x 1.5 x 2. The skill's 9 stays out.
    EXPECT_EQ(hits[0].value, 300);
    // One killer status among those that raised the hit is enough to mark it.
    EXPECT_TRUE(hits[0].isKiller);
}

TEST(PartyAttackTest, AbilitiesAgainstCertainEnemiesCountFromTheFirstHit) {
    AppDuel duel({{Fighter::Yellow, 100, 100, 0}}, {{Fighter::None, 100000, 1, 0}});
    duel.addAbility(duel.unit(1));
    auto* condition = new Battle::StatusConditionModel;
    condition->initSettingConditionParams();
    condition->init(
        {{"condition", "unit_attack_target"}, {"id", std::to_string(duel.enemy(1)->getUnitId())}});
    // Hangs the condition under the ability, which addAbility must have made before; at(0) throws
    // if there is none. The status added next refers to the same ability by its indices.
    duel.manager->AddChildNow(duel.unit(1)->GetChildren<Battle::AbilitySkillNodeBase>().at(0),
                              Drelm::Framework::Battle::Director::GetInstance()->CreateNodeWithModel(
                                  duel.manager.get(), condition));
    duel.addStatus<Battle::EnhanceStatusNode>(duel.unit(1), "status", "attack", "calc", "mul", "val", 0.5f,
                                              "skill_kind_type", 2, "invoker_index", 1, "skill_index", 7);
    // Without an attack there is no target to meet the condition, so the plain value shows.
    EXPECT_EQ(duel.unit(1)->getAttack(), 100);
    for (int i = 0; i < 2; ++i) enterTap(duel, panels(1, kRed));
    // The first hit is already 100 x 1.5. A condition looked at only after a hit had landed would
    // give 100 here.
    EXPECT_THAT(hitsOn(duel.enemy(1), attackWith(duel)), ElementsAre(150, 94));
}

TEST(PartyAttackTest, StatusPanelsStrengthenTheAttackThatBrokeThem) {
    for (bool isSealed : {false, true}) {
        AppDuel duel({{Fighter::Yellow, 100, 100, 0}, {Fighter::Yellow, 100, 100, 0}},
                     {{Fighter::None, 100000, 1, 0}});
        for (const char* status : {"attack", "defense"}) {
            duel.addStatus<Battle::StatusPanelStatusNode>(duel.unit(1), "block_type", "block_red", "color",
                                                          "red", "status", status, "val", 50.0f, "calc",
                                                          "add", "count", 2, "target", "unit_all");
        }
        if (isSealed) {
            // Seals red on the board, so broken red panels no longer set off the statuses. They
            // still make hits, which is why the attack itself goes on.
            duel.addStatus<Battle::DisPanelStatusNode>(Battle::BattleNode::getInstance()->getPuzzleNode(),
                                                       "attribute", static_cast<int>(kRed));
        }
        enterTap(duel, panels(1, kRed));
        enterTap(duel, panels(1, kRed) + panels(1, kGreen));
        const auto hits = attackWith(duel);
        ASSERT_FALSE(hits.empty());
        // Two red panels in two taps add 50 each to the attack of 100. The very first hit has
        // both, so the statuses are put on before any damage is worked out.
        EXPECT_EQ(hits[0].value, isSealed ? 100 : 200);  // once for each panel
        // One message for each of the two statuses, however many panels were broken; the last is
        // for defense, the second one added.
        ASSERT_EQ(duel.count(PartyAttackReady), isSealed ? 0 : 2);
        if (isSealed) continue;
        const Battle::Message* told = duel.last(PartyAttackReady);
        EXPECT_EQ(told->GetValue<std::string>("status"), "defense");
        EXPECT_EQ(told->GetValue<std::vector<DamageInfo>>("damage_info").size(), 2u);
    }
}

TEST(PartyAttackTest, CrashSkillsThatPutStatusesComeFirst) {
    AppDuel duel({{Fighter::Red, 100, 100, 0}, {Fighter::Red, 100, 100, 0}, {Fighter::Red, 100, 100, 0}},
                 {{Fighter::Green, 100000, 1, 0}});
    for (int i : {1, 2, 3}) {
        auto* skill = new Battle::BombSkillNodeBase;
        skill->bind(duel.manager.get(), SampleBattle::add("BombSkillModelBase", nullptr));
        duel.manager->AddChildNow(duel.unit(i), skill);
        // The first unit's skill stays without an effect that puts a status, so it should move to
        // the end of the line.
        if (i == 1) continue;
        auto* effect = new Battle::EnchantSkillNodeBase;
        effect->bind(duel.manager.get(), SampleBattle::add("SkillFactorModel", nullptr));
        duel.manager->AddChildNow(skill, effect);
    }
    Tap tap = panels(3, kRed, BlockType::Normal, BlockType::Bomb) + panels(1, kRed);
    // Gives each of the three bomb panels to another unit. The fourth panel is a plain one and
    // starts no skill.
    for (int i = 0; i < 3; ++i) tap[static_cast<std::size_t>(i)].unitIndex = static_cast<std::int8_t>(i + 1);
    tap[0].value = 6.9f;
    tap[1].value = 60;
    tap[2].value = 0.5f;
    tap.push_back(tap[0]);
    tap.back().unitIndex = 9;  // nobody's
    tap.push_back(tap[0]);
    // Every bit but CrashSkill is set, so nothing else in the status may be taken for a crash
    // skill.
    tap.back().burstStatus = 0xFFFF & ~BurstBlockInfo::CrashSkill;
    enterTap(duel, tap);
    attackWith(duel);
    ASSERT_EQ(duel.count(PartyAttackSequence), 1);
    const auto invokers =
        duel.last(PartyAttackSequence)
            ->GetValue<std::vector<Battle::DamageController::CrashSkillUserInfo>>("invoker_list");
    std::string order;
    for (const auto& [unit, count, rate] : invokers) {
        // Writes the rate in tenths as a whole number, so the comparison doesn't hang on the last
        // digits of a float.
        order += std::to_string(unit->getIndex()) + ":" + std::to_string(count) + ":" +
                 std::to_string(static_cast<int>(rate * 10 + 0.5f)) + " ";
    }
    // Units 2 and 3 have status effects and go before unit 1, keeping their own order. Panel
    // values are cut to whole counts: 6.9 becomes 6 with a rate of 0.5, 60 gives 4.5, and 0.5
    // becomes 0 but keeps its place in the list.
    EXPECT_EQ(order, "2:60:45 3:0:0 1:6:5 ");
}

TEST(PartyAttackTest, PanelsCanBeatTheParty) {
    AppDuel duel({{Fighter::Red, 1000, 100, 0}}, {{Fighter::Green, 100, 1, 0}});
    Tap tap = panels(1, kRed) + panels(1, kRed, BlockType::Normal, BlockType::Damage);
    // A value of 100 costs the party all of its 1000 hit points, so it works as a percentage here.
    tap[1].value = 100;
    enterTap(duel, tap);
    duel.root->SetValue("round_up", 1);  // of an earlier attack
    EXPECT_TRUE(attackWith(duel).empty());
    // The rounding starts afresh even when no hit is made; otherwise the next attack would begin
    // by rounding up.
    EXPECT_EQ(duel.root->GetValue<int>("round_up"), 0);
    // The party's death is looked at only after the manager has had an update.
    duel.manager->Update(0.01f);
    EXPECT_EQ(duel.party()->getCurrentHp(), 0);
    EXPECT_EQ(duel.count(Battle::MessageType::PartyDead), 1);
    EXPECT_EQ(duel.enemy(1)->getHp(), 100);
}

TEST(PartyAttackTest, TheBattleAlwaysGoesOn) {
    AppDuel duel({{Fighter::Red, 1000, 100, 0}}, {{Fighter::Green, 1000, 1, 0}});
    enterTap(duel, panels(1, BlockAttribute::Red));
    duel.addStatus<Battle::StatusNodeBase>(duel.unit(1), "effect", "spread");  // another way to answer
    // The effect's message goes out, but the damage must not wait for an answer to it.
    EXPECT_FALSE(attackWith(duel).empty());
    EXPECT_EQ(duel.count(Battle::MessageType::UnitAttackEffect), 1);
    EXPECT_LT(duel.enemy(1)->getHp(), 1000);

    AppDuel leaderless({{Fighter::Red, 1000, 100, 0}}, {{Fighter::Green, 1000, 1, 0}});
    // No unit has the index 9, so nobody stands in front to lead the attack. The state must still
    // ask for the next one, or the battle would stand still.
    leaderless.party()->GetModel()->SetValue("current", 9);
    enterTap(leaderless, panels(1, BlockAttribute::Red));
    leaderless.enter(Battle::StateId::PartyAttack);
    EXPECT_TRUE(leaderless.manager->isNextStateRequested());
}
