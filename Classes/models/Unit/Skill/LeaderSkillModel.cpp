/*
 * Gathers a character's leader skills into one model: a single name and comment, and the effect
 * text of each row in display order. create(characterId) gives null when the query finds nothing.
 */
#include "Classes/models/Unit/Skill/LeaderSkillModel.h"

#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

LeaderSkillModel* LeaderSkillModel::create() {
    auto* model = new LeaderSkillModel;
    model->autorelease();
    return model;
}

LeaderSkillModel* LeaderSkillModel::create(int characterId) {
    LeaderSkillModel* skill = create();
    return skill->selectLeaderSkillInfo(characterId) ? skill : nullptr;
}

bool LeaderSkillModel::selectLeaderSkillInfo(int characterId) {
    // These are inner joins, so a character without a text in the device's language counts as
    // having no leader skill.
    const auto rows = Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT coalesce(a.name, ''), a.comment, c.effect_param FROM mst.unit_leader_skills_i18n a "
        "JOIN mst.unit_leader_skills b ON a.character_id = b.character_id "
        "JOIN mst.leader_skills c ON b.leader_skill_id = c.leader_skill_id "
        "WHERE a.character_id = ? AND a.language = ? AND c.valid_flg >= 3 ORDER BY b.display_order",
        {characterId, Quorvane::Internal::DeviceWrapper::getLanguage()});
    if (rows.empty()) return false;
    name = rows.front()[0];
    comment = rows.front()[1];
    // Emptied first, so that loading the same object again replaces the former texts.
    abilities.clear();
    for (const auto& row : rows) abilities.push_back(row[2]);
    return true;
}
