/*
 * Works out the amount healed from the panels' shares, the heal method given at construction and
 * the skill's level bonus.
 */
#include "Classes/Battle/Common/Skill/Situation/PuzzleSituationHealSkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"

#include <algorithm>

namespace Battle {

long long PuzzleSituationHealSkillNode::onCalcSkillHealValue(CharacterNode* invoker, int) {
    // The amount for a share of 1: a ratio of the invoker's heal figure, or "val" itself as a
    // whole number.
    const float each = method == Ratio ? static_cast<float>(findHealFigure(invoker)) * real("val")
                                       : static_cast<float>(whole("val"));
    // The bonus is in percent: 20 makes a factor of 1.2.
    const float levelUp = static_cast<float>(getLevelupValue()) / 100 + 1;
    return std::max(0LL, Arithmetic::multiplyAdd(levelUp, SituationPanels::sum(shares, each),
                                                 static_cast<float>(whole("lowest_val"))));
}

}  // namespace Battle
