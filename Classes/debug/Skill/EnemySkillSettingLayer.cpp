/*
 * Looks up an enemy skill's comment and parameter text by id, and on OK builds a skill from the
 * entered text. That skill replaces the old one and is stored on the enemy found by climbing the
 * parents.
 */
#include "Classes/debug/Skill/EnemySkillSettingLayer.h"

#include "Classes/Battle/Common/Skill/EnemySkillModelBase.h"
#include "Classes/Battle/Common/Skill/EnemySkillNodeBase.h"
#include "Classes/Battle/Common/Skill/ReplaceSkill.h"
#include "Classes/debug/Character/DebugEnemyNode.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

namespace Battle {

DebugSkillInfo EnemySkillSettingLayer::findSkill(int id) const {
    // The query returns the parameter first and the comment second, so the result swaps the two
    // columns. An unknown id gives an empty info.
    const auto rows = Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT a.effect_param, b.comment FROM mst.enemy_skills a "
        "JOIN mst.enemy_skills_i18n b ON a.enemy_skill_id = b.enemy_skill_id WHERE a.enemy_skill_id = ?",
        {id});
    return rows.empty() ? DebugSkillInfo() : DebugSkillInfo{rows[0][1], rows[0][0]};
}

void EnemySkillSettingLayer::ok() {
    SkillNodeBase* old = getSkill();
    NodeBase* enemy = old;
    while (enemy && !dynamic_cast<DebugEnemyNode*>(enemy)) enemy = enemy->GetParent();
    if (enemy) {
        const std::string text = getSkillParam();
        SkillNodeBase* skill =
            text.empty()
                ? nullptr
                : replaceSkill(old, makeSkill(EnemySkillModelBase::kTypeName, text, getName(), text));
        // With an empty text, old stays in place and only this pointer becomes null.
        static_cast<DebugEnemyNode*>(enemy)->debugNormalSkill = static_cast<EnemySkillNodeBase*>(skill);
    }
    close();
}

}  // namespace Battle
