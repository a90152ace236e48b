#include "Classes/Battle/Common/Skill/Attack/AntiUnitTribeDamageSkillNode.h"

#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

bool AntiUnitTribeDamageSkillNode::isKillerTarget(CharacterNode* target) {
    const std::string tribe = text("tribe");
    return tribe == target->getTribeMainId() || tribe == target->getTribeSubId();
}

}  // namespace Battle
