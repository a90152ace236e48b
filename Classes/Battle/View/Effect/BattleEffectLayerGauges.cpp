// Skills that move a gauge: something flies there from who uses them, and breaks on it.
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Effect/EffectLayer.h"
#include "Classes/Battle/View/Effect/MessageValues.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Party/BattleFooterLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/TimedActions.h"

namespace Battle {

void BattleEffectLayer::onChangeGauge(Message* message) {
    EffectData entry{EffectType::CHANGE_FEVER_GAUGE, {DamageInfo()}};
    DamageInfo& record = entry.infos.front();
    switch (message->GetType()) {
        case MessageType::FeverGaugeChange:
            record.value = valueOr(*message, "level", 0);
            break;
        case MessageType::HungUpFever:
            entry.type = EffectType::FEVER_GAUGE_HUNGUP;
            break;
        case MessageType::EnemyBlockBreak:
            entry.type = EffectType::CHANGE_HP_GAUGE;
            record.value = valueOr(*message, MessageParameter::Damage, 0);
            break;
        default:
            return;
    }
    record.animationId = valueOr(*message, MessageParameter::Animation, std::string());
    entry.invoker = valueOr<CharacterNode*>(*message, MessageParameter::Invoker, nullptr);
    if (record.animationId.empty()) return changeGauge(entry.type, record.value);
    addEffect(std::move(entry));
}

void BattleEffectLayer::startChangeGaugeEffect(const EffectData& entry, Hold held) {
    constexpr Vec2 kBelowEnemy{0, -70}, kAboveUnit{0, 150};
    if (entry.infos.empty()) return;
    const bool isHp = entry.type == EffectType::CHANGE_HP_GAUGE;
    Vec2 start = convertToWorldSpace(Vec2(getContentSize()) * 0.5f);
    if (EnemyLayer* enemy = layerOf(entry.invoker)) start = enemy->getWorldPos() + kBelowEnemy;
    if (const UnitLayer* unit = panelOf(entry.invoker)) start.y = (unit->getWorldPos() + kAboveUnit).y;
    if (isHp) Quorvane::AudioManager::getInstance()->playEffectFrameMax("sse_EnemyAttack_02", 1);
    const Hold whole = isHp ? holdThen([this, held] { startPlayerCounterSkillEffect(); }) : held;

    EffectLayer* effect =
        EffectResourceManager::getInstance()->createEffectLayer(entry.infos.front().animationId);
    const auto arrive = [this, type = entry.type, value = entry.infos.front().value,
                         next = effect ? effect->connectEffectId : "", whole] {
        changeGauge(type, value);
        if (!next.empty()) playAt(next, gaugePosition(type), whole);
    };
    if (!effect) return arrive();
    // Effects that don't fly change the gauge at their end.
    const bool isFlying =
        effect->effectPlace == SkillEffectPlace::Field || effect->effectPlace == SkillEffectPlace::Enemy;
    if (isFlying) {
        effect->addEventHandler("SHOT", [this, type = entry.type](EffectLayer* ball) {
            constexpr float kSeconds = 0.4f, kRate = 3;
            const Vec2 to = convertToNodeSpace(gaugePosition(type));
            ball->runAction(engine::EaseIn::create(engine::MoveTo::create(kSeconds, to), kRate));
        });
    }
    effect->effectPlace = SkillEffectPlace::EnemyAsItStands;
    effect->setPosition(convertToNodeSpace(start));
    play(effect, nullptr, {{isFlying ? "CONNECT" : "", arrive}}, whole);
}

void BattleEffectLayer::playAt(const std::string& id, Vec2 worldPosition, Hold held) {
    EffectLayer* effect = EffectResourceManager::getInstance()->createEffectLayer(id);
    if (!effect) return;
    effect->effectPlace = SkillEffectPlace::EnemyAsItStands;
    effect->setPosition(convertToNodeSpace(worldPosition));
    play(effect, nullptr, {}, std::move(held));
}

Vec2 BattleEffectLayer::gaugePosition(EffectType type) const {
    auto* scene = BattleSceneBase::getInstance();
    if (type == EffectType::CHANGE_HP_GAUGE) return party() ? party()->getHpGaugeWorldPos() : Vec2();
    return scene && scene->getFooterLayer() ? scene->getFooterLayer()->getFeverGaugeWorldPos() : Vec2();
}

void BattleEffectLayer::changeGauge(EffectType type, long long value) {
    auto* scene = BattleSceneBase::getInstance();
    if (!scene) return;
    if (type == EffectType::CHANGE_FEVER_GAUGE) {
        scene->getFooterLayer()->updateFeverGauge(true, static_cast<int>(value));
    } else if (type == EffectType::FEVER_GAUGE_HUNGUP) {
        scene->getFooterLayer()->onHungupFever();
    } else if (party()) {
        scene->shakeScreenMedium();
        Quorvane::AudioManager::getInstance()->playEffectFrameMax("see_PartyDamage", 1);
        party()->previewDamageData(value, 0);
    }
}

}  // namespace Battle
