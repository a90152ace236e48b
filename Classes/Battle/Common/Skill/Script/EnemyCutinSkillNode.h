#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// "enemy_cutin": a picture across the screen in place of the skill's name. The display asks for it before the
// skill is used.
class EnemyCutinSkillNode : public SkillFactorNode {
public:
    EnemyCutinSkillNode() : SkillFactorNode("EnemyCutinSkillNode") {}

    int getEnemyCutinId() const { return whole("cutin_id"); }
    Parameters getParameters() const override;
};

}  // namespace Battle
