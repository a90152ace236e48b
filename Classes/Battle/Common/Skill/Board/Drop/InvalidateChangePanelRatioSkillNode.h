#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "invalidate_change_panel_ratio": skills no longer change how often a colour comes.
class InvalidateChangePanelRatioSkillNode : public EnchantSkillNodeBase {
public:
    InvalidateChangePanelRatioSkillNode() : EnchantSkillNodeBase("Inv.Ch.PanelRatioSkillNode") {}

    void invoke(CharacterNode* performer) override;
};

}  // namespace Battle
