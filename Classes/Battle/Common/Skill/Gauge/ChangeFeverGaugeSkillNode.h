#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// "enhance_fever", "degrade_fever": fills or drains the fever's gauge by "val" thousandths or "fix_val"
// points, or raises its level.
class ChangeFeverGaugeSkillNode : public SkillFactorNode, public ICrashSkillNode, public IFeverSkillNode {
public:
    ChangeFeverGaugeSkillNode() : SkillFactorNode("ChangeFeverGaugeSkillNode") {}

    void invoke(CharacterNode* performer) override;
    void invokeCrash(CharacterNode* performer, int panels) override;
    void invokeFever(CharacterNode* performer, int panels, int players, int units) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;

private:
    // Panels: of the fever that it ends; below 0 at any other time
    int executeEnhanceOrReduce(int multiplier, int feverPanels);
    int enhanceFeverLevel();
    void reviseFeverGauge(bool isMore, int multiplier, int feverPanels);
    void postGaugeChange();
};

}  // namespace Battle
