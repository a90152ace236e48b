#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Storage/Tables.h"
#include "libs/Quorvane/Storage/File.h"
#include "tests/support/Database.h"

#include <cstdlib>

using Quorvane::File;
using Rows = std::vector<Quorvane::SQLiteManager::Row>;

namespace {

class SampleMasters : public Database {
protected:
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        useSampleMasters();
    }
    static Rows query(const std::string& sql) { return db()->getValuesForKeys(sql); }
};

}  // namespace

TEST_F(SampleMasters, HoldEveryTable) {
    EXPECT_FALSE(Tables::isBroken());
    EXPECT_EQ(query("SELECT name FROM mst.sqlite_master WHERE type = 'table'").size(), 235u);
    engine::RefPtr<PlayerModel> player = PlayerModel::create();
    player->setRank(9);  // one of the rows between
    EXPECT_EQ(player->getEnergyMax(), 28);
    EXPECT_EQ(player->getRankExperienceMax(), 900);
}

TEST_F(SampleMasters, NameOnlyWhatExists) {
    const struct {
        const char *table, *column, *target, *targetColumn;
    } references[] = {
        {"units", "character_id", "characters", "character_id"},
        {"units", "awake_character_id", "units", "character_id"},
        {"units", "base_character_id", "units", "character_id"},
        {"units", "unit_skill_id", "unit_skills", "unit_skill_id"},
        {"units", "crash_skill_id", "crash_skills", "crash_skill_id"},
        {"units", "character_id", "unit_levels", "character_id"},
        {"units", "max_level", "unit_levels", "level"},
        {"unit_abilities", "ability_id", "abilities", "ability_id"},
        {"unit_leader_skills", "leader_skill_id", "leader_skills", "leader_skill_id"},
        {"unit_serifs", "serif_id", "unit_serifs_i18n", "serif_id"},
        {"fork_awake_materials", "material_character_id", "units", "character_id"},
        {"characters", "character_id", "characters_i18n", "character_id"},
        {"characters", "character_type_id", "character_type_i18n", "character_type_id"},
        {"enemies", "character_id", "enemy_levels", "character_id"},
        {"enemies", "skill_set_id", "enemy_skill_sets", "skill_set_id"},
        {"enemy_skill_sets", "skill_id", "enemy_skills", "enemy_skill_id"},
        {"enemy_skill_sets", "skill_trigger_id", "enemy_skill_triggers", "skill_trigger_id"},
        {"quests", "quest_id", "stages", "quest_id"},
        {"stages", "quest_id || '-' || stage_id", "floors", "quest_id || '-' || stage_id"},
        {"floors", "quest_id || '-' || stage_id || '-' || floor_id", "enemy_habitats",
         "quest_id || '-' || stage_id || '-' || floor_id"},
        {"enemy_habitats", "character_id || '-' || level", "enemy_levels", "character_id || '-' || level"},
        {"enemy_habitats", "drop_unit_id", "units", "character_id"},
        {"missions", "achievement_id", "mission_achievement", "achievement_id"},
        {"missions", "achievement_criterion_id", "mission_achievement_criteria", "achievement_criterion_id"},
        {"gachas", "gacha_element_id", "gacha_elements", "gacha_element_id"},
        {"gacha_elements", "use_item", "items", "item_code"},
    };
    for (const auto& row : references) {
        std::string missing = std::string(row.column) + " FROM mst." + row.table + " WHERE " + row.column +
                              " NOT IN (SELECT " + row.targetColumn + " FROM mst." + row.target + ")";
        EXPECT_EQ(query("SELECT " + missing), Rows{}) << missing;
        EXPECT_EQ(db()->getLastErrorCode(), 0) << db()->getLastErrMsg();
    }
}

TEST_F(SampleMasters, ChangeByAnArchiveOfTheTool) {
    std::string sql = app->write("changes.sql", "UPDATE units SET cost = 5 WHERE character_id = 1;\n");
    std::string archive = app->dataFolder() + "diff_2.zip";
    ASSERT_EQ(std::system((buildFolder() + "build_masterdata diff " + archive + " " + sql).c_str()), 0);
    EXPECT_TRUE(db()->applyDiffs());
    EXPECT_EQ(query("SELECT cost FROM mst.units WHERE character_id = 1"), (Rows{{"5"}}));
}

TEST_F(SampleMasters, AreRefusedWithThePlaceOfTheMistake) {
    const struct {
        const char *rows, *message;
    } cases[] = {
        {"[items] item_id | rarity\n1 | 2\n2\n", "rows.txt:3: 1 values for 2 columns"},
        {"[items] item_id\n1\n\n1\n", "rows.txt:4: UNIQUE constraint failed: items.item_id"},
        {"[items] colour\nred\n", "rows.txt:2: table items has no column named colour"},
        {"[items] item_id\n3\n..\n1\n", "rows.txt:4: \"..\" needs a number that grows"},
    };
    for (const auto& row : cases) {
        std::string rows = app->write("rows.txt", row.rows), out = app->dataFolder() + "out.db";
        EXPECT_NE(
            std::system((buildFolder() + "build_masterdata file " + out + " " + rows + " 2> " + out + ".txt")
                            .c_str()),
            0);
        EXPECT_EQ(File::read(out + ".txt"), std::string(row.message) + "\n");
        EXPECT_FALSE(File::isExist(out));
    }
}
