#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "fever_drop_block": how often one kind of panel falls on the fever board.
class FeverDropBlockSkillNode : public EnchantSkillNodeBase {
public:
    FeverDropBlockSkillNode() : EnchantSkillNodeBase("FeverDropBlockSkillNode") {}

    void invoke(CharacterNode* performer) override;
};

}  // namespace Battle
