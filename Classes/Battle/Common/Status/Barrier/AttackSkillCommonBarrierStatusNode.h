#pragma once

#include "Classes/Battle/Common/Status/Barrier/AttackSkillBarrierBaseStatusNode.h"
#include "Classes/Battle/Common/Status/Barrier/AttributeBarrierStatusNode.h"

namespace Battle {

// A barrier against the skills of those in a list, see AttributeBarrierStatusNode.
class AttackSkillCommonBarrierStatusNode : public AttackSkillBarrierBaseStatusNode {
public:
    AttackSkillCommonBarrierStatusNode()
        : AttackSkillBarrierBaseStatusNode("ATK.SkillCommonBarrierStatNode") {}

protected:
    bool isTarget(CharacterNode* attacker, int attribute) const override {
        return AttributeBarrierStatusNode::isListed(text("invoke_condition"), attacker);
    }
};

}  // namespace Battle
