// What is seen on the enemies: hits, heals, and how they come back.
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Board/ColorGainStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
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
namespace {

long long colorGainOf(const EnemyNode* enemy) {
    float points = 0;
    for (ColorGainStatusNode* gain : activeStatuses<ColorGainStatusNode>(enemy))
        points += gain->getHealValue();
    return std::llround(points);
}

}  // namespace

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
    return floor() && dynamic_cast<const EnemyNode*>(enemy) ? floor()->getEnemyLayerAtIndex(enemy->getIndex())
                                                            : nullptr;
}

// ---- Damage without an attack ----

void BattleEffectLayer::onEnemyDamaged(Message* message) {
    if (message->GetType() != MessageType::EnemyDamage) return;
    if (valueOr(*message, MessageParameter::DamageType, std::string()) != "virus") return;
    after(valueOr(*message, "delay_time", 0.0f),
          [this, records = valueOr(*message, MessageParameter::DamageInfos, DamageList())] {
              for (const DamageInfo& record : records) {
                  if (EnemyLayer* enemy = layerOf(record.target)) enemy->showVirusDamage(record.value);
              }
          });
}

// An enemy's skill may cost enemies hit points. Who leaves by it shows no number.
void BattleEffectLayer::onEnemySuicide(Message* message) {
    if (message->GetType() != MessageType::SuicideSkillDamage) return;
    for (DamageInfo record : valueOr(*message, MessageParameter::DamageInfos, DamageList())) {
        EnemyLayer* enemy = layerOf(record.target);
        if (!enemy) continue;  // the party's own
        if (enemy->getEnemyNode()->getDeadType() != EnemyNode::Destroyed) {
            enemy->setDamageNoLabelAnimation(record);
            continue;
        }
        record.damageType = EnemyDamageLabel::SkillDamage;
        record.isLastHit = true;
        hitEnemy(record);
    }
}

// ---- Heals and returns ----

void BattleEffectLayer::showHealOfEnemies(const DamageList& records) {
    for (const DamageInfo& record : records) {
        if (EnemyLayer* enemy = layerOf(record.target)) enemy->showHeal(record.value);
    }
}

void BattleEffectLayer::onEnemyColorGain(Message* message) {
    if (message->GetType() == MessageType::BlockBurstEnd && floor()) {  // what the broken panels will bring
        for (EnemyLayer* enemy : floor()->getEnemyLayers()) {
            const long long points = enemy->isAliveEnemy() ? colorGainOf(enemy->getEnemyNode()) : 0;
            if (points > 0 && enemy->getEnemyNode()->getHp() > 0)
                enemy->updatePanelBreakHpPreview(static_cast<int>(points));
        }
    }
    if (message->GetType() != MessageType::EnemyColorGain) return;
    const std::string type = valueOr(*message, MessageParameter::DamageType, std::string());
    if (type != "color_gain" && type != "color_gain_fever") return;  // only put on
    after(type == "color_gain" ? 0.3f : 0.0f,
          [this, records = valueOr(*message, MessageParameter::DamageInfos, DamageList())] {
              showHealOfEnemies(records);
          });
}

void BattleEffectLayer::onEnemyResurrection(Message* message) {
    if (message->GetType() != MessageType::EnemyResurrection) return;
    for (const DamageInfo& record : valueOr(*message, MessageParameter::DamageInfos, DamageList())) {
        if (EnemyLayer* enemy = layerOf(record.target))
            enemy->resurrection([held = holdBattle()](EnemyLayer*) {});
    }
}

void BattleEffectLayer::onEnemyStatusChanged(Message* message) {
    if (message->GetType() != MessageType::EnemyStatusChanged || !floor()) return;
    for (EnemyLayer* enemy : floor()->getEnemyLayers()) enemy->updateStatus();
}

}  // namespace Battle
