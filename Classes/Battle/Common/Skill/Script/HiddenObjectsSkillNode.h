#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "hidden_objects", "show_objects": hides a part of the battle screen for some turns, or shows it again.
class HiddenObjectsSkillNode : public EnchantSkillNodeBase {
public:
    HiddenObjectsSkillNode() : EnchantSkillNodeBase("HiddenObjectsSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
};

}  // namespace Battle
