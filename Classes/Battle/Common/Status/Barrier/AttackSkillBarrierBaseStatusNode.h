#pragma once

#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Status/Enhance/EnhanceStatusNode.h"

namespace Battle {

// An enemy's barrier against skills: weakens ("guard"), stops ("invalid") or throws back ("reflect") the hits
// of those whom it covers, which the kinds decide.
class AttackSkillBarrierBaseStatusNode : public EnhanceStatusNode {
public:
    using EnhanceStatusNode::EnhanceStatusNode;

    // Attribute: the hit's colour
    virtual bool canGuard(CharacterNode* attacker, int attribute) {
        return isOptionGuard() && isTarget(attacker, attribute);
    }
    virtual bool canInvalid(CharacterNode* attacker, int attribute) {
        return isOptionInvalid() && isTarget(attacker, attribute);
    }
    virtual bool canReflect(CharacterNode* attacker, int attribute) {
        return isOptionReflect() && isTarget(attacker, attribute);
    }
    virtual bool isOptionGuard() const { return getOption() == "guard"; }
    virtual bool isOptionInvalid() const { return getOption() == "invalid"; }
    virtual bool isOptionReflect() const { return getOption() == "reflect"; }
    // Sends a share of the hit back. An attacker without an index stands for the unit in front.
    virtual void invokeReflect(CharacterNode* owner, DamageInfo info);

    void checkOverrideStatus(NodeBase* target, bool override) override;  // of any kind
    std::string getIconName() const override;
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("ATTACK_SKILL_BARRIER", showTurns, showCount);
    }

protected:
    virtual bool isTarget(CharacterNode* attacker, int attribute) const = 0;
};

}  // namespace Battle
