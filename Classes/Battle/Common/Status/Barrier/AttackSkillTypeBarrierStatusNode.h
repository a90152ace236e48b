#pragma once

#include "Classes/Battle/Common/Status/Barrier/AttackSkillBarrierBaseStatusNode.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

// A barrier against the skills of some types.
class AttackSkillTypeBarrierStatusNode : public AttackSkillBarrierBaseStatusNode {
public:
    AttackSkillTypeBarrierStatusNode() : AttackSkillBarrierBaseStatusNode("ATK.SkillTypeBarrierStatNode") {}

protected:
    bool isTarget(CharacterNode* attacker, int attribute) const override {
        return attacker && text("target").find(attacker->getType()) != std::string::npos;
    }
};

}  // namespace Battle
