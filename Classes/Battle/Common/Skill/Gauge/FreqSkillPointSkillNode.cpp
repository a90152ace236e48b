#include "Classes/Battle/Common/Skill/Gauge/FreqSkillPointSkillNode.h"

#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void FreqSkillPointSkillNode::invoke(CharacterNode* performer) {
    const int count = std::max(whole("count"), -1);
    if (count == 0) return;
    const Nodes targets = aim(text("target"));
    give(targets, [&](Model& status) { status.SetValue("count", count); });
    sendEnhanceEffectMessage(performer, targets);
}

}  // namespace Battle
