/*
 * Checks how enemies, their forms and their skills are read, both from the master tables and from
 * a server's answer in JSON. The suite's set-up fills the sample tables once, and the tests then
 * read through the models and compare levels, names, coefficients and triggers. Tests that need
 * rows of their own insert them under the number 900, and the one that empties a table does so
 * inside a transaction, because the tables are shared by the suite.
 */
#include "Classes/Keeper/Answer/EnemyRecord.h"
#include "Classes/models/Enemy/RaidEnemyModel.h"
#include "Classes/models/Storage/Tables.h"
#include "libs/Quorvane/Storage/Transaction.h"
#include "platform/engine/base/Json.h"
#include "platform/engine/base/Log.h"
#include "tests/support/Database.h"

using Quorvane::Fields;

namespace {

// The sample world: the golem 110 with levels 1 to 10, and the Keeper of Tides, who rises again unbound.
class EnemyModelTest : public Database {
protected:
    // The base class comes first, since the cache tables and the sample data are put into the
    // database that it opens.
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        ASSERT_TRUE(Tables::createCacheTables());
        useSampleMasters();
    }
    // Numbers are read as doubles throughout, so levels and ids reach the models as 3.0 rather
    // than 3 and have to come out as whole numbers.
    static Fields read(const char* text) {
        engine::Value value;
        EXPECT_TRUE(engine::parseJson(text, value, engine::JsonNumbers::allDouble));
        return Fields(value);
    }
    static std::vector<int> levelsOf(EnemyModel* enemy) {
        std::vector<int> levels;
        for (EnemyStateModel* form : enemy->getSoulList()) levels.push_back(form->getLevel());
        return levels;
    }
    static std::vector<std::string> namesOf(const engine::Vector<EnemySkillModel*>& skills) {
        std::vector<std::string> names;
        for (EnemySkillModel* skill : skills) names.push_back(skill->getName());
        return names;
    }
};

using Names = std::vector<std::string>;

TEST_F(EnemyModelTest, AFloorTellsWhoCanStandThereAndAsWhatItRises) {
    // The arguments are quest, stage and floor. The one enemy there has two forms, in the order in
    // which he takes them, each with a name and skills of its own. A floor on which nobody stands
    // gives an empty list.
    const auto enemies = EnemyModel::getEnemies(4, 1, 3);
    ASSERT_EQ(enemies.size(), 1u);
    EXPECT_EQ(enemies[0]->getFixCount(), 1);
    EXPECT_EQ(enemies[0]->getDropUnitId(), 37);
    EXPECT_FLOAT_EQ(enemies[0]->getDropItemRate(), 100);
    const auto& forms = enemies[0]->getSoulList();
    ASSERT_EQ(forms.size(), 2u);
    EXPECT_EQ(forms[0]->getName(), "Keeper of Tides");
    EXPECT_EQ(forms[0]->getColor(), UnitColor::Blue);
    EXPECT_EQ(forms[0]->getSize(), 60);
    EXPECT_EQ(namesOf(forms[0]->getSkills()), Names{"Seven hundred and one."});
    EXPECT_EQ(forms[1]->getName(), "Keeper Unbound");
    EXPECT_EQ(forms[1]->getLevel(), 3);
    EXPECT_EQ(namesOf(forms[1]->getSkills()), (Names{"Enough.", "Seven hundred and one."}));
    EXPECT_TRUE(EnemyModel::getEnemies(4, 1, 9).empty());
}

TEST_F(EnemyModelTest, WhoTheMasterDataLackStaysAway) {
    // The columns are seq_no, character_id, level and speed. Number 1 asks for level 99, which the
    // golem doesn't have, and number 3 has no character at all, so number 2 is the one who comes.
    for (const char* row : {"1, 110, 99, 1", "2, 110, 2, 2", "3, 0, 1, 3"})
        ASSERT_TRUE(
            db()->exec("INSERT INTO mst.enemy_habitats (quest_id, stage_id, floor_id, seq_no, "
                       "character_id, level, speed) VALUES (900, 1, 1, " +
                       std::string(row) + ")"));
    // The columns are seq_no, state_no, character_id and level. The first row goes with the absent
    // enemy 1, and 777 is unknown and is skipped. Enemy 2 is left with his own level 2, then state
    // 2 with level 2 and state 3 with level 1.
    for (const char* row : {"1, 1, 101, 1", "2, 2, 101, 2", "2, 1, 777, 1", "2, 3, 103, 1"})
        ASSERT_TRUE(
            db()->exec("INSERT INTO mst.enemy_habitat_states (quest_id, stage_id, floor_id, seq_no, "
                       "state_no, character_id, level) VALUES (900, 1, 1, " +
                       std::string(row) + ")"));
    const auto enemies = EnemyModel::getEnemies(900, 1, 1);
    ASSERT_EQ(enemies.size(), 1u);
    EXPECT_EQ(levelsOf(enemies[0]), (std::vector<int>{2, 2, 1}));
    // The missing level is the last thing logged: the row with character 0, further on in the
    // order, is passed over without a word.
    EXPECT_EQ(engine::recentLogLines().back(),
              "EnemyModel: enemy_habitats 900-1-1: no enemy 110 of level 99");
}

TEST_F(EnemyModelTest, LevelsAreExactOrTheNextAbove) {
    // With levels 1 to 10, asking for -1 finds 1 as the next above, and 4 finds itself. Above 11
    // there is nothing, so selectValues returns false and the enemy has no form.
    const struct {
        int level;
        std::vector<int> found;
    } cases[] = {{-1, {1}}, {4, {4}}, {11, {}}};
    for (const auto& row : cases) {
        EnemyModel* enemy = EnemyModel::create();
        EXPECT_EQ(enemy->selectValues(db(), 110, row.level), !row.found.empty());
        EXPECT_EQ(levelsOf(enemy), row.found);
    }
    EXPECT_FALSE(EnemyModel::create(1)) << "a fox is no enemy";
    // A raid enemy whose level can't be found isn't created at all, while one made without
    // arguments exists but has no state.
    EXPECT_FALSE(RaidEnemyModel::create(110, 11));
    EXPECT_EQ(RaidEnemyModel::create(110, 10)->getRaidStateModel()->getHp(), 18000);
    EXPECT_FALSE(RaidEnemyModel::create()->getRaidStateModel());
}

TEST_F(EnemyModelTest, TheServerChoosesWhoFights) {
    // The keys are floor numbers, and the result is sorted by them although floor 2 stands first
    // in the text. A floor keeps its place even if nobody on it is an enemy.
    const auto floors = readFloors(read(R"({
        "2": [{"states": [{"character_id": 1, "level": 1}]}, {"drop_bits": 9}],
        "1": [{"drop_bits": 7, "drop_unit_rare": 2, "states": [
            {"character_id": 110, "level": 3, "speed": 3, "skill_set_id": 2},
            {"character_id": 110, "level": 99, "hp_coefficient": 0.5, "attack_coefficient": null}]}]})"));
    ASSERT_EQ(floors.size(), 2u);
    EXPECT_TRUE(floors[1].empty()) << "neither is an enemy";
    ASSERT_EQ(floors[0].size(), 1u);
    EnemyModel* enemy = floors[0][0];
    EXPECT_EQ(enemy->getDropBits(), 7);
    EXPECT_EQ(enemy->getDropUnitRarity(), 2);
    const auto& forms = enemy->getSoulList();
    EXPECT_EQ(levelsOf(enemy), (std::vector<int>{3, 3})) << "the first stands in for the unknown one";
    EXPECT_EQ(forms[0]->getHp(), 6333);
    EXPECT_EQ(forms[0]->getSpeed(), 3);
    EXPECT_EQ(namesOf(forms[0]->getSkills()), (Names{"Halt.", "... down."}));
    EXPECT_EQ(forms[1]->getSpeed(), 0);
    EXPECT_FLOAT_EQ(forms[1]->getHpCoefficient(), 0.5);
    EXPECT_FLOAT_EQ(forms[1]->getAttackCoefficient(), 1);
    EXPECT_TRUE(forms[1]->getSkills().empty());
}

TEST_F(EnemyModelTest, ASkillsTargetIsOneOfFour) {
    // The third number lands in one place, chosen by the first two. An invoke_times of 0 means the
    // own death and wins over first_time: "0, 1, 7" gives 7 there, yet the skill still counts as a
    // first-time one. NULL isn't 0, so "NULL, 3, 5" goes on to first_time 3, the neighbour.
    const struct {
        const char* trigger;  // invoke_times, first_time, neighbor_dead_id
        bool isFirstTime;
        std::vector<int> targets;  // own death, first turn, somebody who is there, a neighbour's death
    } cases[] = {
        {"0, 1, 7", true, {7, -1, -1, -1}},         {"3, 1, 7", true, {-1, 7, -1, -1}},
        {"3, 2, 5", false, {-1, -1, 5, -1}},        {"NULL, 3, 5", false, {-1, -1, -1, 5}},
        {"NULL, 0, NULL", false, {-1, -1, -1, -1}},
    };
    ASSERT_TRUE(db()->exec("INSERT INTO mst.enemy_skills VALUES (900, '[effect:rush]', 3)"));
    ASSERT_TRUE(
        db()->exec("INSERT INTO mst.enemy_skill_sets (skill_set_id, skill_id, skill_trigger_id) "
                   "VALUES (900, 900, 900)"));
    for (const auto& row : cases) {
        // The skill set keeps pointing to trigger 900, so each case replaces that row. Without the
        // DELETE the row before would still be there.
        ASSERT_TRUE(db()->exec("DELETE FROM mst.enemy_skill_triggers WHERE skill_trigger_id = 900"));
        ASSERT_TRUE(
            db()->exec("INSERT INTO mst.enemy_skill_triggers (skill_trigger_id, invoke_times, first_time, "
                       "neighbor_dead_id) VALUES (900, " +
                       std::string(row.trigger) + ")"));
        // A skill can be asked for by itself or through its set; both ways have to read the
        // trigger alike.
        for (EnemySkillModel* skill :
             {EnemySkillModel::create(900LL), EnemySkillModel::getSkills(900).front()}) {
            EXPECT_EQ(skill->isInvokeFirstTime(), row.isFirstTime) << row.trigger;
            EXPECT_EQ((std::vector<int>{skill->getInvokeOwnDeadTargetId(), skill->getInvokeFirstTargetId(),
                                        skill->getInvokeAntiTarget(), skill->getInvokeNeighborDeadId()}),
                      row.targets)
                << row.trigger;
        }
    }
}

TEST_F(EnemyModelTest, OlderMasterDataKeepASkillsTextsInOnePlace) {
    EnemySkillModel* wall = EnemySkillModel::getSkills(2).back();
    EXPECT_EQ(wall->getName(), "... down.");
    EXPECT_FLOAT_EQ(wall->getNameTime(), 1.5);
    EXPECT_EQ(wall->getTitle(), "");
    EXPECT_EQ(wall->getAttentionType(), EnemySkillModel::AttentionType::Danger);
    EXPECT_EQ(wall->getInvokeUpperHpRate(), 50);
    EXPECT_EQ(wall->getInvokeEveryTimeCount(), 3);

    // It has a name so that it lasts to the end of the test and covers the DELETE; an unnamed one
    // would end on this line.
    const Quorvane::Transaction takenBack;
    ASSERT_TRUE(db()->exec("DELETE FROM mst.enemy_skill_comments_i18n"));
    // Read again, since the skill from above already holds its texts. Now one text serves as both
    // name and title, and the name's time is -1 because the older place has none. The trigger's
    // numbers don't depend on the texts.
    wall = EnemySkillModel::getSkills(2).back();
    EXPECT_EQ(wall->getName(), "Falling Wall");
    EXPECT_EQ(wall->getTitle(), "Falling Wall");
    EXPECT_EQ(wall->getDescription(), "Strikes every unit.");
    EXPECT_FLOAT_EQ(wall->getNameTime(), -1);
    EXPECT_EQ(wall->getInvokeEveryTimeCount(), 3);
}

}  // namespace
