// What skills put on fighters, and how they move gauges.
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Look/TransformStatusNode.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Effect/MessageValues.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Party/BattleFooterLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/drawing/Sprite.h"

#include <algorithm>
#include <cstdlib>
#include <map>

namespace Battle {

void BattleEffectLayer::onSkillEffect(Message* message) {
    static const std::map<int, EffectType> kQueued{
        {MessageType::DummyEnchantEffect, EffectType::UNIT_TO_ENEMY_DEBUFF},
        {MessageType::EnemyToUnitEnhance, EffectType::ENEMY_TO_UNIT_DEBUFF},
        {MessageType::EnemyToEnemyEnhance, EffectType::ENEMY_ENHANCE},
        {MessageType::SkillPointCharge, EffectType::PARTY_ENHANCE},
        {MessageType::RemoveEnhancement, EffectType::REMOVE_ENHANCEMENT},
        {MessageType::EnemyHacking, EffectType::ENEMY_HACKING},
        {MessageType::TapHacking, EffectType::TAP_HACKING},
        {MessageType::PartyAttackReady, EffectType::PARTY_ENHANCE},
        {MessageType::PlayAnimation, EffectType::PLAY_ANIMATION},
        {MessageType::Guts, EffectType::ENEMY_GUTS},
        {MessageType::GutsCancelled, EffectType::ENEMY_GUTS_CANCEL},
        {MessageType::EnemyTurnDelay, EffectType::UNIT_TO_ENEMY_DELAY_TURN},
        {MessageType::ToleranceDelay, EffectType::ENEMY_TOLERANCE_DELAY_TURN},
        {MessageType::SkillTurnDelay, EffectType::UNIT_SKILL_DELAY_TURN},
        {MessageType::ToleranceSkillTurnDelay, EffectType::UNIT_TOLERANCE_SKILL_TURN_DELAY},
        {MessageType::TransformSkill, EffectType::UNIT_TRANSFORM},
        {MessageType::TransformCancelled, EffectType::UNIT_TRANSFORM_CANCEL},
        {MessageType::FieldEnchant, EffectType::INFLUENCE_FIELD}};
    const int type = message->GetType();
    const DamageList records = valueOr(*message, MessageParameter::DamageInfos, DamageList());
    CharacterNode* invoker = records.empty() ? nullptr : records.front().invoker;
    const auto queued = kQueued.find(type);
    const bool isOfPuzzleSkill =
        type == MessageType::DummyEnchantEffect || type == MessageType::SkillPointCharge;
    if (isOfPuzzleSkill && collectPuzzleSkill(queued->second, *message, records, invoker)) return;
    if (type == MessageType::SkillTurnDelay) delaySkills(records);
    if (queued != kQueued.end()) {
        if (!records.empty()) queue(queued->second, *message);
        return;
    }
    auto* scene = BattleSceneBase::getInstance();
    if (type == MessageType::FeverGaugeChange && scene) {
        scene->getFooterLayer()->updateFeverGauge(true, valueOr(*message, "level", 0));
    } else if (type == MessageType::HungUpFever && scene) {
        scene->getFooterLayer()->onHungupFever();
    } else if (type == MessageType::ChangeBombRange && scene) {
        // The bombs on the board grow or shrink.
        BattleManager::getInstance()->PostMessage(new Message(MessageType::ChangeBombRangeEffect));
    } else if (type == MessageType::EnemyBlockBreak && party()) {
        showDamageOfParty(valueOr(*message, MessageParameter::Damage, 0));
    }
}

// The skill has only told by how much.
void BattleEffectLayer::delaySkills(const DamageList& records) {
    constexpr int kNotBelowZero = 8;
    for (const DamageInfo& record : records) {
        auto* unit = dynamic_cast<UnitNode*>(record.target);
        if (unit && record.value != 0)
            unit->addSkillPoint(static_cast<int>(record.value), record.damageType == kNotBelowZero);
    }
}

void BattleEffectLayer::startUnitTransformEffect(const EffectData& entry, Hold held) {
    showOnTargets(entry, held);
    for (const DamageInfo& record : entry.infos)
        after(
            0.5f, [this, record] { transform(record); }, held);
}

void BattleEffectLayer::transform(const DamageInfo& record) {
    const auto forms = record.target ? record.target->GetChildren<TransformStatusNode>()
                                     : std::vector<TransformStatusNode*>();
    if (!forms.empty()) {
        forms.front()->transform(record, [this] {
            if (party()) party()->updateHp();
        });
    }
    if (UnitLayer* panel = panelOf(record.target)) {
        panel->resetAttackerNode();
        panel->resetWaitNode();
        panel->resetTurnIcon();
        panel->resetSkillMaxImage();
        panel->resetCPCountImage();
        panel->resetChargeGaugeUI();
        panel->updateStatus();
    }
}

void BattleEffectLayer::glowOn(const DamageList& records, Hold held) {
    constexpr float kSeconds = 0.5f;
    if (records.empty()) return;
    bool isHarm = false;
    for (const DamageInfo& record : records) {
        UnitLayer* unit = panelOf(record.target);
        EnemyLayer* enemy = layerOf(record.target);
        isHarm = (unit && layerOf(record.invoker)) || (enemy && panelOf(record.invoker));
        if (unit) glow(unit->getWorldPos(), isHarm);
        if (enemy) glow(enemy->getWorldPos(), isHarm);
    }
    Quorvane::AudioManager::getInstance()->playEffectFrameMax(isHarm ? "sse_StatusDown" : "sse_StatusUp", 1);
    after(
        kSeconds, [this, records] { updateStatusOf(records); }, std::move(held));
}

// Lights rise, or sink where it does harm.
void BattleEffectLayer::glow(Vec2 place, bool isHarm) {
    constexpr int kLights = 9;
    constexpr float kSeconds = 0.45f, kWay = 100, kWidth = 110;
    for (int i = 0; i < kLights; ++i) {
        const float share = static_cast<float>(std::rand() % 101) / 100;
        auto* light = engine::Sprite::create("Battle/shot.png");
        light->setBlendFunc(engine::BlendFunc::additive);
        light->setColor(isHarm ? engine::Color3B(190, 90, 255) : engine::Color3B(255, 220, 110));
        light->setScale(0.6f + 0.6f * share);
        const float start = isHarm ? kWay / 2 : -kWay / 2;
        light->setPosition(convertToNodeSpace(
            place + Vec2(kWidth * (static_cast<float>(i) / (kLights - 1) - 0.5f), start + 20 * share)));
        addChild(light);
        light->runAction(engine::Sequence::create(
            engine::Spawn::create(engine::MoveBy::create(kSeconds, {0, isHarm ? -kWay : kWay}),
                                  engine::FadeOut::create(kSeconds)),
            engine::RemoveSelf::create()));
    }
}

}  // namespace Battle
