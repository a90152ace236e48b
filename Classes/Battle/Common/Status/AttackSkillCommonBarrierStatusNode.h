#pragma once

#include "Classes/Battle/Common/Status/AttackSkillBarrierBaseStatusNode.h"

namespace Battle {

// A barrier against the skills of everybody.
class AttackSkillCommonBarrierStatusNode : public AttackSkillBarrierBaseStatusNode {
public:
    explicit AttackSkillCommonBarrierStatusNode(const char* type = "AttackSkillCommonBarrierStatusNode")
        : AttackSkillBarrierBaseStatusNode(type) {}
};

}  // namespace Battle
