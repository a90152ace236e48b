/*
 * Loads a unit's active skill and applies what its level does. selectValues brings the base cost,
 * the highest level and the id of the level-up pattern; setLevel then looks up that pattern's row
 * for the level. The skill must therefore be loaded before its level is set. Until then the level
 * is 0 and changes nothing, so getCostCalculate gives the base cost.
 */
#include "Classes/models/Unit/Skill/SkillModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::SQLiteManager;

SkillModel* SkillModel::create() {
    auto* model = new SkillModel;
    model->autorelease();
    return model;
}

SkillModel* SkillModel::create(long long id) {
    SkillModel* skill = create();
    return skill->load(id) ? skill : nullptr;
}

SkillModel* SkillModel::create(long long id, int characterId, int skinId) {
    SkillModel* skill = create(id);
    if (skill) skill->speakAs(characterId, skinId);
    return skill;
}

bool SkillModel::load(long long skillId) {
    return selectValues(SQLiteManager::getInstance(), skillId);
}

// Without a valid row the answer is false and the fields stay as they were. The level and its
// effect are not touched in either case, so an object that is loaded again needs setLevel again.
bool SkillModel::selectValues(SQLiteManager* db, long long skillId) {
    const auto rows = db->getValuesForKeys(
        "SELECT a.unit_skill_id, coalesce(b.name, ''), a.skill_cost, a.max_level, a.skill_up_pattern_id, "
        "a.effect_param, coalesce(b.comment, '') FROM mst.unit_skills a LEFT JOIN mst.unit_skills_i18n b "
        "ON a.unit_skill_id = b.unit_skill_id AND b.language = ? "
        "WHERE a.unit_skill_id = ? AND a.valid_flg >= 3",
        {Quorvane::Internal::DeviceWrapper::getLanguage(), skillId});
    if (rows.empty()) return false;
    RowReader in(rows.front());
    id = in.bigNumber();
    setName(in.text());
    cost = in.number();
    levelMax = in.number();
    skillUpPatternId = in.number();
    setEffectParameter(in.text());
    setDescription(in.text());
    return true;
}

// The new level is kept even when the answer is false, and it is not held to levelMax.
bool SkillModel::setLevel(int value) {
    level = value;
    return loadLevelupPatterns();
}

// Asks the shared database, even if selectValues was given another one.
bool SkillModel::loadLevelupPatterns() {
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT skill_up_type, skill_up_value FROM mst.unit_skill_up_patterns "
        "WHERE skill_up_pattern_id = ? AND skill_level = ?",
        {skillUpPatternId, level});
    if (rows.empty()) return false;
    RowReader in(rows.front());
    levelupType = toLevelUpType(in.text());
    levelupValue = in.number();
    return true;
}

// Any other text gives None, with which the level leaves the cost alone.
SkillLevelupType SkillModel::toLevelUpType(const std::string& text) {
    if (text == "powerup") return SkillLevelupType::PowerUp;
    return text == "costdown" ? SkillLevelupType::CostDown : SkillLevelupType::None;
}

// A cost of 12 with a level-up value of 3 gives 9 for CostDown. For PowerUp it stays 12, as the
// value then doesn't count turns.
int SkillModel::getCostCalculate() const {
    return levelupType == SkillLevelupType::CostDown ? cost - levelupValue : cost;
}

std::string SkillModel::nameOfSkin(const UnitSkinModel& skin) const {
    return skin.getSkillName();
}
