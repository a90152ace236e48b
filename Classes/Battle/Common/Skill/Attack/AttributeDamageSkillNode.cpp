#include "Classes/Battle/Common/Skill/Attack/AttributeDamageSkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

long long AttributeDamageSkillNode::onCalcSkillAttackValue(CharacterNode* performer) {
    return Arithmetic::skillAttack(performer ? performer->getAttack() : 0, real("val"), getLevelupValue());
}

}  // namespace Battle
