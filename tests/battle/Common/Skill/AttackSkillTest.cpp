#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Enemy/EnemyStateDataNode.h"
#include "Classes/Battle/Common/Skill/Attack/AntiUnitCostDamageSkill.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Attack/AttackSkillBaseStatusNode.h"
#include "Classes/Battle/Common/Status/Barrier/AttackSkillTribeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Barrier/AttackSkillTypeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Barrier/AttributeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Board/VirusCompilerStatusNode.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Status/Counter/CounterStatusNodeBase.h"
#include "Classes/Battle/Common/Status/Hindrance/ProvocationStatusNode.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "tests/battle/Common/Skill/SkillDuel.h"

#include <gtest/gtest.h>

using namespace Battle;
using DamageList = std::vector<DamageInfo>;

namespace {

constexpr long long kEnemyHp = 100000;

// The party of all cases, and one enemy that withstands them
struct Arena : SkillDuel {
    explicit Arena(long long partyHp = 3000)
        : SkillDuel({{Fighter::Red, 3000, 1000, 100}}, {{Fighter::Green, kEnemyHp, 500, 300}}, partyHp) {
        unit(1)->GetModel()->SetValue("rarity", 5);
        unit(1)->GetModel()->SetValue("heal", 200LL);
        enemy(1)->getCurrentStateData()->GetModel()->SetValue("tribe_main", "dragon");
    }
    long long lost() const { return kEnemyHp - enemy(1)->getHp(); }
};

const DamageList& records(const Message* message) {
    return message->GetValue<DamageList>("damage_info");
}

TEST(AttackSkillTest, EveryKindOfDamageGivesItsNumber) {
    const struct {
        const char* text;
        long long damage;
        int levelUp = 0;
    } cases[] = {
        {"effect:damage, color:red, val:2", 2700},
        {"effect:damage, color:blue, val:2", 1700},
        {"effect:damage, color:red, val:2", 3300, 20},
        {"effect:damage, val:0", 1},
        {"effect:damage_fix, color:red, val:3000", 4200},
        {"effect:damage_fix, color:red, val:3000", 6450, 50},
        {"effect:damage_fix_pierce, color:red, val:3000", 4500, 50},
        {"effect:damage_fix_absolute, color:red, val:3000", 3000, 50},
        {"effect:damage_fix_absolute, color:pink, val:3000", 0},
        {"effect:damage_anti_tribe, tribe:dragon, val1:3, val2:1", 4200},
        {"effect:damage_anti_tribe, tribe:god, val1:3, val2:1", 1200},
        {"effect:damage_anti_color, color:green, val1:3, val2:1", 4200},
        {"effect:damage_anti_color, color:red, val1:3, val2:1", 1200},
        {"effect:damage_anti_id, target_unit_id:901, val1:3, val2:1", 4200},
        {"effect:damage_anti_cost, lower:0, cost_type:unit, val1:3, val2:1", 1200},
        {"effect:damage_hp, color:red, val:0.5", 1950},
        {"effect:damage_heal, color:red, val:10", 2700},
    };
    for (const auto& row : cases) {
        Arena arena;
        arena.useSkill(arena.unit(1), "[target:enemy_one, " + std::string(row.text) + "]", row.levelUp);
        EXPECT_EQ(arena.lost(), row.damage) << row.text << ", level " << row.levelUp;
    }
}

TEST(AttackSkillTest, ABlowWithoutAPerformerHasNoColorTribeOrTypeForBarriers) {
    const struct {
        const char *color, *option;
        long long damage;
    } cases[] = {{"red", "", 4200}, {"all", "", 1950}, {"", "red/dragon", 4200}, {"", "none", 1950}};
    for (const auto& row : cases) {
        Arena arena;
        arena.begin(StateId::Skill);
        arena.addStatus<AttributeBarrierStatusNode>(arena.enemy(1), "color", row.color, "option", row.option,
                                                    "val", 0.5f);
        arena.addStatus<AttackSkillTribeBarrierStatusNode>(arena.enemy(1), "option", "guard", "target",
                                                           "dragon", "val", 0.5f);
        arena.addStatus<AttackSkillTypeBarrierStatusNode>(arena.enemy(1), "option", "guard", "target",
                                                          "attack", "val", 0.5f);
        auto* skill = arena.addSkill<UnitSkillNodeBase>(
            arena.unit(1), "[effect:damage_fix, target:enemy_one, color:red, val:3000]");
        skill->GetChildren<SkillFactorNode>().at(0)->invoke(nullptr);
        EXPECT_EQ(arena.lost(), row.damage) << row.color << row.option;
    }
}

TEST(AttackSkillTest, CrashAndFeverStrikeByTheirPanels) {
    const char* kBlow = "[effect:damage,target:enemy_one,color:red,val:2]";
    const struct {
        int panels;
        long long damage;
    } cases[] = {{0, 1}, {5, 1}, {6, 1200}, {46, 13200}, {99, 13200}};
    for (const auto& row : cases) {
        Arena arena;
        arena.begin(StateId::PartyAttack);
        auto* skill = arena.addSkill<BombSkillNodeBase>(arena.unit(1), kBlow);
        skill->invokeCrash(arena.unit(1), row.panels);
        EXPECT_EQ(arena.lost(), row.damage) << row.panels;
    }
    Arena arena;
    arena.begin(StateId::FeverAttack);
    const long long before = arena.lost();
    auto* skill = arena.addSkill<BombSkillNodeBase>(arena.unit(1), kBlow);
    skill->invokeFever(arena.unit(1), 2, 1, 3);
    EXPECT_EQ(arena.lost() - before, 3075);
}

TEST(AttackSkillTest, AnEnemysBlowIsSeenWhileEnemiesUseTheirSkills) {
    SkillDuel duel(
        {{Fighter::Red, 3000, 100, 100}, {Fighter::Yellow, 3000, 100, 100}, {Fighter::Blue, 3000, 100, 100}},
        {{Fighter::Green, 5000, 500, 0}}, 9000);
    duel.useSkill(duel.enemy(1),
                  "[effect:damage, target:unit_all, color:green, val:1, animation:damage_all_green03]");
    EXPECT_EQ(9000 - duel.party()->getCurrentHp(), 150 + 650 + 400);
    ASSERT_EQ(duel.count(MessageType::SimpleEnemyAttack), 1);
    EXPECT_EQ(duel.count(MessageType::SkillEffectAnimation), 0);
    const Message* shown = duel.last(MessageType::SimpleEnemyAttack);
    EXPECT_EQ(shown->GetValue<std::string>("animation"), "parallel");
    ASSERT_EQ(records(shown).size(), 3u);
    for (const DamageInfo& record : records(shown)) EXPECT_EQ(record.animationId, "damage_all_green03");
}

TEST(AttackSkillTest, AUnitsBlowIsShownWithItsAnimationOrThatOfItsColor) {
    const struct {
        const char *text, *animation;
        bool isAbility;
    } cases[] = {
        {"[effect:damage,target:enemy_one,val:1,animation:damage_all_red03]", "damage_all_red03", false},
        {"[effect:damage,target:enemy_one,val:1,animation:misspelled]", "damage_one_red04", false},
        {"[effect:damage,target:enemy_one,val:1,color:blue]", "damage_one_blue04", false},
        {R"({"ver":"1.8.0","type":"ability","effects":"[effect:damage,target:enemy_one,val:1]"})",
         "damage_one_red04", true},
    };
    for (const auto& row : cases) {
        Arena arena;
        arena.useSkill(arena.unit(1), row.text);
        const Message* shown = arena.last(MessageType::SkillEffectAnimation);
        ASSERT_NE(shown, nullptr) << row.text;
        ASSERT_EQ(records(shown).size(), 1u);
        EXPECT_EQ(records(shown)[0].animationId, row.animation) << row.text;
        ASSERT_EQ(shown->GetParamaer("delay_time") != nullptr, row.isAbility) << row.text;
        if (row.isAbility) {
            EXPECT_EQ(shown->GetValue<float>("delay_time"), 0.2f);
        }
        EXPECT_EQ(shown->GetValue<long long>("invoke_id"), SkillNodeBase::invokeId - 1);
    }
}

TEST(AttackSkillTest, CountersBreakBeforeTheBlowUnlessAnAbilityGaveThem) {
    const char* text = "[effect:damage_status_break, target:enemy_one, status:counter, val1:3, val2:1]";
    Arena arena;
    arena.addStatus<CounterStatusNodeBase>(arena.enemy(1));
    auto* lasting = arena.addStatus<CounterStatusNodeBase>(arena.enemy(1), "skill_kind_type", 2);
    arena.useSkill(arena.unit(1), text);
    EXPECT_EQ(arena.lost(), 4200);
    EXPECT_EQ(arena.enemy(1)->GetChildren<CounterStatusNodeBase>(),
              std::vector<CounterStatusNodeBase*>{lasting});
    arena.useSkill(arena.unit(1), text);
    EXPECT_EQ(arena.lost(), 4200 + 1200);
}

TEST(AttackSkillTest, OneTargetIsTheMarkedOneAProvokerOrOneThatTheBlowIsStrongAgainst) {
    const struct {
        const char* what;
        int marked, provokerRate, struck, boardDraws, battleDraws;
    } cases[] = {
        {"the marked one, without a draw", 0, 100, 1, 0, 0},
        {"a provoker", -1, 100, 2, 1, 0},
        {"one who fails to provoke; the only killer target", -1, 0, 3, 1, 1},
        {"the only killer target", -1, -1, 3, 0, 1},
    };
    for (const auto& row : cases) {
        SkillDuel duel(
            {{Fighter::Red, 3000, 1000, 100}},
            {{Fighter::Green, 9000, 0, 0}, {Fighter::Green, 9000, 0, 0}, {Fighter::Blue, 9000, 0, 0}}, 3000);
        duel.root->SetValue("target_enemy_index", row.marked);
        if (row.provokerRate >= 0) {
            duel.addStatus<ProvocationStatusNode>(duel.enemy(2), "rate",
                                                  static_cast<float>(row.provokerRate));
        }
        duel.useSkill(duel.unit(1),
                      "[effect:damage_anti_color, target:enemy_one, color:blue, val1:2, val2:1]");
        for (int i = 1; i <= 3; ++i)
            EXPECT_EQ(duel.enemy(i)->getHp() < 9000, i == row.struck) << row.what << i;
        EXPECT_EQ(duel.draws(RandomKey::Board), row.boardDraws) << row.what;
        EXPECT_EQ(duel.draws(RandomKey::Battle), row.battleDraws) << row.what;
    }
}

TEST(AttackSkillTest, CostsMatchWithinTheirBounds) {
    const struct {
        int cost, lower, upper;
        bool matches;
    } cases[] = {{50, 50, -1, true},  {49, 50, -1, false}, {50, -1, 50, true},
                 {51, -1, 50, false}, {50, 50, 50, true},  {51, 50, 50, false},
                 {55, 60, 50, false}, {55, -1, -1, false}, {55, 50, 60, true}};
    for (const auto& row : cases) {
        EXPECT_EQ(AntiUnitCostDamageSkill::checkUnitCost(row.cost, row.lower, row.upper), row.matches)
            << row.cost << " in " << row.lower << " to " << row.upper;
    }
}

TEST(AttackSkillTest, AnIdThatIsntGivenMatchesNobody) {
    const struct {
        const char* id;
        long long damage;
    } cases[] = {{"target_unit_id:101", 300}, {"target_unit_id:999", 100}, {"target_base_id:999", 100}};
    for (const auto& row : cases) {
        SkillDuel duel({{Fighter::Red, 3000, 0, 0}}, {{Fighter::None, 100, 100, 0}}, 3000);
        duel.useSkill(duel.enemy(1), "[effect:damage_anti_id, color:red, target:unit_all, val1:3, val2:1, " +
                                         std::string(row.id) + "]");
        EXPECT_EQ(3000 - duel.party()->getCurrentHp(), row.damage) << row.id;
    }
}

TEST(AttackSkillTest, StatusesMakeKillerTargets) {
    struct Given {
        const char *effect, *status;
        bool ofAbility;
    };
    const struct {
        const char* what;
        const char* text;
        Given given;
        bool onParty, isKiller;
    } cases[] = {
        {"a skill's", "target_effect01:sleep", {"sleep", "", false}, false, true},
        {"the second word",
         "target_effect01:virus, target_effect02:sleep",
         {"sleep", "", false},
         false,
         true},
        {"an ability's", "target_effect01:sleep", {"sleep", "", true}, false, false},
        {"an ability's, all count", "target_effect01:sleep, option:7", {"sleep", "", true}, false, true},
        {"a skill's, only abilities' count",
         "target_effect01:sleep, option:2",
         {"sleep", "", false},
         false,
         false},
        {"its kind", "target_effect01:enhance/attack", {"enhance", "attack", false}, false, true},
        {"another kind", "target_effect01:enhance/heal", {"enhance", "attack", false}, false, false},
        {"the party's", "target_effect01:enhance/attack", {"enhance", "attack", false}, true, true},
        {"a virus with its compiler", "target_effect01:virus", {"virus", "", false}, false, false},
    };
    for (const auto& row : cases) {
        SkillDuel duel({{Fighter::Red, 3000, 0, 0}}, {{Fighter::None, 100, 100, 0}}, 3000);
        NodeBase* holder = duel.unit(1);
        if (row.onParty) holder = duel.party();
        duel.addStatus<StatusNodeBase>(holder, "effect", row.given.effect, "status", row.given.status,
                                       "skill_kind_type", row.given.ofAbility ? 2 : 1);
        duel.addStatus<VirusCompilerStatusNode>(duel.unit(1));
        duel.useSkill(duel.enemy(1),
                      "[effect:damage_anti_abnormal, color:red, target:unit_all, val1:3, val2:1, " +
                          std::string(row.text) + "]");
        EXPECT_EQ(3000 - duel.party()->getCurrentHp(), row.isKiller ? 300 : 100) << row.what;
    }
}

TEST(AttackSkillTest, ACommandGivesEachTargetAShareOfItsStrength) {
    const struct {
        const char* target;
        std::vector<float> shares;  // of the two units
    } cases[] = {{"unit_all", {0.75f, 0.75f}}, {"myself", {1.5f}}};
    for (const auto& row : cases) {
        SkillDuel duel({{Fighter::Red, 3000, 0, 0}, {Fighter::Red, 3000, 0, 0}},
                       {{Fighter::Red, 100, 100, 0}});
        duel.unit(1)->GetModel()->SetValue("buff_offvalue_attack_command", 0.5f);
        duel.useSkill(
            duel.unit(1),
            "[effect:attack_command, turn:3, val:1.5, animation:unit_all_attack_command04, target:" +
                std::string(row.target) + "]");
        std::vector<float> shares;
        for (int i = 1; i <= 2; ++i) {
            for (auto* status : duel.unit(i)->GetChildren<StatusNodeBase>()) {
                EXPECT_EQ(status->getTurn(), 3);
                EXPECT_EQ(status->getEffect(), "attack_command");
                EXPECT_EQ(status->GetModel()->GetValue<int>("invoker_index"), 1);
                EXPECT_EQ(status->GetModel()->GetValue<int>("skill_index"), 1);
                shares.push_back(status->getValue());
            }
        }
        EXPECT_EQ(shares, row.shares) << row.target;
        EXPECT_EQ(records(duel.last(MessageType::SkillPointCharge)).size(), shares.size());
    }
}

TEST(AttackSkillTest, AnAbilityStrikesWhenItsConditionsComeTrue) {
    Arena arena;
    auto* ability = arena.addSkill<AbilitySkillNodeBase>(
        arena.unit(1), R"({"ver":"1.8.0","type":"ability","conditions":"[condition:hp_rate,upper:50]",)"
                       R"("effects":"[effect:damage,target:enemy_one,color:red,val:1]"})");
    ability->invokeAbility(arena.unit(1));
    auto* status = arena.unit(1)->GetChildren<AttackSkillBaseStatusNode>().at(0);
    // As in a battle: conditions are looked at between states, the scene lets the statuses strike.
    auto nextTurn = [&](long long partyHp) {
        arena.party()->setCurrentHp(partyHp);
        arena.enter(StateId::DecreaseStatusTurn);
        status->updateConditionActive();
        arena.enter(StateId::AbilitySkillDamage);
        status->invoke();
        arena.hearAll();
        return arena.lost();
    };
    StatusConditionManager::getInstance()->startConditionsUpdate();
    EXPECT_EQ(nextTurn(1501), 0);
    EXPECT_EQ(nextTurn(1500), 1200);
    EXPECT_EQ(arena.last(MessageType::SkillEffectAnimation)->GetValue<float>("delay_time"), 0.2f);
    EXPECT_EQ(nextTurn(1400), 1200) << "not again while they hold";
    EXPECT_EQ(nextTurn(1600), 1200);
    EXPECT_EQ(nextTurn(1400), 2400);
}

TEST(AttackSkillTest, DescriptionsTellWhatAnAttackDoes) {
    const struct {
        const char* text;
        std::vector<std::string> descriptions;
    } cases[] = {
        {"[effect:damage, target:enemy_all, color:red, val:2.50],"
         "[effect:attack_command, target:unit_all, turn:3, val:0.35, animation:unit_all_attack_command04]",
         {"敵全体に攻撃力の2.5倍ダメージ+3ターン全ユニットが攻撃力35%で通常攻撃に参加", "E", "C"}},
        {"[effect:damage_fix, target:enemy_one, color:red, val:7000]",
         {"1体に威力7000の赤属性攻撃", "E", "1体に固定威力超大ダメージ"}},
        {"[effect:damage_fix_pierce, target:enemy_one, val:3000]", {"1体に3000ダメージ", "E", "C"}},
        {"[effect:damage_fix_absolute, target:unit_one, val:3000]", {"U", "3000固定ダメージ", "C"}},
        {"[effect:damage_fix_absolute, target:unit_all, val:3000]", {"U", "3000固定ダメージの全体攻撃", "C"}},
        {"[effect:damage_fix_absolute, target:unit_one, val:3000],[effect:damage_fix_absolute, "
         "target:unit_one, "
         "val:3000],[effect:damage_fix_absolute, target:unit_all, val:500]",
         {"U", "3000固定ダメージの2回攻撃+全ユニットに500固定ダメージ", "C"}},
        {"[effect:damage_hp, target:enemy_one, val:0.5]",
         {"1体に自身のHP最大値の0.5倍ダメージ", "E", "自身のHPの最大値に比例して 1体に小ダメージ"}},
        {"[effect:damage_heal, target:enemy_one, val:2]",
         {"1体に回復力の2倍ダメージ", "E", "自身の回復力に比例して1体に大ダメージ"}},
        {"[effect:damage_anti_color, target:unit_all, color:red, val1:3, val2:1]",
         {"U", "赤属性のユニットにキラー全体攻撃", "エラー: 不適切なパラメータ値 [unit_all] を設定"}},
        {"[effect:damage_anti_tribe, target:unit_all, tribe:dragon, val1:1, val2:2]",
         {"U", "エラー: Killer対象ユニットへのダメージ係数が、対象外ユニットへのダメージ係数より小さい",
          "エラー: 不適切なパラメータ値 [2] を設定"}},
        {"[effect:damage_anti_type, target:enemy_one, type:attack, val1:3, val2:1]",
         {"U", "エラー: エネミースキルでは、targetにエネミーは設定不可",
          "1体に小ダメージ 攻撃タイプに効果大"}},
        {"[effect:damage_anti_cost, target:unit_one, lower:50]",
         {"U", "コスト50以上のユニットにキラー攻撃", "C"}},
        {"[effect:damage_anti_cost, target:unit_all]", {"U", "ユニットにキラー全体攻撃", "C"}},
        {"[effect:damage_anti_abnormal, target:unit_all, target_effect01:sleep, val1:2, val2:1]",
         {"U", "スリープ状態のユニットにキラー全体攻撃", "エラー: 不適切なパラメータ値 [unit_all] を設定"}},
        {"[effect:damage_status_break, target:enemy_one, status:counter, val1:3, val2:1]",
         {"1体にダメージ(カウンター解除)", "E", "C"}},
        {"[effect:damage_status_break, target:enemy_one, status:counter, val1:1, val2:1]",
         {"エラー: ステータス解除時のダメージ係数が、非解除時のダメージ係数より小さい", "E", "C"}},
    };
    Arena arena;
    for (const auto& row : cases) EXPECT_EQ(arena.describe(row.text), row.descriptions) << row.text;
}

}  // namespace
