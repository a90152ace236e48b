/*
 * Checks the lists of files that ImageStore gathers from the game's tables: what the tutorial
 * shows, what is fetched first, which music is valid, and what can be deleted. The tables are made
 * by hand with a few columns each, and the time is fixed in the middle of June 2017, so that
 * schedules are over, running or still to come. The rows for gachas and schedules are inserted
 * once and serve both tests, which add their own rows to them. Results are compared as sets of
 * paths relative to the download folder.
 */
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Files.h"
#include "tests/support/Database.h"
#include "tests/support/WavFile.h"

using Quorvane::DateTime;

namespace {

using Names = std::set<std::string>;

class ResourceListsTest : public Database {
protected:
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        // SQLite accepts columns without a type, so just the names are given. In the rows below a
        // valid_flg of 3 marks a valid entry and 2 one to be passed over.
        run({"CREATE TABLE usr.folders (character_id)",
             "CREATE TABLE mst.units (character_id, unit_skill_id, crash_skill_id)",
             "CREATE TABLE mst.characters (character_id, valid_flg)",
             "CREATE TABLE mst.unit_skills (unit_skill_id, effect_param, valid_flg)",
             "CREATE TABLE mst.crash_skills (crash_skill_id, effect_param, valid_flg)",
             "CREATE TABLE mst.stages (quest_id, background, bgm, bgm_boss, bgm_boss_last, valid_flg)",
             "CREATE TABLE mst.quests (quest_id, quest_type, valid_flg)",
             "CREATE TABLE mst.quest_schedules (quest_schedule_id, quest_id, start_date, end_date)",
             "CREATE TABLE mst.enemy_habitats (character_id, quest_id, skill_set_id)",
             "CREATE TABLE mst.enemy_skill_sets (skill_set_id, skill_id)",
             "CREATE TABLE mst.enemy_skills (enemy_skill_id, effect_param, valid_flg)",
             "CREATE TABLE mst.gachas (gacha_id, gacha_element_id, valid_flg)",
             "CREATE TABLE mst.gachas_i18n (gacha_id, language, image_filename)",
             "CREATE TABLE mst.gacha_layouts (gacha_id, gacha_schedule_id)",
             "CREATE TABLE mst.gacha_schedules (gacha_schedule_id, start_date, end_date)",
             "CREATE TABLE mst.gacha_elements (gacha_element_id, gacha_pattern, draw_time)",
             "CREATE TABLE mst.gacha_elements_i18n (gacha_element_id, gacha_pattern, draw_time, language, "
             "campaign_image)",
             "CREATE TABLE mst.asset_schedules (filename, type, end_date)",
             "CREATE TABLE mst.mypage_banners (image_filename, quest_schedule_id, gacha_schedule_id)",
             "CREATE TABLE mst.daily_login_limited_bonuses_i18n (image_filename, language)"});
        // Schedule 1 is over, 2 goes on, 3 comes. Gacha 1 was there twice; gacha 2 is over.
        DateTime::setDesignedTime("2017-06-15 12:00:00");
        // Gacha 1 belongs to schedules 1 and 2, so it is still running although its first time is
        // over. Gacha 3 is in the running schedule 2 as well, but its flag of 2 keeps it out.
        // Element 10 has a campaign image for two patterns, of which only pattern 1 matches its
        // row in gacha_elements.
        run(
            {"INSERT INTO mst.gacha_schedules VALUES (1, '2017-05-01 00:00:00', '2017-06-14 00:00:00'), "
             "(2, '2017-06-01 00:00:00', '2017-07-01 00:00:00'), "
             "(3, '2017-07-01 00:00:00', '2017-08-01 00:00:00')",
             "INSERT INTO mst.quest_schedules VALUES (1, 1, '2017-05-01 00:00:00', '2017-06-14 00:00:00'), "
             "(2, 2, '2017-06-01 00:00:00', '2017-07-01 00:00:00')",
             "INSERT INTO mst.gachas VALUES (1, 10, 3), (2, 20, 3), (3, 30, 2)",
             "INSERT INTO mst.gachas_i18n VALUES (1, 'en', 'now.png'), (1, 'ko', 'now_ko.png'), "
             "(2, 'en', 'over.png'), (3, 'en', 'invalid.png')",
             "INSERT INTO mst.gacha_layouts VALUES (1, 1), (1, 2), (2, 1), (3, 2)",
             "INSERT INTO mst.gacha_elements VALUES (10, 1, 1), (20, 1, 1)",
             "INSERT INTO mst.gacha_elements_i18n VALUES (10, 1, 1, 'en', 'campaign_now.png'), "
             "(10, 2, 1, 'en', 'other_pattern.png'), (20, 1, 1, 'en', 'campaign_over.png')"});
    }
    static void TearDownTestSuite() {
        // The designed time is static and would otherwise still hold in the suites that follow.
        DateTime::setDesignedTime("");
        Database::TearDownTestSuite();
    }

    // The first statement that fails ends the run, as later ones may need its table. ASSERT_TRUE
    // returns from this function, which therefore has to be void.
    static void run(const std::vector<const char*>& statements) {
        for (const char* sql : statements) {
            ASSERT_TRUE(db()->exec(sql)) << sql << ": " << db()->getLastErrMsg();
        }
    }
    // Without the folder of the downloads.
    static Names names(const Names& paths) {
        const std::string root = engine::Files::cachesPath() + "images/";
        Names result;
        for (const std::string& path : paths) {
            // Only a path that starts with the root is shortened: root + "Others/now.png" becomes
            // "Others/now.png". Others stay whole, so a file expected in the download folder can't
            // be told here from a bare name.
            result.insert(path.compare(0, root.size(), root) == 0 ? path.substr(root.size()) : path);
        }
        return result;
    }
};

}  // namespace

TEST_F(ResourceListsTest, TheTutorialHasAllThatItShows) {
    // Quest 1 is the tutorial. Its valid stage gives background 3 and music 1, 2 and 0, where 0
    // still makes a file name; the stage with background 4 is not valid. Enemy 90 reaches skills
    // 50 and 51 through set 5, but only 50 is valid, which adds background 7 and not 8. Enemy 91
    // has no set and still needs its three pictures. Skill 52 is in no set, so its music isn't
    // part of the tutorial.
    run({"INSERT INTO mst.quests VALUES (1, 'tutorial', 3), (2, 'normal', 3)",
         "INSERT INTO mst.stages VALUES (1, 3, 1, 2, 0, 3), (1, 4, 1, 2, 0, 2), (2, 8, 8, 8, 8, 3)",
         // A boss with a skill, an enemy without a set, one that has nothing to do with the tutorial.
         "INSERT INTO mst.enemy_habitats VALUES (90, 1, 5), (91, 1, 0), (92, 2, 5)",
         "INSERT INTO mst.enemy_skill_sets VALUES (5, 50), (5, 51)",
         "INSERT INTO mst.enemy_skills VALUES (50, '[effect:set_background, background_id:7]', 3), "
         "(51, '[effect:set_background, background_id:8]', 2), (52, '[effect:play_bgm, bgm_path:BGM/x]', 3)",
         // Unit 7 is owned twice; unit 8's crash skill isn't valid; 620 is one of the fixed ones.
         "INSERT INTO usr.folders VALUES (7), (7), (8)",
         "INSERT INTO mst.units VALUES (7, 70, 71), (8, 70, 72), (9, 70, 71), (620, 70, 73)",
         "INSERT INTO mst.characters VALUES (7, 3), (8, 3), (9, 3), (620, 3)",
         "INSERT INTO mst.unit_skills VALUES (70, '[effect:heal_fix, animation:frozen_wave]', 3)",
         "INSERT INTO mst.crash_skills VALUES (71, '[effect:damage, animation:crash_panel_reduce01]', 3), "
         "(72, '', 2), (73, '[effect:sleep, animation:enemy_sleep],[animation:unknown]', 3)",
         "INSERT INTO mst.mypage_banners VALUES ('home_over.png', 1, 2), ('home_now.png', 0, 2), "
         "('home_later.png', 0, 3), ('home_never.png', 0, 0)",
         "INSERT INTO mst.daily_login_limited_bonuses_i18n VALUES ('login.png', 'en'), (NULL, 'en')"});
    // Unit 7 comes with its pictures and the effect of skill 70. Unit 8 is missing altogether
    // because of its crash skill, and unit 9 because nobody owns it. Animations without a known
    // file, such as "unknown", add nothing. Among the banners home_over.png is left out although
    // its gacha is running, because its quest schedule is over; home_later.png hasn't begun, and
    // home_never.png has no schedule at all. The login row without a file name is skipped.
    EXPECT_EQ(names(ImageStore::getTutorialResources()), (Names{"humpty_gacha",
                                                                "BGM/cloud.ckb",
                                                                "BGM/cloud_2.ckb",
                                                                "Background/Background0003.png",
                                                                "BGM/BattleNormal0001.cks",
                                                                "BGM/BattleBoss0002.cks",
                                                                "BGM/BattleBossLast0000.cks",
                                                                "Units/Unit0090.png",
                                                                "Units/UnitCutin0090.png",
                                                                "Units/UnitThumb0090.png",
                                                                "Units/Unit0091.png",
                                                                "Units/UnitCutin0091.png",
                                                                "Units/UnitThumb0091.png",
                                                                "Background/Background0007.png",
                                                                "Units/Unit0007.png",
                                                                "Units/UnitCutin0007.png",
                                                                "Units/UnitThumb0007.png",
                                                                "SKL_FROZEN_WAVE",
                                                                "Units/Unit0620.png",
                                                                "Units/UnitCutin0620.png",
                                                                "Units/UnitThumb0620.png",
                                                                "SequenceEffect/skl_sleep",
                                                                "Others/home_now.png",
                                                                "Others/now.png",
                                                                "Others/campaign_now.png",
                                                                "Others/login.png"}));
    // Here owning a unit is enough, so unit 8 is listed in spite of its crash skill, but only with
    // its thumbnail.
    EXPECT_EQ(names(ImageStore::getPriorResources()),
              (Names{"Units/UnitThumb0007.png", "Units/UnitThumb0008.png"}));

    // Skill 52 names its music as BGM/x without an ending, and the list gives the file written
    // here, BGM/x.cks. The skill counts although no set uses it. The stage music comes from the
    // normal quest 2, and that of the tutorial is not listed.
    app->write("images/BGM/x.cks", wavFile(2000, 1000, 100));
    EXPECT_EQ(names(ImageStore::getValidBGMs()),
              (Names{"BGM/cloud.ckb", "BGM/cloud_2.ckb", "BGM/BattleNormal0008.cks", "BGM/BattleBoss0008.cks",
                     "BGM/BattleBossLast0008.cks", "BGM/x.cks"}));
}

TEST_F(ResourceListsTest, PicturesOfPastEventsCanGo) {
    run(
        {"INSERT INTO mst.asset_schedules VALUES ('Spring/sky.png', 'background', '2017-05-01 00:00:00'), "
         "('Summer/sky.png', 'title', '2017-05-01 00:00:00'), ('Summer/sky.png', 'title', '2017-09-01 "
         "00:00:00'), "
         "('Songs/x.cks', 'bgm', '2017-05-01 00:00:00')"});
    // A folder is listed once its schedule is over, so Spring goes. Summer has a second entry that
    // lasts until September and stays, and Songs stays because music isn't cleared this way. The
    // pictures of gacha 2 go, while those of gacha 1 are kept by its running schedule. The first
    // two names have no row behind them.
    EXPECT_EQ(names(ImageStore::getUnnecessaryResources()),
              (Names{"Other", "others", "Others/over.png", "Others/campaign_over.png", "Spring"}));
}
