#include "Classes/Battle/Common/Skill/Attack/HpDamageSkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

long long HpDamageSkillNode::onCalcSkillAttackValue(CharacterNode* performer) {
    return Arithmetic::skillAttack(performer ? performer->getMaxHp() : 0, real("val"), getLevelupValue());
}

}  // namespace Battle
