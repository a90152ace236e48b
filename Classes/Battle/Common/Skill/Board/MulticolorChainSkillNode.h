#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "multicolor_chain": chains of these units go on over panels of other colours, kinds or states.
class MulticolorChainSkillNode : public EnchantSkillNodeBase {
public:
    MulticolorChainSkillNode() : EnchantSkillNodeBase("MulticolorChainSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle
