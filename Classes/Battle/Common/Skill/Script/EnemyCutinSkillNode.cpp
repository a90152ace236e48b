/*
 * Declares "cutin_id", the key that getEnemyCutinId reads; using the skill adds nothing of its
 * own.
 */
#include "Classes/Battle/Common/Skill/Script/EnemyCutinSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"

namespace Battle {

EnemyCutinSkillNode::Parameters EnemyCutinSkillNode::getParameters() const {
    return SkillDescription::parameters(SkillDescription::IntegerParameter("cutin_id", true, 1));
}

}  // namespace Battle
