/*
 * Turns the numbers on the broken panels into a change of a status value or into a barrier. The
 * base class fills the shares from the board's answer and then calls onBlockBreak, so
 * getEnhanceValue must not be used before that answer.
 */
#include "Classes/Battle/Common/Skill/Situation/PuzzleSituationEnchantSkillNode.h"

#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/Model/Model.h"

#include <algorithm>

namespace Battle {

void PuzzleSituationEnchantSkillNode::onBlockBreak(CharacterNode* invoker, int count) {
    if (getEffectName() != "situation_reduction") {
        return BlockBreakEnchantSkillNode::onBlockBreak(invoker, count);
    }
    // The inherited handler is not run on this path, so the count has to be kept here.
    breakCount = count;
    makeBarrier(invoker);
}

float PuzzleSituationEnchantSkillNode::getEnhanceValue(int, bool degrade) {
    // With "val" 0.1, shares of 0.5 and 1 and "lowest_val" 0.05 this gives 0.15 + 0.05 = 0.2, or
    // -0.2 to degrade. The number of panels does not enter into it.
    const double value = SituationPanels::findRate(shares, real("val")) + real("lowest_val");
    return static_cast<float>(degrade ? -value : value);
}

void PuzzleSituationEnchantSkillNode::makeBarrier(CharacterNode* invoker) {
    const auto targets = findTargets(invoker);
    for (NodeBase* target : targets) {
        giveStatus(invoker, target, [this](Model& status) {
            status.SetValue("effect", "reduction");
            status.SetValue("color", text("color", "all"));
            status.SetValue("option", text("reduction_target"));
            // Capped at 1 however many panels were taken: a sum of 1.2 becomes 1.
            status.SetValue("val", std::min(1.0f, getEnhanceValue(0, false)));
            status.SetValue("animation", getAnimationId(""));
        });
    }
    sendEnhanceEffectMessage(invoker, targets);
}

}  // namespace Battle
