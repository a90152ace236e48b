/*
 * Loads enemy skills from the master data and turns each result row into an autoreleased model.
 * `create` asks by skill id and `getSkills` by skill set; between them they use three queries, put
 * together from shared macros, and hand the rows to `createFromRow`. That method reads by
 * position, so the queries and its reads have to agree on the same 24 columns in the same order.
 * The device's language is asked for anew on each call.
 */
#include "Classes/models/Enemy/EnemySkillModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Storage/Words.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::SQLiteManager;
using Row = std::vector<std::string>;

namespace {

// Bound to `valid_flg >= ?` in all three queries, so rows with 0, 1 or 2 are left out.
constexpr int kValid = 3;  // the least "valid_flg" of a row that counts

constexpr Word<EnemySkillModel::AttentionType> kAttentionTypes[] = {
    {"danger", EnemySkillModel::AttentionType::Danger}, {"warning", EnemySkillModel::AttentionType::Warning}};

// What `createFromRow` reads: skill `s`, its place `p` in a skill set, its trigger `t`, and its texts, which
// differ with the age of the master data.
#define SKILL_AND_TRIGGER                                                                                  \
    "SELECT s.enemy_skill_id, s.effect_param, coalesce(p.attention_type, ''), coalesce(t.first_time, 0), " \
    "coalesce(t.invoke_rate, 0), coalesce(t.hp_threshold, -1), coalesce(t.invoke_times, -1), "             \
    "coalesce(t.hp_termination, -1), coalesce(t.every_time_count, -1), coalesce(t.neighbor_dead_id, -1), " \
    "coalesce(t.priority, -1), coalesce(t.panel_break_condition, ''), coalesce(t.panel_break_attribute, "  \
    "''), "                                                                                                \
    "coalesce(t.panel_break_type, ''), coalesce(t.panel_break_status, ''), "                               \
    "coalesce(t.panel_break_count, -1), coalesce(t.unit_skill_trigger, 0), "                               \
    "coalesce(t.lock_panel_upper_count, -1), coalesce(t.lock_panel_lower_count, -1), "

// Five columns, as many as the old texts give. The new tables are not asked for a title, so ''
// holds its place and the last read in `createFromRow` still finds a column.
#define NEW_TEXTS                                                                    \
    "coalesce(n.serif, ''), coalesce(n.display_time, -1), coalesce(c.comment, ''), " \
    "coalesce(c.display_time, -1), '' "
// Its two placeholders stand before those of WHERE in the finished text, so the language is bound
// twice before the id.
#define JOIN_NEW_TEXTS                                                                   \
    "LEFT JOIN enemy_skill_serifs_i18n n ON n.serif_id = p.serif_id AND n.language = ? " \
    "LEFT JOIN enemy_skill_comments_i18n c ON c.comment_id = p.comment_id AND c.language = ? "

// Inner joins: a place in the set whose skill or trigger has no row drops out of the result.
#define SKILLS_OF_SET                                           \
    "FROM mst.enemy_skill_sets p "                              \
    "JOIN mst.enemy_skills s ON s.enemy_skill_id = p.skill_id " \
    "JOIN mst.enemy_skill_triggers t ON t.skill_trigger_id = p.skill_trigger_id "
#define OF_SET "WHERE p.skill_set_id = ? AND s.valid_flg >= ? ORDER BY p.skill_id"

// Left joins keep a skill that belongs to no set; the `coalesce` defaults then stand for its
// missing trigger. A skill in several sets gives several rows, of which `create` takes the first.
constexpr const char* kOneSkill = SKILL_AND_TRIGGER NEW_TEXTS
    "FROM mst.enemy_skills s "
    "LEFT JOIN mst.enemy_skill_sets p ON p.skill_id = s.enemy_skill_id "
    "LEFT JOIN mst.enemy_skill_triggers t ON t.skill_trigger_id = p.skill_trigger_id " JOIN_NEW_TEXTS
    "WHERE s.enemy_skill_id = ? AND s.valid_flg >= ?";
constexpr const char* kSet = SKILL_AND_TRIGGER NEW_TEXTS SKILLS_OF_SET JOIN_NEW_TEXTS OF_SET;
// Here the texts hang on the skill and not on its place in the set, so one join serves them and
// the language is bound once. There are no display times, hence the two -1.
constexpr const char* kOldSet = SKILL_AND_TRIGGER
    "coalesce(n.name, ''), -1, coalesce(n.comment, ''), -1, coalesce(n.skill_title, '') " SKILLS_OF_SET
    "LEFT JOIN mst.enemy_skills_i18n n ON n.enemy_skill_id = s.enemy_skill_id AND n.language = ? " OF_SET;

}  // namespace

EnemySkillModel* EnemySkillModel::create() {
    auto* model = new EnemySkillModel;
    model->autorelease();
    return model;
}

EnemySkillModel* EnemySkillModel::create(long long skillId) {
    const std::string language = Quorvane::Internal::DeviceWrapper::getLanguage();
    const auto rows =
        SQLiteManager::getInstance()->getValuesForKeys(kOneSkill, {language, language, skillId, kValid});
    return rows.empty() ? nullptr : createFromRow(rows.front());
}

engine::Vector<EnemySkillModel*> EnemySkillModel::getSkills(long long skillSetId) {
    SQLiteManager* db = SQLiteManager::getInstance();
    const std::string language = Quorvane::Internal::DeviceWrapper::getLanguage();
    // A single row in the new comments table, in whatever language, switches the whole set to the
    // new texts; the old ones don't fill in for a text missing there.
    const bool hasNewTexts =
        !db->getValuesForKeys("SELECT 1 FROM mst.enemy_skill_comments_i18n LIMIT 1").empty();
    const auto rows = hasNewTexts ? db->getValuesForKeys(kSet, {language, language, skillSetId, kValid})
                                  : db->getValuesForKeys(kOldSet, {language, skillSetId, kValid});
    engine::Vector<EnemySkillModel*> skills;
    for (const Row& row : rows) skills.pushBack(createFromRow(row));
    return skills;
}

EnemySkillModel::AttentionType EnemySkillModel::toAttentionType(const std::string& text) {
    return valueOfWord(kAttentionTypes, text, AttentionType::None);
}

EnemySkillModel* EnemySkillModel::createFromRow(const Row& row) {
    EnemySkillModel* skill = create();
    RowReader in(row);
    skill->id = in.bigNumber();
    skill->effectParameter = in.text();
    skill->attentionType = toAttentionType(in.text());
    const int firstTime = in.number();
    skill->invokeFirstTime = firstTime == 1;
    skill->invokeRate = in.real();
    skill->invokeUpperHpRate = in.number();
    skill->invokeTimes = in.number();
    skill->invokeLowerHpRate = in.number();
    skill->invokeEveryTimeCount = in.number();
    // One column, `neighbor_dead_id`, serves four kinds of target, and the values read before
    // decide which field gets it; the other three keep -1. An `invoke_times` of 0 wins over
    // `first_time`: with 0, 1 and a target of 7, `invokeOwnDeadTargetId` becomes 7 although
    // `invokeFirstTime` is true. With -1 and 2 it is `invokeAntiTarget`.
    int& target = skill->invokeTimes == 0 ? skill->invokeOwnDeadTargetId
                  : firstTime == 1        ? skill->invokeFirstTargetId
                  : firstTime == 2        ? skill->invokeAntiTarget
                                          : skill->invokeNeighborDeadId;
    target = in.number();
    skill->invokePriority = in.number();
    const std::string& panels = in.text();
    // Another text, '' included, leaves both flags false; the count is still read below.
    skill->invokePanelBreakCount = panels == "break";
    skill->invokePanelRemainCount = panels == "remain";
    skill->invokePanelAttribute = in.text();
    skill->invokePanelType = in.text();
    skill->invokePanelStatus = in.text();
    skill->invokePanelCount = in.number();
    skill->invokeUnitSkillTrigger = in.number() == 1;
    skill->invokeUpperLockPanelCount = in.number();
    skill->invokeLowerLockPanelCount = in.number();
    skill->name = in.text();
    skill->nameTime = in.real();
    skill->description = in.text();
    skill->descriptionTime = in.real();
    skill->title = in.text();
    return skill;
}
