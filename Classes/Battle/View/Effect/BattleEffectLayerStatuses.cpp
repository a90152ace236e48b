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

namespace Battle {

void BattleEffectLayer::onSkillEffect(Message* message) {
    static constexpr int kGlowing[] = {
        MessageType::DummyEnchantEffect,  MessageType::EnemyToUnitEnhance,
        MessageType::EnemyToEnemyEnhance, MessageType::SkillPointCharge,
        MessageType::RemoveEnhancement,   MessageType::EnemyHacking,
        MessageType::PartyAttackReady,    MessageType::Guts,
        MessageType::GutsCancelled,       MessageType::EnemyTurnDelay,
        MessageType::ToleranceDelay,      MessageType::ToleranceSkillTurnDelay};
    const int type = message->GetType();
    const DamageList records = valueOr(*message, MessageParameter::DamageInfos, DamageList());
    const bool isOfPuzzleSkill =
        type == MessageType::DummyEnchantEffect || type == MessageType::SkillPointCharge;
    CharacterNode* invoker = records.empty() ? nullptr : records.front().invoker;
    if (isOfPuzzleSkill && collectPuzzleSkill(*message, records, invoker)) return;
    if (std::find(std::begin(kGlowing), std::end(kGlowing), type) != std::end(kGlowing))
        return glowOn(records);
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
    } else if (type == MessageType::TransformSkill || type == MessageType::TransformCancelled) {
        glowOn(records);
        for (const DamageInfo& record : records) after(0.5f, [this, record] { transform(record); });
    } else if (type == MessageType::SkillTurnDelay) {
        // The skill has only told by how much.
        constexpr int kNotBelowZero = 8;
        for (const DamageInfo& record : records) {
            auto* unit = dynamic_cast<UnitNode*>(record.target);
            if (unit && record.value != 0) {
                unit->addSkillPoint(static_cast<int>(record.value), record.damageType == kNotBelowZero);
            }
        }
        glowOn(records);
    }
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

void BattleEffectLayer::glowOn(const DamageList& records) {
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
    after(kSeconds, [this, records] {
        for (const DamageInfo& record : records) {
            if (UnitLayer* unit = panelOf(record.target)) unit->updateStatus();
            if (EnemyLayer* enemy = layerOf(record.target)) enemy->updateStatus();
        }
    });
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
