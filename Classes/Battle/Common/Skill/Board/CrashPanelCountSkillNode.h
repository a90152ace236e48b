#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "enhance_crash", "degrade_crash": how long a chain must be to leave a crash panel, and a special one.
class CrashPanelCountSkillNode : public EnchantSkillNodeBase {
public:
    CrashPanelCountSkillNode() : EnchantSkillNodeBase("CrashPanelCountSkillNode") {}

    void invoke(CharacterNode* performer) override;
};

}  // namespace Battle
