#include "Classes/Battle/Common/Skill/Attack/AttributeDamageSkillNode.h"
#include "Classes/Battle/Common/Skill/SkillEffectRow.h"

namespace Battle {

SkillEffectRows attackEffects() {
    return {
        {"damage", makeEffect<AttributeDamageSkillNode>},
    };
}

}  // namespace Battle
