/*
 * Puts a status on the performer alone and announces it with an enhance message.
 */
#include "Classes/Battle/Common/Skill/Enchant/CounterSkillNode.h"

#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void CounterSkillNode::invoke(CharacterNode* performer) {
    if (!performer) return;
    const Nodes targets = {performer};
    give(targets, [this](Model& status) {
        // "target" is stored in the status and plays no part in choosing who receives it, which is
        // always the performer.
        status.SetValue("target", text("target"));
        status.SetValue("val", real("val"));
        status.SetValue("animation", "");
    });
    sendEnhanceEffectMessage(performer, targets);
}

}  // namespace Battle
