/*
 * Builds the message by which an effect that strikes nobody can still use the display's damage
 * records to play its animation.
 */
#include "Classes/Battle/Common/Skill/Script/PerformerMessage.h"

#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Skill/SkillFactorNode.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

Message* performerMessage(const SkillFactorNode& effect, CharacterNode* performer, int type,
                          long long value) {
    DamageInfo record;
    // The performer stands as both invoker and target, since the animation is to play on the one
    // who acts. "animation" must therefore be among the effect's parameters.
    record.invoker = record.target = performer;
    record.value = value;
    record.animationId = effect.text("animation");
    auto* message = new Message(type);
    message->SetValue(MessageParameter::DamageInfos, std::vector<DamageInfo>{record});
    message->SetValue(MessageParameter::Effect, effect.getEffectName());
    return message;
}

}  // namespace Battle
