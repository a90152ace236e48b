#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// "exchange_block": panels of each kind in a list become those of the next; the last ones the first.
class ExchangeBlockSkillNode : public SkillFactorNode {
public:
    ExchangeBlockSkillNode() : SkillFactorNode("ExchangeBlockSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle
