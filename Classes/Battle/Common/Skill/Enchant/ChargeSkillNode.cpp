/*
 * Puts a "charge" status on the performer itself and then sends an enemy-to-enemy enhance message
 * about it.
 */
#include "Classes/Battle/Common/Skill/Enchant/ChargeSkillNode.h"

#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void ChargeSkillNode::invoke(CharacterNode* performer) {
    if (!performer) return;
    giveStatus(performer, performer, [this](Model& model) {
        // This goes through giveStatus, not the give that its sibling effects use, and writes the
        // effect name and the turn itself.
        model.SetValue("effect", "charge");
        model.SetValue("turn", -1);  // until it strikes
        model.SetValue("status", text("status"));
        model.SetValue("val", real("val"));
        // "mul" is passed as the fallback for "calc".
        model.SetValue("calc", text("calc", "mul"));
        model.SetValue("animation", getAnimationId(""));
    });
    sendEffectMessage(MessageType::EnemyToEnemyEnhance, performer);
}

}  // namespace Battle
