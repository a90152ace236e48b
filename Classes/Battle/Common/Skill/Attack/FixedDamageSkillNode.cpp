#include "Classes/Battle/Common/Skill/Attack/FixedDamageSkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"

namespace Battle {

long long FixedDamageSkillNode::onCalcSkillAttackValue(CharacterNode*) {
    return std::max(1LL, Arithmetic::levelUp(static_cast<double>(bigWhole("val")), getLevelupValue()));
}

}  // namespace Battle
