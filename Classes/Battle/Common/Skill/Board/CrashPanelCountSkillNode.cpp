#include "Classes/Battle/Common/Skill/Board/CrashPanelCountSkillNode.h"

#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

void CrashPanelCountSkillNode::invoke(CharacterNode* performer) {
    const auto targets = findTargets(performer, "unit_all");
    for (NodeBase* target : targets) {
        giveStatus(performer, target, [this](Model& status) {
            status.SetValue("val", static_cast<float>(whole("count")));
            status.SetValue("rate", static_cast<float>(whole("special")));
        });
    }
    sendEnhanceEffectMessage(performer, targets);
}

}  // namespace Battle
