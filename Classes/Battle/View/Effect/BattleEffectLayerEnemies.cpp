// What is seen on the enemies: hits, heals, and how they come back.
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Effect/EffectLayer.h"
#include "Classes/Battle/View/Effect/MessageValues.h"
#include "Classes/Battle/View/Enemy/AreaLayer.h"
#include "Classes/Battle/View/Enemy/EnemyDamageLabel.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/effect/ParticleSystem.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <map>

using Drelm::Framework::UI::playTimelineThen;
using Drelm::Framework::UI::UILayer;

namespace Battle {
FloorLayer* BattleEffectLayer::floor() const {
    auto* scene = BattleSceneBase::getInstance();
    BattleLayer* battle = scene ? scene->getBattleLayer() : nullptr;
    return battle ? battle->getAreaLayer()->getFloorLayer() : nullptr;
}

void BattleEffectLayer::lightAttackBack() {
    auto* scene = BattleSceneBase::getInstance();
    BattleLayer* battle = scene ? scene->getBattleLayer() : nullptr;
    engine::ParticleSystem* light = battle ? battle->getAreaLayer()->getAttackBackParticle() : nullptr;
    if (!light) return;
    light->resetSystem();
    light->setVisible(true);
}

EnemyLayer* BattleEffectLayer::layerOf(const CharacterNode* enemy) const {
    if (!floor()) return nullptr;
    // The enemy may have gone with its floor, and another one have its number.
    for (EnemyLayer* layer : floor()->getEnemyLayers()) {
        if (layer->getEnemyNode() == enemy) return layer;
    }
    return nullptr;
}

// ---- Damage without an attack ----

void BattleEffectLayer::onEnemyDamaged(Message* message) {
    if (message->GetType() != MessageType::EnemyDamage) return;
    if (valueOr(*message, MessageParameter::DamageType, std::string()) != "virus") return;
    after(valueOr(*message, "delay_time", 0.0f),
          [this, records = valueOr(*message, MessageParameter::DamageInfos, DamageList())] {
              addEffect({EffectType::ENEMY_VIRUS, records});
          });
}

void BattleEffectLayer::showEnemyVirusEffect(const EffectData& entry, Hold) {
    for (const DamageInfo& record : entry.infos) {
        EnemyLayer* enemy = layerOf(record.target);
        if (!enemy) continue;
        play(EffectResourceManager::getInstance()->createEffectLayer("enemy_virus"), record.target, {},
             nullptr);
        enemy->showVirusDamage(record.value);
    }
}

// Skills cost their own side hit points.
void BattleEffectLayer::onSuicideSkill(Message* message) {
    if (message->GetType() != MessageType::SuicideSkillDamage) return;
    const DamageList records = valueOr(*message, MessageParameter::DamageInfos, DamageList());
    if (records.empty()) return;
    const bool isOfParty = dynamic_cast<UnitNode*>(records.front().target) || !records.front().target;
    addEffect({isOfParty ? EffectType::PARTY_SUICIDE_SKILL : EffectType::ENEMY_SUICIDE_SKILL, records});
}

void BattleEffectLayer::showEnemySuicideSkillEffect(const EffectData& entry, Hold held) {
    for (const DamageInfo& record : entry.infos) {
        play(EffectResourceManager::getInstance()->createEffectLayer(record.animationId), record.target,
             {{"DAMAGE", [this, record] { onSkillDecreaseHp(record); }}}, held);
    }
}

// Who leaves by it shows no number.
void BattleEffectLayer::onSkillDecreaseHp(DamageInfo record) {
    EnemyLayer* enemy = layerOf(record.target);
    if (!enemy) return;
    if (enemy->getEnemyNode()->getDeadType() != EnemyNode::Destroyed)
        return enemy->setDamageNoLabelAnimation(record);
    record.damageType = EnemyDamageLabel::SkillDamage;
    record.isLastHit = true;
    hitEnemy(record);
}

// ---- They come back, endure, and show what they feel ----

void BattleEffectLayer::onEnemyResurrection(Message* message) {
    if (message->GetType() == MessageType::EnemyResurrection) queue(EffectType::ENEMY_RESURRECTION, *message);
}

// First who calls them, then each of them. They come back whatever is missing.
void BattleEffectLayer::startEnemyResurrection(const EffectData& entry, Hold held) {
    if (entry.infos.empty()) return;
    auto* effects = EffectResourceManager::getInstance();
    EffectLayer* call = effects->createEffectLayer(entry.infos.front().animationId);
    const std::string next = call ? call->connectEffectId : "";
    play(call, entry.infos.front().invoker,
         {{"TargetEffectGo",
           [this, effects, next, records = entry.infos, held] {
               for (const DamageInfo& record : records) {
                   const auto comeBack = [this, record, held] {
                       if (EnemyLayer* enemy = layerOf(record.target))
                           enemy->resurrection([held](EnemyLayer*) {});
                   };
                   play(effects->createEffectLayer(next), record.target, {{"EnemyCheck", comeBack}}, held);
               }
           }}},
         held);
}

void BattleEffectLayer::onEnemyEmotionalExpression(Message* message) {
    if (message->GetType() != MessageType::EnemyMessage) return;
    DamageInfo record;
    record.target = valueOr<CharacterNode*>(*message, MessageParameter::Invoker, nullptr);
    record.animationId = valueOr(*message, MessageParameter::Animation, std::string());
    if (!record.animationId.empty()) addEffect({EffectType::ENEMY_EMOTIONAL_EXPRESSION, {record}});
}

}  // namespace Battle
