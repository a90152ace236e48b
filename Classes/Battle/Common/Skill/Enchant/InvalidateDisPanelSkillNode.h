#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "invalidate_dis_panel": sealed panels of a colour, or of all, are free.
class InvalidateDisPanelSkillNode : public EnchantSkillNodeBase {
public:
    InvalidateDisPanelSkillNode() : EnchantSkillNodeBase("InvalidateDisPanelSkillNode") {}

    void invoke(CharacterNode* performer) override;
};

}  // namespace Battle
