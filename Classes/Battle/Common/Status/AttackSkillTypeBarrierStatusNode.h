#pragma once

#include "Classes/Battle/Common/Status/AttackSkillBarrierBaseStatusNode.h"

namespace Battle {

// A barrier against the skills of certain types.
class AttackSkillTypeBarrierStatusNode : public AttackSkillBarrierBaseStatusNode {
public:
    explicit AttackSkillTypeBarrierStatusNode(const char* type = "AttackSkillTypeBarrierStatusNode")
        : AttackSkillBarrierBaseStatusNode(type) {}
};

}  // namespace Battle
