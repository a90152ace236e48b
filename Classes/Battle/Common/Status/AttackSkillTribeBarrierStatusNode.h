#pragma once

#include "Classes/Battle/Common/Status/AttackSkillBarrierBaseStatusNode.h"

namespace Battle {

// A barrier against the skills of certain tribes.
class AttackSkillTribeBarrierStatusNode : public AttackSkillBarrierBaseStatusNode {
public:
    explicit AttackSkillTribeBarrierStatusNode(const char* type = "AttackSkillTribeBarrierStatusNode")
        : AttackSkillBarrierBaseStatusNode(type) {}
};

}  // namespace Battle
