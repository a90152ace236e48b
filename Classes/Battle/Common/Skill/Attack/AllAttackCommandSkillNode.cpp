#include "Classes/Battle/Common/Skill/Attack/AllAttackCommandSkillNode.h"

#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void AllAttackCommandSkillNode::invoke(CharacterNode* performer) {
    const std::string target = text("target");
    const bool isForItself = target == "myself" || target == "unit_left" || target == "unit_right";
    // 1 without a value of its own
    const float rate = performer && !isForItself ? performer->getBuffOffValue("attack_command") : 1;
    const auto targets = TargetingStrategy::findSkillTargets(performer, target, false, false, false);
    for (NodeBase* holder : targets) {
        giveStatus(performer, holder, [&](Model& status) {
            status.SetValue("effect", getEffectName());
            status.SetValue("turn", whole("turn"));
            status.SetValue("val", real("val") * rate);
        });
    }
    sendEnhanceEffectMessage(performer, targets);
}

}  // namespace Battle
