/*
 * Checks the sample master data as a whole, partly by SQL on the mst schema and partly through the
 * models that the game reads it with. The suite loads the masters once and its tests share them,
 * so whatever a test switches, such as the language or the designed time, it has to switch back.
 * SQL checks mostly search for offending rows and expect none, while model checks walk through
 * every quest, unit, enemy or mission and look for gaps. The last tests run the build_masterdata
 * tool as a separate process, to change the data and to see bad input refused, and then look for
 * texts left untranslated.
 */
#include "Classes/models/Enemy/EnemyModel.h"
#include "Classes/models/Enemy/EnemyStateModel.h"
#include "Classes/models/Gacha/GachaBadgeModel.h"
#include "Classes/models/Gacha/GachaVoiceModel.h"
#include "Classes/models/Home/EventInformationModel.h"
#include "Classes/models/Home/EventUiModel.h"
#include "Classes/models/Home/ScratchModel.h"
#include "Classes/models/Mission/MissionCategory.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Resource/AssetScheduleModel.h"
#include "Classes/models/Storage/Tables.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "tests/support/Database.h"

#include <cstdlib>
#include <regex>
#include <set>

using Quorvane::File;
using Rows = std::vector<Quorvane::SQLiteManager::Row>;

namespace {

class SampleMasters : public Database {
protected:
    // Hides the function of the same name in Database, so that one has to be called by hand, and
    // first: the tables need its connection.
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        ASSERT_TRUE(Tables::createCacheTables());
        useSampleMasters();
    }
    static Rows query(const std::string& sql) { return db()->getValuesForKeys(sql); }
};

}  // namespace

TEST_F(SampleMasters, HoldEveryTable) {
    EXPECT_FALSE(Tables::isBroken());
    // The number is exact, so adding or removing a master table means changing it here.
    EXPECT_EQ(query("SELECT name FROM mst.sqlite_master WHERE type = 'table'").size(), 235u);
    engine::RefPtr<PlayerModel> player = PlayerModel::create();
    player->setRank(9);  // one of the rows between
    EXPECT_EQ(player->getEnergyMax(), 28);
    EXPECT_EQ(player->getRankExperienceMax(), 900);
}

TEST_F(SampleMasters, NameOnlyWhatExists) {
    // Each row demands that every value of column in table also occurs in targetColumn of target.
    // A column may be any SQL expression. Keys of several parts are joined with "-", because
    // without it quest 1 stage 12 and quest 11 stage 2 would both read "112". CASE and nullif turn
    // values that are not item codes into NULL, which takes them out of the check.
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
        {"gacha_elements",
         "CASE WHEN use_item LIKE '%polygon' OR use_item = 'link' THEN NULL ELSE use_item END", "items",
         "item_code"},
        {"stage_pays", "nullif(pay_type, 'polygon')", "items", "item_code"},
        {"items", "item_id", "items_i18n", "item_id"},
        {"quests", "quest_id", "quests_i18n", "quest_id"},
        {"quests", "quest_id", "quest_schedules", "quest_id"},
        {"stages", "quest_id || '-' || stage_id", "stages_i18n", "quest_id || '-' || stage_id"},
        {"stages", "stage_difficulty_id", "stage_difficulties", "stage_difficulty_id"},
        {"unlock_contents", "quest_id || '-' || stage_id", "stages", "quest_id || '-' || stage_id"},
        {"recommend_stages", "quest_id || '-' || stage_id", "stages", "quest_id || '-' || stage_id"},
        {"multiple_unit_skills", "unit_skill_id", "unit_skills", "unit_skill_id"},
        {"unit_potential_groups", "ability_id", "abilities", "ability_id"},
        {"accessors", "ability_id", "abilities", "ability_id"},
        {"accessor_drops", "accessor_id", "accessors", "accessor_id"},
    };
    for (const auto& row : references) {
        // NULL NOT IN (...) is NULL and not true, so rows whose optional reference is empty are
        // not reported.
        std::string missing = std::string(row.column) + " FROM mst." + row.table + " WHERE " + row.column +
                              " NOT IN (SELECT " + row.targetColumn + " FROM mst." + row.target + ")";
        EXPECT_EQ(query("SELECT " + missing), Rows{}) << missing;
        // A failing query gives no rows either, so a misspelt table or column would pass as
        // "nothing missing" without this line.
        EXPECT_EQ(db()->getLastErrorCode(), 0) << db()->getLastErrMsg();
    }
}

TEST_F(SampleMasters, PutNoMoreOnAFloorThanItHolds) {
    // Adds up size times count of the enemies on each floor: two of size 2 and one of size 1 need
    // a total_size_max of at least 5. Their number must lie between 1 and 5. Floors without
    // enemies drop out of the join and are caught by the references from floors to enemy_habitats
    // above.
    EXPECT_EQ(
        query("SELECT a.quest_id, a.stage_id, a.floor_id FROM mst.floors a JOIN mst.enemy_habitats b ON "
              "a.quest_id = b.quest_id AND a.stage_id = b.stage_id AND a.floor_id = b.floor_id JOIN "
              "mst.enemies c ON b.character_id = c.character_id GROUP BY a.quest_id, a.stage_id, a.floor_id "
              "HAVING sum(c.size * b.fix_count) > a.total_size_max OR sum(b.fix_count) NOT BETWEEN 1 AND 5"),
        Rows{});
}

TEST_F(SampleMasters, MakeEveryQuestWithItsStagesAndEnemies) {
    // Collects the distinct types, so that the check at the end shows the samples cover at least
    // ten kinds of quest and not one kind many times.
    std::set<QuestType> types;
    for (const auto& quest : query("SELECT quest_id FROM mst.quests")) {
        const int id = std::stoi(quest[0]);
        AreaModel* area = AreaModel::create(id);
        // ASSERT and not EXPECT, as the next lines use the pointer.
        ASSERT_TRUE(area) << "quest " << id;
        EXPECT_FALSE(area->getName().empty() || area->getDescription().empty()) << "quest " << id;
        types.insert(area->getType());
        const auto stages = StageModel::getStages(id);
        EXPECT_FALSE(stages.empty()) << "quest " << id;
        for (StageModel* stage : stages) {
            const std::string place = quest[0] + "-" + std::to_string(stage->getStageId());
            EXPECT_FALSE(stage->getName().empty()) << place;
            EXPECT_NE(stage->getQuestDifficulty(), QuestDifficulty::Undefined) << place;
            const auto enemies = EnemyModel::getEnemies(id, stage->getStageId(), 1);
            ASSERT_FALSE(enemies.empty()) << place;
            for (EnemyModel* enemy : enemies) EXPECT_FALSE(enemy->getSoulList().empty()) << place;
        }
    }
    EXPECT_GE(types.size(), 10u);
}

// What players would see as an empty line or a grey square
TEST_F(SampleMasters, LeaveNothingEmptyForTheirReaders) {
    for (const auto& row : query("SELECT character_id FROM mst.units")) {
        const int id = std::stoi(row[0]);
        UnitModel* unit = UnitModel::createFromId(id);
        ASSERT_TRUE(unit) << "unit " << id;
        EXPECT_TRUE(!unit->getName().empty() && !unit->getFlavorText().empty() &&
                    !unit->getTypeName().empty() && !unit->getTribeName().empty())
            << "unit " << id;
        // Units are made at their default level above. This asks for the highest one, where a
        // level table that is too short would show.
        EXPECT_TRUE(UnitModel::createFromId(id, unit->getLevelMax()))
            << "unit " << id << " at its last level";
        SkillModel* skill = unit->getSkill();
        // A unit may have no skill, but a skill that exists must have a description.
        EXPECT_TRUE(!skill || !skill->getDescription().empty()) << "unit " << id;
        for (AbilityModel* ability : unit->getAbilities()) EXPECT_NE(ability->getName(), "") << "unit " << id;
    }
    for (const auto& row : query("SELECT character_id FROM mst.enemies")) {
        EnemyModel* enemy = EnemyModel::create(std::stoi(row[0]));
        // The list has to be known as filled before front() is called below, which is undefined on
        // an empty one.
        ASSERT_TRUE(enemy && !enemy->getSoulList().empty()) << "enemy " << row[0];
        EXPECT_NE(enemy->getSoulList().front()->getName(), "") << "enemy " << row[0];
    }
    // UNION drops duplicates, so a picture named by several tables is looked up once.
    const auto pictures = query(
        "SELECT image_filename FROM mst.items_i18n UNION SELECT image_filename FROM mst.weekly_quests UNION "
        "SELECT image_filename FROM mst.quest_top_specials_i18n UNION SELECT quest_type_banner_filename FROM "
        "mst.quest_top_specials_i18n UNION SELECT image_filename FROM mst.quest_top_dailies_i18n UNION "
        "SELECT image_filename FROM mst.quest_top_stories_i18n UNION SELECT image_filename FROM "
        "mst.accessors_i18n "
        "UNION SELECT small_image_filename FROM mst.accessors_i18n UNION SELECT image_filename FROM "
        "mst.event_quests UNION SELECT image_filename FROM mst.lock_quest_types_i18n UNION SELECT "
        "image_filename FROM mst.story_quest_chapters_i18n UNION SELECT background_image_filename FROM "
        "mst.story_quest_chapters_i18n UNION SELECT image_filename FROM mst.guidance_pages_i18n UNION SELECT "
        "image_filename FROM mst.quest_top_events_i18n UNION SELECT image_filename FROM mst.mypage_banners "
        "UNION "
        "SELECT image_filename FROM mst.jukebox_tunes UNION SELECT icon_filename FROM mst.chat_stamps");
    // One wrong column name makes the whole query fail and return nothing, and the loop below
    // would then check nothing and pass.
    EXPECT_GT(pictures.size(), 30u);
    for (const auto& row : pictures) {
        // An empty name means that there is no picture and is allowed; a name without its file is
        // not.
        EXPECT_TRUE(row[0].empty() || File::isExist(AppBox::assetsFolder() + "/Others/" + row[0])) << row[0];
    }
    for (const auto& row : query("SELECT character_id FROM mst.characters")) {
        // Four digits with leading zeros: character 7 becomes "/Units/UnitThumb0007.png", which
        // takes 25 of the 40 bytes with its terminator.
        char name[40];
        std::snprintf(name, sizeof name, "/Units/UnitThumb%04d.png", std::stoi(row[0]));
        EXPECT_TRUE(File::isExist(AppBox::assetsFolder() + name)) << name;
    }
}

TEST_F(SampleMasters, PayForEveryMission) {
    // These arguments must not narrow the list, because the sum at the end is compared with all
    // missions of the three tables.
    for (auto* category : MissionModel::Category::getCategories(-1, MissionCategoryType::None)) {
        EXPECT_NE(category->getTitle(), "") << "category " << category->getId();
        EXPECT_FALSE(category->getAllStateMissions().empty()) << category->getTitle();
        for (MissionModel* mission : category->getAllStateMissions()) {
            EXPECT_NE(mission->getMessage(), "") << "mission " << mission->getMissionId();
            // A title or at least one achievement is enough for a mission to be named; only the
            // lack of both is a failure.
            EXPECT_FALSE(mission->getTitle().empty() && mission->getAchievements().empty())
                << "mission " << mission->getMissionId() << " has no name";
            EXPECT_NE(mission->getAchievementCriterionType(), AchievementCriterionType::None)
                << mission->getTitle();
        }
    }
    // Counted directly in the tables, without the models. A mission that the models leave out
    // makes the sum of the lists smaller than this number.
    const auto missions = query(
        "SELECT (SELECT count(*) FROM mst.missions) + (SELECT count(*) FROM "
        "mst.daily_missions) + (SELECT count(*) FROM mst.weekly_missions)");
    std::size_t paid = 0;
    for (auto* category : MissionModel::Category::getCategories(-1, MissionCategoryType::None))
        paid += category->getAllStateMissions().size();
    // Query results are texts, so the sum is turned into one before comparing.
    EXPECT_EQ(std::to_string(paid), missions[0][0]) << "those without a reward are in no list";
}

TEST_F(SampleMasters, TellTheConstantsThatTheGameNames) {
    auto* application = Quorvane::MyBase::application();
    // Fills the constants that the rest of the test reads, so nothing below makes sense if it
    // fails.
    ASSERT_TRUE(application->loadMasters());
    for (const char* name :
         {"LIMITBREAK_MAX_EXTENSION", "TUTORIAL_LOCK_QUEST_STAGE_ID", "RECHARGE_RAID_TICKETS_COST",
          "RECHARGE_RAID_BOOSTS_COST", "BEGINNERS_BONUS_RANK_MAX", "TUTORIAL_ACCESSOR_QUEST_ID",
          "TUTORIAL_MISSION_GACHA_ID", "RANKING_QUEST_DAMAGE_LIMIT", "FOLDER_SIZE_MAX",
          "FRIEND_EXPANDED_SIZE_MAX", "RECEIVE_GIFTS_COLLECTIVELY_MAX", "GHOST_SELLING_BUG_COEFFICIENT",
          "DATA_MIGRATION_KOREA", "BILING_STOP_KR", "PROMOTION_PACK_LOW_GOOG", "PROMOTION_PACK_HIGH_GOOG"}) {
        // Looks for the name itself, because a getter with a default value would hide that a
        // constant is missing.
        EXPECT_EQ(application->getConstants().count(name), 1u) << name;
    }
    // Quest and stage joined by a hyphen, in the same form as the joined keys in the reference
    // checks.
    EXPECT_EQ(application->getConstantAsString("TUTORIAL_LOCK_QUEST_STAGE_ID", ""), "2-1");
    EXPECT_FALSE(engine::lookup(application->getConstants(), "BILING_STOP_KR").asBool());
}

TEST_F(SampleMasters, OpenSomethingNextWeek) {
    // Quest 6 carries a date that depends on when the masters were built, so its day of the week
    // and its distance from now are checked, not a fixed date.
    const auto day = query("SELECT start_date FROM mst.quest_schedules WHERE quest_id = 6")[0][0];
    const auto start = Quorvane::DateTime::fromString(day);
    // The date takes the first 10 characters, so this is the time of day and must be midnight.
    EXPECT_EQ(day.substr(10), " 00:00:00");
    EXPECT_EQ(start.getDayOfWeek(), Quorvane::DayOfWeek::Monday) << day;
    const auto now = Quorvane::DateTime::now(false);  // the build may have been on Sunday evening
    // The hour of grace covers a build at 23:50 on Sunday tested at 00:10 on Monday, when the
    // start is already ten minutes past.
    EXPECT_TRUE(start > now.addHours(-1) && start <= now.addDays(7)) << day;
}

// Each has a reader that finds nothing where a date or a language is missing.
TEST_F(SampleMasters, DressTheTitleAndTheHomeScreen) {
    EXPECT_FALSE(EventInformationModel::getExternalContents().empty());
    EXPECT_FALSE(GachaBadgeModel::getAvailableGachaBadges().empty());
    ScratchModel* card = ScratchModel::createFromDate();
    ASSERT_TRUE(card);
    // The name is a pattern whose %d is still to be filled with a number; without it each button
    // would show the same picture.
    EXPECT_NE(card->getButtonImageFileName().find("%d"), std::string::npos);

    // Gathers title calls and gacha voices in one set, so a sound named twice counts once, and at
    // least two different ones must remain.
    std::set<std::string> sounds;
    for (auto* call : AssetScheduleModel::getAvailableAssets(AssetScheduleModel::Type::TitleCall))
        sounds.insert(call->getFilename());
    for (auto* voice : GachaVoiceModel::getAvailableGachaVoices(1, 1)) sounds.insert(voice->getFilename());
    EXPECT_GE(sounds.size(), 2u);
    auto* audio = Quorvane::AudioManager::getInstance();
    // The bank has to be loaded before its sounds can be asked for.
    ASSERT_TRUE(audio->loadDefaultBank());
    for (const std::string& sound : sounds) EXPECT_TRUE(audio->isDefaultCkSound(sound)) << sound;

    const auto day = query("SELECT start_date FROM mst.mypage_ui_settings")[0][0];
    // Moves the clock to the first moment of the setting, so the result does not depend on the day
    // the test runs.
    Quorvane::DateTime::setDesignedTime(day);
    auto* weekend = EventUiModel::createForLimitedUi();
    ASSERT_TRUE(weekend);
    EXPECT_TRUE(File::isExist(AppBox::assetsFolder() + "/Others/" + weekend->getMypageQuestButtonName()));
    // A moment outside the period, when there must be no limited screen at all.
    Quorvane::DateTime::setDesignedTime("2020-01-10 12:00:00");
    EXPECT_FALSE(EventUiModel::createForLimitedUi());
    // The designed time is shared by the whole process, so it must not stay at the date above for
    // later tests.
    Quorvane::DateTime::setDesignedTime("");
}

TEST_F(SampleMasters, ChangeByAnArchiveOfTheTool) {
    // Written as a plain script that the tool packs, so this also checks that the tool and
    // applyDiffs() agree on the layout of an archive.
    std::string sql = app->write("changes.sql", "UPDATE units SET cost = 5 WHERE character_id = 1;\n");
    std::string archive = app->dataFolder() + "diff_2.zip";
    // An exit status of 0 tells that the tool made the archive; without one, applyDiffs() would
    // have nothing to play.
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
        // The error output goes to a file beside the result, so that the exact message can be
        // compared.
        EXPECT_NE(
            std::system((buildFolder() + "build_masterdata file " + out + " " + rows + " 2> " + out + ".txt")
                            .c_str()),
            0);
        EXPECT_EQ(File::read(out + ".txt"), std::string(row.message) + "\n");
        // A refused input must leave no half-filled database that a later step could take for a
        // finished one.
        EXPECT_FALSE(File::isExist(out));
    }
}

TEST_F(SampleMasters, TellPlayersEverythingInKorean) {
    useSampleMasters("ko");
    // Columns that players do not read as text. The whole name has to match, so "image_filename"
    // is skipped while a column called "title" is checked.
    const std::regex unread("language|market|bonus_type|.*(_id|file_?name|image|banner|url)");
    for (const auto& table : query("SELECT name FROM mst.sqlite_master WHERE name LIKE '%_i18n'")) {
        const std::string from = " FROM mst." + table[0] + " WHERE ";
        EXPECT_TRUE(query("SELECT 1" + from + "language <> 'ko'").empty()) << table[0];
        // Each row of table_info describes one column of the table, with its name in the second
        // field.
        for (const auto& column : query("PRAGMA mst.table_info(" + table[0] + ")")) {
            const std::string& name = column[1];
            if (std::regex_match(name, unread)) continue;
            // Finds texts with two small Latin letters in a row and no Korean syllable. "Start" is
            // reported, while "HP" or "x3" passes, and so does a Korean sentence with an English
            // word in it.
            for (const auto& row : query("SELECT " + name + from + name + " GLOB '*[a-z][a-z]*' AND " + name +
                                         " NOT GLOB '*[가-힣]*'")) {
                // Records the failure and goes on, so one run lists all the texts that still need
                // a translation.
                ADD_FAILURE() << table[0] << "." << name << ": " << row[0];
            }
        }
    }
    // Goes back to the default masters, as the tests of the suite share them.
    useSampleMasters();
}
