/*
 * Loads a crash skill's master row and its text in the device's language. The id goes from create
 * through load to selectValues, which fills the fields or answers false without touching them.
 * Only a skill that was found then gets its lines from speakAs.
 */
#include "Classes/models/Unit/Skill/CrashSkillModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::SQLiteManager;

CrashSkillModel* CrashSkillModel::create() {
    auto* model = new CrashSkillModel;
    model->autorelease();
    return model;
}

CrashSkillModel* CrashSkillModel::create(int id) {
    CrashSkillModel* skill = create();
    return skill->load(id) ? skill : nullptr;
}

CrashSkillModel* CrashSkillModel::create(int id, int characterId, int skinId) {
    CrashSkillModel* skill = create(id);
    if (skill) skill->speakAs(characterId, skinId);
    return skill;
}

bool CrashSkillModel::load(int skillId) {
    return selectValues(SQLiteManager::getInstance(), skillId);
}

// Reads from the database that the caller passes, while load passes the shared one. A missing
// translation still gives a skill, with an empty name and description.
bool CrashSkillModel::selectValues(SQLiteManager* db, int skillId) {
    const auto rows = db->getValuesForKeys(
        "SELECT a.crash_skill_id, coalesce(b.name, ''), a.effect_param, coalesce(b.comment, '') "
        "FROM mst.crash_skills a LEFT JOIN mst.crash_skills_i18n b "
        "ON a.crash_skill_id = b.crash_skill_id AND b.language = ? "
        "WHERE a.crash_skill_id = ? AND a.valid_flg >= 3",
        {Quorvane::Internal::DeviceWrapper::getLanguage(), skillId});
    if (rows.empty()) return false;
    RowReader in(rows.front());
    id = in.number();
    setName(in.text());
    setEffectParameter(in.text());
    setDescription(in.text());
    return true;
}

// Answers with the skin's crash skill name, where SkillModel takes the skin's skill name.
std::string CrashSkillModel::nameOfSkin(const UnitSkinModel& skin) const {
    return skin.getCrashSkillName();
}
