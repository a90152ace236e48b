#include "Classes/Battle/Common/Skill/Gauge/SkillTurnDelaySkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Skill/TargetingStrategy.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

void SkillTurnDelaySkillNode::invoke(CharacterNode* performer) {
    constexpr int kNotBelowZero = 8;
    const std::string animation = text("animation");
    std::vector<DamageInfo> records;
    for (NodeBase* target :
         TargetingStrategy::findSkillTargets(performer, text("target"), false, false, false)) {
        auto* unit = dynamic_cast<UnitNode*>(target);
        DamageInfo record;
        record.invoker = performer;
        record.target = dynamic_cast<CharacterNode*>(target);
        record.animationId = animation;
        // Red ones can't be withstood.
        if (animation == "skill_turn_delay_red" || (unit && unit->isSkillTurnDelay()))
            record.value = drawAmount();
        if (text("type") == "zero_limit") record.damageType = kNotBelowZero;
        records.push_back(std::move(record));
    }
    auto* message = new Message(MessageType::SkillTurnDelay);
    message->SetValue(MessageParameter::DamageInfos, std::move(records));
    message->SetValue(MessageParameter::Effect, getEffectName());
    publishMessage(message);
}

int SkillTurnDelaySkillNode::drawAmount() const {
    if (has("val")) return whole("val");
    const long long least = std::abs(0LL + whole("val_1")),
                    most = std::max(least, std::abs(0LL + whole("val_2")));
    const int choices = Arithmetic::saturate(most - least + 1);
    const int more = RandomGenerator::getInstance(RandomKey::Roulette)->getRandomInt(choices);
    return Arithmetic::saturate(-(least + more));
}

}  // namespace Battle
