/*
 * Declares the break effect that turns the panel count from the board into an attack; the value,
 * the target search, the damage and the animation are separate virtual steps, so a subclass can
 * replace one of them alone.
 */
#pragma once

#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakSkillNodeBase.h"

namespace Battle {

// "break_attack": strikes with "val" times the performer's attack for each panel, and at least "lowest_val".
class BlockBreakAttackSkillNode : public BlockBreakSkillNodeBase {
public:
    using AttackFunction = std::function<long long(CharacterNode* attacker, CharacterNode* target)>;

    BlockBreakAttackSkillNode() : BlockBreakSkillNodeBase("BlockBreakAttackSkillNode") {}

    void onBlockBreak(CharacterNode* invoker, int count) override;
    virtual long long onCalcSkillAttackValue(CharacterNode* performer, int count);
    // Takes a function and not a finished number, so the strike can be worked out for each pair of
    // attacker and target.
    virtual void onExecuteDamageFixed(CharacterNode* performer, AttackFunction attack);
    virtual std::vector<CharacterNode*> onSearchAttackTarget(CharacterNode* performer);
    std::string getAnimationId(std::string usual) override;
    void playSkillEffectAnimation(CharacterNode* performer, std::vector<DamageInfo>& records,
                                  std::string target) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;

protected:
    virtual std::string describeDamage(const std::string& panels) const;
};

}  // namespace Battle
