// What strengthens fighters, cures them, and takes their strength away again.
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Effect/EffectLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>

namespace Battle {

// An effect for everybody comes once, one for units runs over them as they stand.
void BattleEffectLayer::showPartyEnhanceEffect(const EffectData& entry, Hold held) {
    auto* effects = EffectResourceManager::getInstance();
    const std::string& first = entry.infos.front().animationId;
    if (first.empty()) return;
    for (const std::string& id : effects->getConnectAnimationIdList(first)) {
        if (effects->isDefinedFileName(id)) return playPartyEnhanceEffect(id, entry.infos, entry.infos, held);
    }
    glowOn(entry.infos, held);
}

void BattleEffectLayer::playPartyEnhanceEffect(const std::string& id, const DamageList& all,
                                               DamageList remaining, Hold held) {
    EffectLayer* effect = id.empty() || remaining.empty()
                              ? nullptr
                              : EffectResourceManager::getInstance()->createEffectLayer(id);
    if (!effect) return;
    const std::string next = effect->connectEffectId == id ? "" : effect->connectEffectId;
    if (effect->effectPlace != SkillEffectPlace::Unit && effect->effectPlace != SkillEffectPlace::UnitLow) {
        return play(effect, nullptr,
                    {{"CONNECT", [=] { playPartyEnhanceEffect(next, all, remaining, held); }}}, held);
    }
    const auto slotOf = [this](const DamageInfo& record) {
        return party() && record.target ? party()->getUiRotationIndex(record.target->getIndex()) : 0;
    };
    const auto chosen =
        std::min_element(remaining.begin(), remaining.end(),
                         [&](const DamageInfo& a, const DamageInfo& b) { return slotOf(a) < slotOf(b); });
    const DamageInfo record = *chosen;
    remaining.erase(chosen);
    play(effect, record.target,
         {{"CONNECT",
           [=] {
               remaining.empty() ? playPartyEnhanceEffect(next, all, all, held)
                                 : playPartyEnhanceEffect(id, all, remaining, held);
           }},
          {"", [this, record] { updateStatusOf({record}); }}},
         held);
}

// All enemies show the first one's effect. Without one only their icons change.
void BattleEffectLayer::showEnemyEnhanceEffect(const EffectData& entry, Hold held) {
    const std::string& id = entry.infos.front().animationId;
    if (id.empty()) return addEffect({EffectType::ENEMY_STATUS, {}});
    if (!playChain(id, entry.infos, nullptr, held)) glowOn(entry.infos, held);
}

void BattleEffectLayer::showPartyCureBadStatusEffect(const EffectData& entry, Hold held) {
    EffectLayer* effect =
        EffectResourceManager::getInstance()->createEffectLayer(entry.infos.front().animationId);
    if (!effect) return;
    if (effect->effectPlace != SkillEffectPlace::HpGauge) effect->effectPlace = SkillEffectPlace::Field;
    play(effect, nullptr, {}, held);
}

void BattleEffectLayer::showRemoveEnhancementEffect(const EffectData& entry, Hold held) {
    const DamageInfo& first = entry.infos.front();
    if (first.animationId.empty()) return;
    playChain(first.animationId, entry.infos, nullptr, held);
    const bool isUnit = dynamic_cast<UnitNode*>(first.target);
    BattleManager::getInstance()->PostMessage(
        new Message(isUnit ? MessageType::PartyStatusChanged : MessageType::EnemyStatusChanged));
}

}  // namespace Battle
