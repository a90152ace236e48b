// The lists of what is worth downloading, by the master data and the player's units.
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/Skill/SkillEffects.h"
#include "Classes/models/Unit/Skill/SkillParserBase.h"
#include "libs/Quorvane/Resource/DownloadedFiles.h"
#include "libs/Quorvane/Storage/Path.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/SettingsStore.h"

#include <cstdlib>
#include <unordered_set>

using Battle::SkillParserBase;
using Quorvane::DateTime;
using Quorvane::Path;
using Quorvane::SQLiteManager;

namespace {

using Paths = std::set<std::string>;

constexpr int kValid = 3;  // the least "valid_flg" of a row that counts
constexpr const char* kTutorial = "tutorial";
// Each has its own placeholder, ?4 and ?5, in the last unit query of getTutorialResources; a third
// number would need one there too.
constexpr int kFixedUnits[] = {55, 620};  // the tutorial shows them

std::vector<SQLiteManager::Row> query(const std::string& sql, const ValueVector& values = {}) {
    return SQLiteManager::getInstance()->getValuesForKeys(sql, values);
}

// Text that doesn't begin with a number gives 0, while "0012" gives 12, so leading zeros make no
// difference to the paths.
int number(const std::string& text) {
    return std::atoi(text.c_str());
}

std::string language() {
    return engine::SettingsStore::getString("CurrentLanguage", "en");
}

// A missing key gives "", so blocks can be compared with an expected value without a test for the
// key first.
std::string valueOf(const SkillParserBase::Block& block, const char* key) {
    auto found = block.find(key);
    return found == block.end() ? "" : found->second;
}

// Reads only the first column, so each query passed here must select the file name first. Names
// that come up twice merge in the set.
void addImages(Paths& paths, const std::vector<SQLiteManager::Row>& rows) {
    for (const auto& row : rows) paths.insert(ImageStore::getImagePath(row[0]));
}

void addSoundBanks(Paths& paths) {
    paths.insert(ImageStore::getSoundEffectPath("cloud.ckb"));
    paths.insert(ImageStore::getSoundEffectPath("cloud_2.ckb"));
}

// Of a stage: its usual music, that of its boss, and that of the boss's last stand.
void addBattleMusic(Paths& paths, const std::string& usual, const std::string& boss,
                    const std::string& last) {
    // The columns hold numbers as text: "12" becomes "BGM/BattleNormal0012.cks". Stages that share
    // music add the same path, which the set keeps once.
    paths.insert(ImageStore::getNormalBattleBgmPath(number(usual)));
    paths.insert(ImageStore::getBossBattleBgmPath(number(boss)));
    paths.insert(ImageStore::getBossLastBattleBgmPath(number(last)));
}

// Banners and pictures of gachas, with their schedules as s.
const std::string kGachaBanners =
    "SELECT a.image_filename FROM mst.gachas_i18n a JOIN mst.gachas g ON a.gacha_id = g.gacha_id "
    "JOIN mst.gacha_layouts l ON g.gacha_id = l.gacha_id "
    "JOIN mst.gacha_schedules s ON l.gacha_schedule_id = s.gacha_schedule_id "
    "WHERE a.language = ?1 AND g.valid_flg >= ?2 ";
// Uses the aliases a and s and the values ?1 and ?2 just as the query above does, and ends in a
// space too. The same kind of condition and the same values can therefore be put behind either.
const std::string kGachaCampaigns =
    "SELECT a.campaign_image FROM mst.gacha_elements_i18n a JOIN mst.gacha_elements e "
    "ON a.gacha_element_id = e.gacha_element_id AND a.gacha_pattern = e.gacha_pattern "
    "AND a.draw_time = e.draw_time JOIN mst.gachas g ON e.gacha_element_id = g.gacha_element_id "
    "JOIN mst.gacha_layouts l ON g.gacha_id = l.gacha_id "
    "JOIN mst.gacha_schedules s ON l.gacha_schedule_id = s.gacha_schedule_id "
    "WHERE a.language = ?1 AND g.valid_flg >= ?2 ";

// What the tutorial needs of characters and their skills. Many units share skills, many rows a character:
// each is looked at once.
class TutorialCharacters {
public:
    // Keeps a reference to the set, which therefore has to outlive this object.
    explicit TutorialCharacters(Paths& paths) : paths(paths) {}

    void add(const std::string& characterId) {
        int id = number(characterId);
        // The number is remembered rather than the text, so "7" and "0007" count as one character.
        if (!characters.insert(id).second) return;
        // Only the still picture is taken; the frames of the animated unit are not part of the
        // tutorial's list.
        paths.insert(ImageStore::getUnitImagePath(id).front());
        paths.insert(ImageStore::getUnitCutinImagePath(id));
        paths.insert(ImageStore::getUnitThumbImagePath(id));
    }

    void addSkill(const std::string& text) {
        if (!skills.insert(text).second) return;
        for (const std::string& file : getSkillEffectResources(text)) {
            // Adds the folder of the movie, not the movie alone, because its pictures lie beside
            // it. For a file "fx/a.lwf" the path of "fx" goes in.
            paths.insert(Path::getDirectoryPath(ImageStore::getLwfPath(file)));
        }
    }

private:
    // The animations that a skill plays. Its backgrounds join the paths at once.
    std::vector<std::string> getSkillEffectResources(const std::string& text) {
        std::vector<std::string> files;
        for (const auto& block : SkillParserBase::parse(text)) {
            // There is no `else` after this: a block that sets a background can name an animation
            // too, and both are taken.
            if (valueOf(block, "effect") == "set_background") {
                paths.insert(ImageStore::getBackgroundImagePath(number(valueOf(block, "background_id"))));
            }
            const std::string animation = valueOf(block, "animation");
            // Also leaves out blocks without an animation, whose value is "". The chain is asked
            // for only when the named animation has a file; members of the chain without one are
            // passed over below.
            if (fileOfSkillEffect(animation).empty()) continue;
            for (const std::string& id : chainOfSkillEffect(animation)) {
                if (std::string file = fileOfSkillEffect(id); !file.empty()) files.push_back(std::move(file));
            }
        }
        return files;
    }

    Paths& paths;
    std::unordered_set<int> characters;
    std::unordered_set<std::string> skills;
};

}  // namespace

Paths ImageStore::getPriorResources() {
    Paths paths;
    // A character owned several times comes back once. Only thumbnails are listed, whether they
    // are on the device yet or not.
    for (const auto& row : query("SELECT DISTINCT a.character_id FROM usr.folders a")) {
        paths.insert(getUnitThumbImagePath(number(row[0])));
    }
    return paths;
}

Paths ImageStore::getUnnecessaryResources() {
    // The spelling counts: the getters keep their pictures in "Others", which is neither of these
    // two names.
    Paths paths = {Quorvane::DownloadedFiles::pathOf("Other"), Quorvane::DownloadedFiles::pathOf("others")};
    std::string now = DateTime::now(true).toString();
    // The latest end decides for a picture with several schedules. If one ended on 1 May and
    // another ends on 1 June, then on 15 May the maximum is 1 June and the picture stays off the
    // list. A plain WHERE on the end date would list it while it is still in use.
    addImages(paths, query(kGachaBanners + "GROUP BY a.image_filename HAVING MAX(s.end_date) < ?3",
                           {Value(language()), Value(kValid), Value(now)}));
    addImages(paths, query(kGachaCampaigns + "GROUP BY a.campaign_image HAVING MAX(s.end_date) < ?3",
                           {Value(language()), Value(kValid), Value(now)}));
    // Follows the same rule of the latest end, but by file name, and adds the directory's name
    // under the download folder instead of the single file.
    for (const auto& row : query("SELECT a.filename FROM mst.asset_schedules a WHERE a.type IN (?1, ?2) "
                                 "GROUP BY a.filename HAVING MAX(a.end_date) < ?3",
                                 {Value("background"), Value("title"), Value(now)})) {
        paths.insert(Quorvane::DownloadedFiles::pathOf(Path::getDirectoryName(row[0])));
    }
    return paths;
}

Paths ImageStore::getValidBGMs() {
    Paths paths;
    addSoundBanks(paths);
    std::string now = DateTime::now(true).toString();
    // Both ends count as running, so a quest that starts or ends at this very moment is in. The
    // time is bound as text, so its format must sort like the stored dates.
    for (const auto& row : query("SELECT DISTINCT a.bgm, a.bgm_boss, a.bgm_boss_last FROM mst.stages a "
                                 "JOIN mst.quest_schedules b ON a.quest_id = b.quest_id "
                                 "WHERE b.start_date <= ?1 AND b.end_date >= ?2 AND a.valid_flg >= ?3",
                                 {Value(now), Value(now), Value(kValid)})) {
        addBattleMusic(paths, row[0], row[1], row[2]);
    }
    // Skills can switch the music during a battle, so the stages alone don't name every tune. All
    // valid enemy skills are read, whichever quest they belong to.
    for (const auto& row :
         query("SELECT a.effect_param FROM mst.enemy_skills a WHERE a.valid_flg >= ?1", {Value(kValid)})) {
        for (const auto& block : SkillParserBase::parse(row[0])) {
            if (valueOf(block, "effect") == "play_bgm")
                paths.insert(getBattleBgm(valueOf(block, "bgm_path")));
        }
    }
    return paths;
}

Paths ImageStore::getTutorialResources() {
    // This name has no file extension: the whole folder is meant, as with the skills' movies.
    Paths paths = {getLwfPath("humpty_gacha")};
    addSoundBanks(paths);
    for (const auto& row : query("SELECT a.background, a.bgm, a.bgm_boss, a.bgm_boss_last FROM mst.stages a "
                                 "JOIN mst.quests b ON a.quest_id = b.quest_id "
                                 "WHERE a.valid_flg >= ?1 AND b.valid_flg >= ?2 AND b.quest_type = ?3",
                                 {Value(kValid), Value(kValid), Value(kTutorial)})) {
        paths.insert(getBackgroundImagePath(number(row[0])));
        addBattleMusic(paths, row[1], row[2], row[3]);
    }

    // One object serves all three queries below, so a character or skill that is both an enemy's
    // and the player's is handled once.
    TutorialCharacters characters(paths);
    // The test of the skill's flag stands in the ON, not in the WHERE. An enemy with no skill, or
    // only an invalid one, thus keeps its row with '' and its pictures are still listed.
    for (const auto& row : query("SELECT a.character_id, IFNULL(d.effect_param, '') "
                                 "FROM mst.enemy_habitats a "
                                 "JOIN mst.quests b ON a.quest_id = b.quest_id AND b.valid_flg >= ?1 "
                                 "LEFT JOIN mst.enemy_skill_sets c ON a.skill_set_id = c.skill_set_id "
                                 "LEFT JOIN mst.enemy_skills d "
                                 "ON c.skill_id = d.enemy_skill_id AND d.valid_flg >= ?2 "
                                 "WHERE b.quest_type = ?3",
                                 {Value(kValid), Value(kValid), Value(kTutorial)})) {
        characters.add(row[0]);
        characters.addSkill(row[1]);
    }
    // A unit that lacks a valid skill of either kind isn't in the tutorial.
    const std::string skills =
        "LEFT JOIN mst.unit_skills d ON u.unit_skill_id = d.unit_skill_id "
        "LEFT JOIN mst.crash_skills e ON u.crash_skill_id = e.crash_skill_id "
        "WHERE c.valid_flg >= ?1 AND d.valid_flg >= ?2 AND e.valid_flg >= ?3 ";
    // Starts with a comma because it follows the character's id. The unit skill becomes row[1] and
    // the crash skill row[2], as addUnits reads them.
    const std::string columns = ", IFNULL(d.effect_param, ''), IFNULL(e.effect_param, '') ";
    // Any query given here must yield three columns: the id and two skill texts. Its FROM has to
    // define the aliases u and c, which `skills` builds on.
    auto addUnits = [&](const std::string& sql, const ValueVector& values) {
        for (const auto& row : query(sql, values)) {
            characters.add(row[0]);
            characters.addSkill(row[1]);
            characters.addSkill(row[2]);
        }
    };
    // The inner DISTINCT keeps several copies of a unit from repeating the joins and the long
    // skill texts.
    addUnits("SELECT a.character_id" + columns +
                 "FROM (SELECT DISTINCT character_id FROM usr.folders) a "
                 "JOIN mst.units u ON a.character_id = u.character_id "
                 "JOIN mst.characters c ON u.character_id = c.character_id " +
                 skills,
             {Value(kValid), Value(kValid), Value(kValid)});
    // `skills` already holds the WHERE and ends in a space, so a further condition can only follow
    // it with AND, and joins must come before it.
    addUnits("SELECT u.character_id" + columns +
                 "FROM mst.units u "
                 "JOIN mst.characters c ON u.character_id = c.character_id " +
                 skills + "AND u.character_id IN (?4, ?5)",
             {Value(kValid), Value(kValid), Value(kValid), Value(kFixedUnits[0]), Value(kFixedUnits[1])});

    // Kept both as an object, for the comparison of banners here, and as text, for the queries, so
    // that all of them judge by the same moment.
    DateTime now = DateTime::now(true);
    std::string nowText = now.toString();
    // A quest's schedule goes before a gacha's where a banner has both. The dates are compared
    // here rather than in the query, with both ends included.
    for (const auto& row :
         query("SELECT a.image_filename, IFNULL(b.start_date, c.start_date), "
               "IFNULL(b.end_date, c.end_date) FROM mst.mypage_banners a "
               "LEFT JOIN mst.quest_schedules b ON a.quest_schedule_id = b.quest_schedule_id "
               "LEFT JOIN mst.gacha_schedules c "
               "ON a.gacha_schedule_id = c.gacha_schedule_id")) {
        // Without a schedule both dates lie far ahead.
        if (DateTime::fromString(row[1]) <= now && now <= DateTime::fromString(row[2])) {
            paths.insert(getImagePath(row[0]));
        }
    }
    // Continues the numbering of the two queries, which use ?1 and ?2. The moment is bound twice,
    // so `values` must keep the order language, flag, time, time.
    const std::string running = "AND s.start_date <= ?3 AND s.end_date >= ?4";
    const ValueVector values = {Value(language()), Value(kValid), Value(nowText), Value(nowText)};
    addImages(paths, query(kGachaBanners + running, values));
    addImages(paths, query(kGachaCampaigns + running, values));
    // No dates are asked for here, so pictures of all these bonuses in the language are listed.
    // Rows without a picture are left out, as addImages takes each value for a name.
    addImages(paths, query("SELECT DISTINCT a.image_filename FROM mst.daily_login_limited_bonuses_i18n a "
                           "WHERE a.language = ?1 AND a.image_filename IS NOT NULL",
                           {Value(language())}));
    return paths;
}
