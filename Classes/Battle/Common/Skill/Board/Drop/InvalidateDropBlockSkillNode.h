#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "invalidate_drop_block": new panels no longer come down as panels of one kind.
class InvalidateDropBlockSkillNode : public EnchantSkillNodeBase {
public:
    InvalidateDropBlockSkillNode() : EnchantSkillNodeBase("Inv.DropBlockSkillNode") {}

    void invoke(CharacterNode* performer) override;
};

}  // namespace Battle
