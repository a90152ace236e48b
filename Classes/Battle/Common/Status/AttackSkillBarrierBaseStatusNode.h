#pragma once

#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// An enemy's barrier against skills: weakens, stops or throws back their hits.
class AttackSkillBarrierBaseStatusNode : public StatusNodeBase {
public:
    explicit AttackSkillBarrierBaseStatusNode(const char* type = "AttackSkillBarrierBaseStatusNode")
        : StatusNodeBase(type) {}

    virtual bool canGuard(CharacterNode* attacker, int attribute) { return false; }
    virtual bool canInvalid(CharacterNode* attacker, int attribute) { return false; }
    virtual bool canReflect(CharacterNode* attacker, int attribute) { return false; }
    virtual void invokeReflect(CharacterNode* owner, DamageInfo info) {}
};

}  // namespace Battle
