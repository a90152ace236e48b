#include "Classes/Battle/Common/Skill/Attack/AntiUnitIdDamageSkillNode.h"

#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

bool AntiUnitIdDamageSkillNode::isKillerTarget(CharacterNode* target) {
    return getTargetUnitId() == target->getUnitId() || getTargetBaseId() == target->getBaseUnitId();
}

}  // namespace Battle
