#include "Classes/Battle/Common/Skill/Attack/AntiElementSkillNode.h"

#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

bool AntiElementSkillNode::isKillerTarget(CharacterNode* target) {
    return findAttribute() == colorOf(target);
}

}  // namespace Battle
