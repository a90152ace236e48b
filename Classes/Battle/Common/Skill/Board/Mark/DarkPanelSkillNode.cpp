/*
 * Gives a status to each unit that findTargets returns, then publishes one message with a
 * DamageInfo for each of them. giveStatus has run for the whole list before the message goes out,
 * and the message goes out even when the list is empty. The description is meant for enemy skills
 * and is built from the same "turn" and "target" parameters.
 */
#include "Classes/Battle/Common/Skill/Board/Mark/DarkPanelSkillNode.h"

#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

void DarkPanelSkillNode::invoke(CharacterNode* performer) {
    // One record serves the whole loop: push_back copies it, so invoker and animation are filled
    // once and only the target changes.
    DamageInfo record;
    record.invoker = performer;
    record.animationId = getAnimationId("");
    std::vector<DamageInfo> records;
    for (NodeBase* target : findTargets(performer)) {
        giveStatus(performer, target, [](Model&) {});
        // The cast gives null for a node that is no CharacterNode, and its record is still added.
        record.target = dynamic_cast<CharacterNode*>(target);
        records.push_back(record);
    }
    auto* message = new Message(MessageType::DarkPanel);
    message->SetValue(MessageParameter::Animation, record.animationId);
    // The list is moved into the message, so records must not be read after this line.
    message->SetValue(MessageParameter::DamageInfos, std::move(records));
    publishMessage(message);
}

DarkPanelSkillNode::Parameters DarkPanelSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(SelectableParameter("target", true, SkillParameterDefine::getUnitTargetParam(), true),
                      IntegerParameter("turn", true, -1),
                      SelectableParameter("animation", true, {"enemy_dark"}));
}

std::string DarkPanelSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    Encode::allowOnly(SkillCategory::Enemy, category);
    return Encode::encodeTurn(whole("turn"), false) + Encode::encodeUnitTarget(text("target")) +
           "ユニットに暗闇";
}

}  // namespace Battle
