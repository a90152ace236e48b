// What stages read beside their own rows: limits, enemies, rewards, prices, results.
#include "Classes/models/Enemy/EnemyModel.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "Classes/models/Quest/Stage/FloorModel.h"
#include "Classes/models/Quest/Stage/HintModel.h"
#include "Classes/models/Quest/Stage/ScoreAttackStageModel.h"
#include "Classes/models/Quest/Stage/TraversalStageModel.h"
#include "Classes/models/Ranking/ScoreAttackResultModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "tests/game/Quest/QuestRows.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

constexpr const char* kAlways = ", '2016-01-01 00:00:00', '2037-12-31 23:59:59'";

class StageDetailsTest : public QuestRows {
protected:
    void SetUp() override {
        QuestRows::SetUp();
        for (const char* table : {"enemy_habitats", "enemy_habitat_states", "stage_bonuses", "stage_limits",
                                  "stage_pays", "stage_hints", "floors"}) {
            run(std::string("DELETE FROM mst.") + table + " WHERE quest_id >= 1000");
        }
        quest(1001, "normal");
        stage(1001, 1, "new");
    }
    void TearDown() override {
        My::items().clear();
        QuestRows::TearDown();
    }

    static StageModel* read() { return StageModel::create(1001, 1, nullptr); }
    static void enemy(int floor, int character, int dropUnit = 0, double rate = 0, int seqNo = 0) {
        insert(
            "mst.enemy_habitats (quest_id, stage_id, floor_id, character_id, level, drop_unit_id, "
            "drop_unit_rate, drop_item_id, drop_item_count, drop_item_rate, seq_no)",
            "1001, 1, " + std::to_string(floor) + ", " + std::to_string(character) + ", 1, " +
                std::to_string(dropUnit) + ", " + std::to_string(rate) + ", 2, 1, " + std::to_string(rate) +
                ", " + std::to_string(seqNo));
    }
};

TEST_F(StageDetailsTest, LimitsTellWhoMayEnter) {
    // 1: red, cost 8, rarity 3, tribe 3. 2: red, cost 12, tribes 3 and 5. 5: green, cost 8.
    struct {
        const char *type, *operation, *value;
        std::vector<int> admitted;
    } cases[] = {
        {"color", "=", "red,blue", {1, 2}}, {"color", "!=", "red,blue", {5}},
        {"cost", "<=", "8", {1, 5}},        {"cost", ">", "8", {2}},
        {"rare", ">=", "4", {2}},           {"tribe", "=", "5", {2}},
        {"tribe", "!=", "6,5", {1, 5}},     {"cost", "~", "8", {}},
        {"shape", "=", "round", {}},
    };
    for (const auto& expected : cases) {
        insert(
            "mst.stage_limits (stage_limit_id, quest_id, stage_id, limit_type, operator, value, "
            "is_deleted, start_date, end_date)",
            "1000, 1001, 1, " + quoted(expected.type) + ", " + quoted(expected.operation) + ", " +
                quoted(expected.value) + ", 0" + kAlways);
        StageModel* stage = read();
        std::vector<int> admitted;
        for (int id : {1, 2, 5}) {
            if (stage->canEntry(UnitModel::createFromId(id))) admitted.push_back(id);
        }
        EXPECT_EQ(admitted, expected.admitted) << expected.type << expected.operation << expected.value;
    }
    insert(
        "mst.stage_limits (stage_limit_id, quest_id, stage_id, limit_type, operator, value, is_deleted, "
        "start_date, end_date)",
        std::string("1000, 1001, 1, 'color', '=', 'red,green', 0") + kAlways);
    insert(
        "mst.stage_limits (stage_limit_id, quest_id, stage_id, limit_type, operator, value, is_deleted, "
        "start_date, end_date)",
        std::string("1001, 1001, 1, 'cost', '>', '8', 0") + kAlways);
    StageModel* stage = read();
    EXPECT_TRUE(stage->canEntry(UnitModel::createFromId(2)));
    EXPECT_FALSE(stage->canEntry(UnitModel::createFromId(1))) << "all limits count";
}

TEST_F(StageDetailsTest, BossesStandOnTheLastFloor) {
    enemy(2, 21, 5, 50);
    enemy(3, 22, 6, 0, 1);
    enemy(3, 23, 7, 0.5, 2);
    for (const char* state : {"1, 24", "2, 25"}) {
        insert("mst.enemy_habitat_states (quest_id, stage_id, floor_id, seq_no, state_no, character_id)",
               std::string("1001, 1, 3, 1, ") + state);
    }
    StageModel* stage = read();
    EXPECT_THAT(stage->getBossIds(), ElementsAre(23, 25)) << "as who they rise at last";
    EXPECT_THAT(stage->getBossDropIds(), ElementsAre(7));
    EXPECT_EQ(stage->getDropIds().size(), 2u);
    EXPECT_EQ(stage->getDropItems().size(), 2u) << "once for each enemy";
    EXPECT_EQ(stage->getDropItems()[0]->getItem()->getId(), 2);
}

TEST_F(StageDetailsTest, BonusesAreSortedByWhatEarnsThem) {
    const struct {
        const char *category, *reward;
    } rows[] = {{"clear", "'accessor', 1, 2"},   {"no_continue", "'link', 50, 1"},
                {"three_member", "'bit', 9, 1"}, {"two_member", "'unit', 1, 1"},
                {"clear", "'unit', 99999, 1"},   {"someday", "'link', 1, 1"}};
    int id = 0;
    for (const auto& row : rows) {
        insert(
            "mst.stage_bonuses (quest_id, stage_id, stage_target, bonus_category, bonus_id, bonus_type, "
            "bonus_value, bonus_count, definite_start_date, definite_end_date)",
            "1001, 1, 'player', " + quoted(row.category) + ", " + std::to_string(++id) + ", " + row.reward +
                kAlways);
    }
    insert(
        "mst.stage_bonuses (quest_id, stage_id, stage_target, bonus_category, bonus_id, bonus_type, "
        "bonus_value, definite_start_date, definite_end_date)",
        "1001, 1, 'player', 'clear', 9, 'link', 5, '2020-01-01 00:00:00', '2020-06-03 12:29:59'");
    run("UPDATE mst.accessors_i18n SET image_filename = '' WHERE accessor_id IN (1, 2)");
    run("UPDATE mst.accessors SET rarity = 4 WHERE accessor_id = 1");

    StageModel* stage = read();
    std::vector<int> weapons;
    for (GiftItemModel* gift : stage->getClearTreasures()) {
        ASSERT_EQ(gift->getType(), GiftType::Accessor) << "unknown units and past bonuses aren't there";
        EXPECT_EQ(gift->getQuantity(), 2);
        weapons.push_back(gift->getWeapon()->getWeaponId());
    }
    EXPECT_THAT(weapons, ElementsAre(1, 3)) << "one hidden weapon stands for those of its rarity";
    EXPECT_EQ(stage->getNoContinueTreasures().size(), 1u);
    ASSERT_EQ(stage->getmultiTreasures().size(), 2u);
    EXPECT_EQ(stage->getmultiTreasures()[1]->getUnit()->getBug(), 1);
    useSampleMasters();
}

TEST_F(StageDetailsTest, CommonBonusesLeaveOutSomeQuests) {
    run("DELETE FROM mst.quest_common_bonus_quests");
    const char* rows[] = {"5, NULL, NULL, NULL",   "6, NULL, NULL, 1001",    "7, 'raid', NULL, NULL",
                          "8, NULL, NULL, NULL",   "8, 'event', NULL, NULL", "9, 'event', 'collabo', NULL",
                          "10, 'raid', NULL, 1002"};
    int id = 0;
    for (const char* row : rows) {
        insert(
            "mst.quest_common_bonus_quests (quest_common_bonus_quest_id, tile_type, "
            "quest_common_bonus_quest_group_id, exclusion_quest_type, exclusion_separate_type, "
            "exclusion_quest_id)",
            std::to_string(++id) + ", 'event', " + row);
    }
    quest(1002, "event");
    insert("mst.event_quests (quest_id, separate_type)", "1002, 'collabo'");
    run("UPDATE mst.quests SET tile_type = 'event' WHERE quest_id >= 1001");
    stage(1002, 1, "new");
    EXPECT_THAT(read()->getLimitedBonusGroupId(), ElementsAre(5, 7, 8, 9, 10));
    StageModel* event = StageModel::create(1002, 1, nullptr);
    EXPECT_THAT(event->getLimitedBonusGroupId(), ElementsAre(5, 6, 7));

    run("DELETE FROM mst.quest_common_bonuses");
    insert(
        "mst.quest_common_bonuses (quest_common_bonus_id, quest_common_bonus_quest_group_id, "
        "quest_common_bonus_reward_group_id, start_date, end_date)",
        std::string("1, 6, 1") + kAlways);
    run("UPDATE mst.stages SET stage_difficulty_id = 3 WHERE quest_id >= 1001");
    event = StageModel::create(1002, 1, nullptr);
    EXPECT_TRUE(event->isLimitedBonusEnabled());
    ASSERT_EQ(event->getLimitBonusTreasures().size(), 1u);
    EXPECT_EQ(event->getLimitBonusTreasures()[0]->getQuantity(), 3);
    EXPECT_FALSE(read()->isLimitedBonusEnabled());
    useSampleMasters();
}

TEST_F(StageDetailsTest, TheFirstPriceThatThePlayerCanPayIsAsked) {
    EXPECT_FALSE(read()->getPriorUnlockCost());
    insert("mst.stage_pays (quest_id, stage_id, pay_target, pay_type, pay_cost, priority)",
           "1001, 1, 'player', 'polygon', 50, 2");
    insert("mst.stage_pays (quest_id, stage_id, pay_target, pay_type, pay_cost, priority)",
           "1001, 1, 'player', 'garden_key', 1, 1");
    EXPECT_EQ(read()->getPriorUnlockCost()->getCode(), "polygon") << "nothing can be paid";
    My::items().pushBack(ItemModel::createFromCode("garden_key", true));
    My::items().back()->setCount(1);
    My::player()->setPolygonPurchased(30);
    EXPECT_EQ(read()->getPriorUnlockCost()->getCode(), "garden_key");
    My::player()->setPolygonPurchased(60);
    EXPECT_EQ(read()->getPriorUnlockCost()->getCount(), 50);
}

TEST_F(StageDetailsTest, HintsGoToWhomTheyConcern) {
    const char* rows[] = {"0, 1001, 0, 'complete'", "2, 1002, 0, 'complete'", "0, 1003, 12, 'complete'",
                          "0, 1004, 0, 'failure'",  "1, 1005, 12, 'failure'", "2, 1006, 0, 'failure'"};
    for (const char* row : rows) {
        insert("mst.stage_hints (quest_id, stage_id, floor_id, hint_id, base_character_id, hint_type)",
               std::string("1001, 1, ") + row);
    }
    insert("mst.floors (quest_id, stage_id, floor_id)", "1001, 1, 1");
    StageModel* stage = read();
    ASSERT_EQ(stage->getFloors().size(), 1u);
    FloorModel* floor = stage->getFloors()[0];
    EXPECT_EQ(stage->getHints().size(), 1u);
    EXPECT_EQ(stage->getHints({12, 13}).size(), 1u);
    EXPECT_EQ(floor->getHints().size(), 1u);
    EXPECT_EQ(floor->getHints({12}).size(), 1u);
    EXPECT_EQ(floor->getStage()->getStageId(), 1);
}

// ---- Line-ups ----

class LineUp : public StageDetailsTest {
protected:
    static constexpr int kSmall = 15, kMiddle = 30, kHuge = 60;  // what sizes count as

    static EnemyModel* enemy(int size, int incidence, int bossFlag = 0, int fixed = 0) {
        auto* enemy = EnemyModel::create();
        enemy->getSoulList().pushBack(EnemyStateModel::create());
        enemy->getSoulList()[0]->setSize(size);
        enemy->setIncidence(incidence);
        enemy->setBossFlg(bossFlag);
        enemy->setFixCount(fixed);
        return enemy;
    }
    FloorModel* floor = FloorModel::create();
};

TEST_F(LineUp, BossesStandInTheMiddle) {
    EnemyModel *boss = enemy(kSmall, 0, 1, 1), *servant = enemy(kSmall, 0, 2, 3);
    EnemyModel* normal = enemy(kSmall, 0, 0, 2);
    const auto line = floor->decideEnemyAppearance(floor, {normal, servant, boss});
    EXPECT_THAT(std::vector<EnemyModel*>(line.begin(), line.end()),
                ElementsAre(servant, servant, boss, servant, normal));
}

TEST_F(LineUp, IsDrawnWithinItsBudget) {
    EnemyModel *small = enemy(kSmall, 40), *middle = enemy(kMiddle, 100), *huge = enemy(kHuge, 100);
    for (int budget = 0; budget < 10 * kSmall; budget += kSmall) {
        int size = 0;
        for (EnemyModel* drawn : floor->selectEnemyAtRandom({small, middle, huge}, budget, 0)) {
            size += drawn->getSoulList()[0]->getSize();
        }
        EXPECT_EQ(size, budget);
    }
    // Who never comes would keep the draw going for ever.
    EXPECT_TRUE(floor->selectEnemyAtRandom({enemy(kSmall, 0), EnemyModel::create()}, kHuge, 0).empty());
    EXPECT_EQ(floor->selectBossAtRandom({huge, enemy(kMiddle, 0, 1, 2)}, 2 * kHuge - 1).size(), 2u);
}

// ---- Kinds ----

TEST_F(StageDetailsTest, ResultsOfScoredStagesComeInTheirOrder) {
    run("UPDATE mst.stages SET stage_type = 'score_attack' WHERE quest_id = 1001");
    ValueVector list;
    for (int i = 1; i <= 150; ++i) {
        list.emplace_back(ValueMap{
            {"quest_id", 1001},
            {"stage_id", 1},
            {"total_score", 1000 - i},
            {"unit_bonus", 1.1},
            {"party",
             i > 1 ? "[]" : R"([{"character_id": 1, "level": 2, "limit_plus": 5}, {"character_id": 99999},
                                  {"character_id": 5, "owner": 77}])"}});
    }
    ASSERT_TRUE(ScoreAttackStageModel::deleteAllResults() && ScoreAttackStageModel::insertResults(list));
    EXPECT_EQ(db()->getValuesForKeys("SELECT unit_bonus FROM usr.score_attack_quests LIMIT 1")[0][0], "1.1");
    AreaModel* area = AreaModel::create(1001);
    const auto stages = ScoreAttackStageModel::getAvailableStages(area);
    ASSERT_EQ(stages.size(), 1u);
    EXPECT_EQ(stages[0]->getArea(), area);
    const auto& results = stages[0]->getResults();
    ASSERT_EQ(results.size(), 150u);
    EXPECT_EQ(results[149]->getScore(), 850);
    EXPECT_FALSE(results[149]->getHelper());
    EXPECT_EQ(results[0]->getTeam()->getLeader()->getPlusLimit(), 104);
    EXPECT_FALSE(results[0]->getTeam()->getSecond()) << "a unit that is unknown here";
    EXPECT_EQ(results[0]->getHelper()->getPlayer()->getId(), 77);
    EXPECT_EQ(results[0]->getHelper()->getHelper()->getId(), 5);
}

TEST_F(StageDetailsTest, CellsOfABoardPlayStagesOfOtherQuests) {
    quest(1002, "traversal");
    run("UPDATE mst.stages SET stamina = 7 WHERE quest_id = 1001");
    enemy(1, 21, 5, 50);
    insert("mst.traversal_groups (traversal_schedule_id, quest_id, traversal_board_group_id)", "9, 1002, 4");
    insert("mst.traversal_expanded_quests (quest_id, board_type)", "1002, '3x3'");
    insert("mst.traversal_schedules (traversal_schedule_id, start_date, end_date)",
           std::string("9") + kAlways);
    const char* cells[] = {"1, 2, 1", "2, 2, 2", "3, 3, 1"};  // stage, x, y
    for (const char* cell : cells) {
        const std::string id(cell, 1), x(cell + 3, 1), y(cell + 6, 1);
        insert("mst.traversal_expanded_stages (quest_id, stage_id, reference_quest_id, reference_stage_id)",
               "1002, " + id + ", 1001, 1");
        insert("mst.traversal_boards (traversal_board_group_id, quest_id, x, y, stage_id)",
               "4, 1002, " + x + ", " + y + ", " + id);
    }
    auto* board = TraversalAreaModel::create(9, 1002);
    ASSERT_TRUE(board);
    std::vector<int> ids;
    for (StageModel* cell : board->getStages()) ids.push_back(cell->getStageId());
    EXPECT_THAT(ids, ElementsAre(1, 3, 2)) << "row by row";

    auto* cell = TraversalStageModel::create(9, 1002, 3);
    EXPECT_EQ(cell->getCost(), 7);
    EXPECT_EQ(cell->getDropIds().size(), 1u) << "of the stage that it plays";
    EXPECT_FALSE(cell->isAvailable());
    cell->setStatus(QuestStatus::Reset);
    ASSERT_TRUE(cell->save());
    EXPECT_TRUE(TraversalStageModel::create(9, 1002, 3)->isAvailable());
}

}  // namespace
