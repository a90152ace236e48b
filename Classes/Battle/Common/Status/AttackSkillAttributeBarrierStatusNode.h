#pragma once

#include "Classes/Battle/Common/Status/AttackSkillBarrierBaseStatusNode.h"

namespace Battle {

// A barrier against the skills of certain colours.
class AttackSkillAttributeBarrierStatusNode : public AttackSkillBarrierBaseStatusNode {
public:
    explicit AttackSkillAttributeBarrierStatusNode(const char* type = "AttackSkillAttributeBarrierStatusNode")
        : AttackSkillBarrierBaseStatusNode(type) {}
};

}  // namespace Battle
