/*
 * Gives each target a guts status filled from the skill's own parameters, in place of the one it
 * had, and then has the effect animated on the performer. All the figures are handed over when the
 * status is made; how the guts then works is the status's affair. The keys read in invoke and
 * getDescription are those declared in getParameters and must stay the same in each.
 */
#include "Classes/Battle/Common/Skill/Script/GutsSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/Script/PerformerMessage.h"
#include "Classes/Battle/Common/Status/GutsStatusNode.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

void GutsSkillNode::invoke(CharacterNode* performer) {
    for (NodeBase* target : findTargets(performer)) {
        const auto old = target->GetChildren<GutsStatusNode>();
        // The old guts goes before the new one is given, so that a second cast replaces the first
        // with fresh figures instead of leaving two side by side.
        if (!old.empty()) old[0]->deleteNodeImmediately();
        giveStatus(performer, target, [&](Model& status) {
            // "remain_hp" means nothing without "remain_type", which says whether it is a rate or
            // a fixed amount, so the two travel together as "val" and "option".
            status.SetValue("val", real("remain_hp"));
            status.SetValue("count", whole("count"));
            status.SetValue("option", text("remain_type"));
            status.SetValue("transform_is_cancel", whole("cancel_skill"));
        });
    }
    // One message for the whole cast, outside the loop: the animation belongs to the performer,
    // however many targets there were.
    publishMessage(performerMessage(*this, performer, MessageType::Guts));
}

GutsSkillNode::Parameters GutsSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(SelectableParameter("target", true, {"myself", "enemy_all"}, true),
                      SelectableParameter("remain_type", true, {"rate", "fix"}),
                      FloatParameter("remain_hp", true, 0), IntegerParameter("cancel_skill", true, -1, 1),
                      IntegerParameter("count", true, -1), StringParameter("animation", true, "guts01"));
}

std::string GutsSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    Encode::allowOnly(SkillCategory::Enemy, category);
    return Encode::encodeEnemyTarget(text("target")) + "に" + Encode::encodeInvokeCount(whole("count")) +
           "の" + Encode::encodeRemainHp(text("remain_type"), real("remain_hp")) + "のガッツ";
}

}  // namespace Battle
