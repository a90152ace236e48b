#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "break_count_enhance_unit": stronger by the panels that break. "count01" of them give "val01", and so on.
class BreakCountEnchantSkillNode : public EnchantSkillNodeBase {
public:
    BreakCountEnchantSkillNode() : EnchantSkillNodeBase("BreakCountEnchantSkillNode") {}

    void invoke(CharacterNode* performer) override;
    std::pair<std::string, std::string> getCountValueStrings() const;  // both with commas
};

}  // namespace Battle
