#include "Classes/Battle/Common/Skill/Attack/AntiUnitTypeDamageSkillNode.h"

#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

bool AntiUnitTypeDamageSkillNode::isKillerTarget(CharacterNode* target) {
    return text("type") == target->getType();
}

}  // namespace Battle
