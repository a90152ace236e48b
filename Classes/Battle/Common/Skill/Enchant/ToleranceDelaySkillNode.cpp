/*
 * Gives its targets a status whose "val" is the skill's "count", then publishes one ToleranceDelay
 * message with a record for each target. It builds that message itself instead of using the base's
 * senders, because the records carry performer and animation.
 */
#include "Classes/Battle/Common/Skill/Enchant/ToleranceDelaySkillNode.h"

#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void ToleranceDelaySkillNode::invoke(CharacterNode* performer) {
    // "count" is a whole number but is stored as a float.
    give(aim(text("target")),
         [this](Model& status) { status.SetValue("val", static_cast<float>(whole("count"))); });
    std::vector<DamageInfo> records;
    for (NodeBase* target : aim(text("target"))) {
        DamageInfo record;
        record.invoker = performer;
        record.target = dynamic_cast<EnemyNode*>(target);
        record.animationId = text("animation");
        records.push_back(std::move(record));
    }
    auto* message = new Message(MessageType::ToleranceDelay);
    message->SetValue(MessageParameter::DamageInfos, std::move(records));
    // The effect's name travels beside the records, once for the whole message.
    message->SetValue(MessageParameter::Effect, getEffectName());
    publishMessage(message);
}

}  // namespace Battle
