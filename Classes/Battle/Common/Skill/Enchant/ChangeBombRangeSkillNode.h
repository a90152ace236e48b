#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "change_bomb_range": with a chance of "rate", bombs reach farther, or less far.
class ChangeBombRangeSkillNode : public EnchantSkillNodeBase {
public:
    ChangeBombRangeSkillNode() : EnchantSkillNodeBase("ChangeBombRangeSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle
