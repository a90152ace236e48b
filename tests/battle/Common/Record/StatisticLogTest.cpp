#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Record/BattleLogModel.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "tests/battle/Common/Duel.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

struct StatisticLogTest : testing::Test {
    Duel duel{{{Fighter::Red, 1000, 50, 7}, {Fighter::Blue, 1000, 60, 8}}, {{Fighter::Red, 1000, 70, 9}}};

    // The entries since the last call: "action category index/id detail"
    std::vector<std::string> takeLog() {
        std::vector<std::string> log;
        int entry = 0;
        for (Model* model : duel.statistic->children()) {
            if (!dynamic_cast<BattleLogModel*>(model) || ++entry <= read) continue;
            log.push_back(model->GetValue<std::string>("action") + " " +
                          model->GetValue<std::string>("category") + " " +
                          std::to_string(model->GetValue<int>("index")) + "/" +
                          std::to_string(model->GetValue<int>("chara_id")) + " " +
                          model->GetValue<std::string>("detail"));
        }
        read = entry;
        return log;
    }
    DamageInfo hit(CharacterNode* invoker, CharacterNode* target, long long value) const {
        DamageInfo record;
        record.invoker = invoker;
        record.target = target;
        record.value = value;
        return record;
    }
    void postHits(int type, std::vector<DamageInfo> hits, const char* damageType) {
        auto* message = new Message(type);
        message->SetValue("damage_info", hits);
        message->SetValue("damage_type", damageType);
        duel.post(message);
    }
    int read = 0;
};

BurstBlockInfo panel(BlockType type, BlockAttribute color, BlockType cracker, float value = 0) {
    BurstBlockInfo record;
    record.blockType = type;
    record.attribute = color;
    record.crackerType = cracker;
    record.unitIndex = 2;
    record.value = value;
    return record;
}

TEST_F(StatisticLogTest, ATapIsToldByWhatBrokeThePanels) {
    auto text = [](BlockType type, BlockAttribute color = BlockAttribute::None) {
        return BlockUtility::getLogBlockTypeText(type, color);
    };
    duel.enter(StateId::PuzzleEnd);
    takeLog();
    const auto normal = BlockType::Normal;
    const auto red = BlockAttribute::Red, heart = BlockAttribute::Heal;
    auto* message = new Message(MessageType::BlockBurstEnd);
    message->SetValue(
        "burst_infos",
        std::vector<BurstBlockInfo>{panel(normal, red, normal), panel(BlockType::Bomb, red, normal, 6.9f),
                                    panel(normal, heart, BlockType::CrackBomb), panel(normal, red, normal),
                                    panel(normal, heart, BlockType::CrackBomb), panel(normal, red, normal)});
    duel.post(message);
    EXPECT_EQ(takeLog(),
              (std::vector<std::string>{" panel_break 1/101 [type:3]" + text(normal, heart) +
                                        ":2==Attack:0,Heal:2[type:255]" + text(normal, red) + ":3," +
                                        text(BlockType::Bomb) + "(index:2,val:6)==Attack:4,Heal:0"}));
}

TEST_F(StatisticLogTest, HitsAreSummedUntilTheirKindOrTheStateChanges) {
    CharacterNode *unit = duel.unit(2), *enemy = duel.enemy(1);
    duel.enter(StateId::PuzzleEnd);
    takeLog();
    postHits(MessageType::EnemyDamage, {hit(unit, enemy, 10), hit(unit, enemy, 20)}, "normal");
    postHits(MessageType::PartyDamage, {hit(enemy, unit, 5)}, "normal");
    EXPECT_TRUE(takeLog().empty());
    postHits(MessageType::EnemyDamage, {hit(nullptr, enemy, 3)}, "virus");
    std::vector<std::string> log = takeLog();
    ASSERT_EQ(log.size(), 4u);  // each after what its attacker can do
    EXPECT_EQ(log[0].rfind("enemy_attack enemy_info 1/901 {base:hp:1000,atk:70,def:9}{buff:hp:0,", 0), 0u)
        << log[0];
    EXPECT_EQ(log[1], "enemy_attack party_damage 1/901 [target]index:2,ID:102,def:8 = 5dmg(HP:2000)");
    EXPECT_EQ(log[2].rfind("attack unit_info 2/102 {base:hp:1000,atk:60,def:8,heal:0}{plus:hp:0,", 0), 0u)
        << log[2];
    EXPECT_EQ(log[3], "attack enemy_damage 2/102 [target]index:1,ID:901,def:9 = 30dmg(HP:1000)");

    duel.manager->goToNextState();
    duel.manager->Update(0.01f);
    log = takeLog();
    ASSERT_EQ(log.size(), 1u);
    EXPECT_EQ(log[0], "virus enemy_damage 1/101 [target]index:1,ID:901,def:9 = 3dmg(HP:1000)");
}

TEST_F(StatisticLogTest, AHitOnOneselfDropsTheSum) {
    postHits(MessageType::PartyDamage, {hit(duel.enemy(1), duel.unit(1), 5)}, "normal");
    postHits(MessageType::PartyDamage, {hit(duel.unit(1), duel.unit(1), 5)}, "normal");
    takeLog();
    duel.manager->goToNextState();
    duel.manager->Update(0.01f);
    EXPECT_TRUE(takeLog().empty());
}

TEST_F(StatisticLogTest, SkillsAreToldByTheirEffects) {
    struct Case {
        const char* name;
        const char* models;
        const char* text;
    };
    const Case kCases[] = {
        {"no effects", R"({"models":[]})", ""},
        {"no skill", "", "[]"},
        {"not a skill", "{}", "[]"},
        {"values as they are written",
         R"({"models":[{"type":"SkillSerifModel"},{"type":"SkillFactorModel","params":[
             {"type":"string","name":"PRAM_UNIQUE_NAME","value":"x"},{"type":"int","name":"priority","value":1},
             {"type":"string","name":"effect","value":"virus"},{"type":"int","name":"turn","value":3},
             {"type":"float","name":"val","value":1.5},{"type":"float","name":"rate","value":2.0}]}]})",
         "[effect:virus,turn:3,val:1.5,rate:2]"},
        {"nothing worth telling",
         R"({"models":[{"type":"SkillFactorModel","params":[{"type":"int","name":"priority","value":1}]},
                       {"type":"SkillFactorModel","params":[]}]})",
         "[],[]"},
    };
    for (const Case& c : kCases) {
        EXPECT_EQ(StatisticNode::removeUnuseDataFromJsonStr(c.models), c.text) << c.name;
    }
    takeLog();
    StatisticNode::getInstance()->recordAbilityLog(true, kCases[3].models, duel.unit(2));
    EXPECT_EQ(takeLog(),
              (std::vector<std::string>{" ability_start 2/102 [effect:virus,turn:3,val:1.5,rate:2]"}));
}

TEST_F(StatisticLogTest, AFloorBeginsWithWhoIsThere) {
    duel.enter(StateId::AppearEnemy);
    EXPECT_EQ(takeLog().size(), 3u);
    EXPECT_EQ(duel.statistic->GetValue<int>("seq"), 4);
    duel.enter(StateId::PuzzleEnd);
    duel.enter(StateId::AppearEnemy);
    EXPECT_TRUE(takeLog().empty());

    // Interrupted after its last floor, the battle passes here once more.
    duel.enemy(1)->damaged(100000, true);
    duel.enter(StateId::FloorEnd);
    takeLog();
    duel.enter(StateId::AppearEnemy);
    EXPECT_TRUE(takeLog().empty());
}

}  // namespace
