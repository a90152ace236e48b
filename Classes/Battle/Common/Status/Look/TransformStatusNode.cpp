/*
 * Takes a unit into another form and back again. When the turns run out, updateTurn() calls
 * sendTranformCancel(), which sets "transform_is_cancel" and posts a message; transform() reads
 * that flag to tell the way back from the way there. The status stays on the unit after the way
 * there and is deleted on the way back.
 */
#include "Classes/Battle/Common/Status/Look/TransformStatusNode.h"

#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Common/Unit/UnitTransformation.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>

namespace Battle {

// Copies the saved figures into the parent's model only; without a parent or its model nothing
// happens.
void TransformStatusNode::reset() {
    static constexpr std::pair<const char*, const char*> kSaved[] = {{"unit_id", "num"},
                                                                     {"level", "transform_unit_lv"},
                                                                     {"skill_level", "transform_skill_lv"},
                                                                     {"skin_id", "num2"}};
    if (!GetParent() || !GetParent()->GetModel()) return;
    for (auto [name, saved] : kSaved) GetParent()->GetModel()->SetValue(name, number(saved));
}

void TransformStatusNode::transform(const DamageInfo& record, const std::function<void()>& hpChanged) {
    auto* unit = dynamic_cast<UnitNode*>(GetParent());
    if (!unit) return;
    const bool isBack = isTransformCancel(), isTotalWar = TotalWarBattleLogic::isTotalWarBattle();
    UnitTransformation change;
    change.hpChanged = hpChanged;
    change.isBack = isBack;
    // The record names the unit on the way there, and also on the way back, as
    // sendTranformCancel() puts "num" into it. Only the way back in the total war reads the unit
    // from a value of its own.
    change.unitId = isBack && isTotalWar ? number("transform_skill_unit_id") : static_cast<int>(record.value);
    if (isBack) {
        change.level = number(isTotalWar ? "transform_unit_lv_total_war" : "transform_unit_lv");
        change.skillLevel = number(isTotalWar ? "transform_skill_lv_total_war" : "transform_skill_lv");
        change.skinId = number("num2");
        if (!change.isPossible()) {
            // It alone knows the way back, so it stays and asks again in the next turn.
            GetModel()->SetValue("transform_is_cancel", 0);
            return;
        }
    }

    GetModel()->SetValue("transform_invoked", 1);
    auto* message = new Message(MessageType::Transform);
    message->SetValue<CharacterNode*>(MessageParameter::Invoker, unit);
    // Read before applyTo() changes the unit, so that the message carries the old form.
    message->SetValue("before_unit_id", unit->getUnitId());
    message->SetValue("before_unit_attribute", static_cast<int>(unit->getAttribute()));
    message->SetValue(MessageParameter::Animation, "");
    GetManager()->PostMessage(message);

    if (isBack) {
        deleteNodeImmediately();  // frees this status
    } else {
        // Taken once and then cleared, so the same boost can't be given again.
        change.skillPoints = number("transform_sp_boost");
        GetModel()->SetValue("transform_sp_boost", 0);
    }
    // Only locals may be used from here on, because the way back has already freed this status.
    change.applyTo(*unit);
}

void TransformStatusNode::updateTurn() {
    if (isAbility()) return;
    // Extra turns go first: with "extra_turn" 2 and "turn" 3, two calls use up the extra ones and
    // the fifth call brings "turn" to 0. A negative "turn" doesn't run down.
    if (int extra = number("extra_turn"); extra > 0) return GetModel()->SetValue("extra_turn", extra - 1);
    if (getTurn() < 0) return;
    // Held at 0, so a status whose way back wasn't possible gets here again and asks once more.
    GetModel()->SetValue("turn", std::max(getTurn() - 1, 0));
    GetManager()->PostMessage(
        new Message(ownerType == Unit ? MessageType::PartyStatusChanged : MessageType::EnemyStatusChanged));
    if (getTurn() == 0) sendTranformCancel();
}

void TransformStatusNode::sendTranformCancel() {
    DamageInfo record;
    record.invoker = record.target = dynamic_cast<CharacterNode*>(GetParent());
    record.value = number("num");
    record.animationId = text("animation") == "transform02" ? "frozen_wave_next" : text("animation");
    GetModel()->SetValue("transform_is_cancel", 1);
    auto* message = new Message(MessageType::TransformCancelled);
    message->SetValue(MessageParameter::DamageInfos, std::vector<DamageInfo>{record});
    message->SetValue(MessageParameter::Effect, getEffect());
    message->SetValue("index", number("index"));
    GetManager()->PostMessage(message);
}

}  // namespace Battle
