#pragma once

#include "Classes/Battle/Common/Status/Barrier/AttackSkillBarrierBaseStatusNode.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

// A barrier against the skills of one tribe.
class AttackSkillTribeBarrierStatusNode : public AttackSkillBarrierBaseStatusNode {
public:
    AttackSkillTribeBarrierStatusNode() : AttackSkillBarrierBaseStatusNode("ATK.SkillTribeBarrierStatNode") {}

protected:
    bool isTarget(CharacterNode* attacker, int attribute) const override {
        return attacker &&
               (text("target") == attacker->getTribeMainId() || text("target") == attacker->getTribeSubId());
    }
};

}  // namespace Battle
