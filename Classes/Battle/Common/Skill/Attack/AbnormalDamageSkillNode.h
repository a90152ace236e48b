/*
 * Declares an attack effect that strikes first and then rolls for a status on each target, with
 * the two display steps open to derived classes.
 */
#pragma once

#include "Classes/Battle/Common/Skill/Attack/AttackSkillBaseNode.h"

namespace Battle {

// "damage_abnormal": a blow that may leave a bad status behind: "status", for "turn" turns, with the chance
// "rate".
class AbnormalDamageSkillNode : public AttackSkillBaseNode {
public:
    AbnormalDamageSkillNode() : AttackSkillBaseNode("AbnormalDamageSkillNode") {}

    Targets onSearchAttackTarget(CharacterNode* performer) override;
    void onExecuteDamageFixed(CharacterNode* performer, Targets targets, AttackFunction attack) override;
    // The records are not const because the animation id is written into them.
    virtual void playAttackSkillEffectAnimation(CharacterNode* performer, DamageList& records,
                                                std::string target);
    virtual void sendEffectMessage(int messageType, std::vector<NodeBase*> targets, float delay);
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;

protected:
    int findAttackColor(CharacterNode* performer) const override;

private:
    // Returns only the targets that got the status, which may be none.
    std::vector<NodeBase*> afflict(CharacterNode* performer, const Targets& targets);
    // Needs the target as well, since a virus is measured by whom it hits.
    void fillStatus(Model& status, CharacterNode* performer, CharacterNode* target);
};

}  // namespace Battle
