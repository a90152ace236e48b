/*
 * Declares the break effect that heals by the number of panels, in two kinds told apart by a
 * method fixed at construction.
 */
#pragma once

#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakSkillNodeBase.h"

namespace Battle {

// "break_heal_ratio", "break_heal_fix": heals the party, or enemies, for each panel.
class BlockBreakHealSkillNode : public BlockBreakSkillNodeBase {
public:
    // Ratio takes "val" as a share of findHealFigure() for each panel, Fix as whole points for
    // each panel.
    enum HealMethod { Ratio = 0, Fix = 1 };
    explicit BlockBreakHealSkillNode(HealMethod method)
        : BlockBreakSkillNodeBase("BlockBreakHealSkillNode"), method(method) {}

    void onBlockBreak(CharacterNode* invoker, int count) override;
    virtual long long onCalcSkillHealValue(CharacterNode* performer, int count);
    virtual void onExecuteCureFixed(CharacterNode* performer, long long points);
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;

protected:
    static long long findHealFigure(CharacterNode* performer);  // what a ratio is of

    // Const, so a node can't change its kind between declaring its keys and reading them.
    const HealMethod method;

private:
    void healEnemies(CharacterNode* performer, long long points);
};

}  // namespace Battle
