/*
 * Counts down the uses of an enemy's skill, asks its effects whether they can act, and turns the
 * panel words of its conditions into block types.
 */
#include "Classes/Battle/Common/Skill/EnemySkillNodeBase.h"

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

#include <algorithm>

namespace Battle {

void EnemySkillNodeBase::invoke(CharacterNode* performer) {
    // Lowered before the effects run, so they already see the new number. 1 becomes 0 and 0 stays
    // 0; reaching -1 would mean no limit.
    if (isInvokeTimesLimited()) GetModel()->SetValue("invoke_times", std::max(getInvokeTimes() - 1, 0));
    SkillNodeBase::invoke(performer);
}

// One effect that can't act rules out the whole skill. A skill without effects passes, and the
// uses left aren't looked at here.
bool EnemySkillNodeBase::canInvokeSkill(CharacterNode* performer) {
    for (SkillFactorNode* effect : GetChildren<SkillFactorNode>()) {
        if (!effect->canInvokeSkill(performer)) return false;
    }
    return true;
}

BlockAttribute EnemySkillNodeBase::getInvokePanelAttribute() const {
    return BlockUtility::getBlockAttribute(text("invoke_panel_attribute"));
}

BlockType EnemySkillNodeBase::getInvokePanelType() const {
    return BlockUtility::getBlockType(text("invoke_panel_type"));
}

}  // namespace Battle
