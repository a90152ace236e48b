// What skills put on fighters, and how they move gauges.
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Effect/CCBIEffectLayer.h"
#include "Classes/Battle/View/Effect/MessageValues.h"
#include "Classes/Battle/View/Enemy/EnemyHpGauge.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "Classes/Battle/View/Party/BattleFooterLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrame.h"
#include "platform/engine/effect/ParticleSystem.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <cstdlib>
#include <map>

using Drelm::Framework::UI::UILayer;

namespace Battle {
namespace {

// Panels that an enemy drops on the board
bool isDrop(const DamageInfo& record) {
    const std::string& id = record.animationId;
    return id == "drop_poison" || id == "drop_hacking" || id == "drop_worm";
}

}  // namespace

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
    const auto found = kQueued.find(message->GetType());
    if (found == kQueued.end()) return;
    EffectType type = found->second;
    const DamageList records = valueOr(*message, MessageParameter::DamageInfos, DamageList());
    if (records.empty()) {
        if (message->GetType() == MessageType::RemoveEnhancement)
            BattleManager::getInstance()->PostMessage(new Message(MessageType::PartyStatusChanged));
        return;
    }
    const bool isOfPuzzleSkill = message->GetType() == MessageType::DummyEnchantEffect ||
                                 message->GetType() == MessageType::SkillPointCharge;
    if (isOfPuzzleSkill && collectPuzzleSkill(type, *message, records, records.front().invoker)) return;
    if (type == EffectType::UNIT_SKILL_DELAY_TURN) delaySkills(records);
    if (std::any_of(records.begin(), records.end(), isDrop)) type = EffectType::DROP_BLOCK;
    const float delay = valueOr(*message, "delay_time", 0.0f);
    const EffectData entry{type, records, -1, records.front().invoker};
    if (type == EffectType::UNIT_TO_ENEMY_DEBUFF) return showAfterAttack(entry, delay);
    delay > 0 ? after(delay, [this, entry] { addEffect(entry); }) : addEffect(entry);
}

void BattleEffectLayer::onPartyCureBadStatus(Message* message) {
    if (message->GetType() != MessageType::Cure) return;
    DamageInfo record;
    record.animationId = valueOr(*message, MessageParameter::Animation, std::string());
    addEffect({EffectType::PARTY_CURE_BAD_STATUS, {record}});
    addEffect({EffectType::PARTY_STATUS, {}});
}

void BattleEffectLayer::onStatusChanged(Message* message) {
    if (message->GetType() == MessageType::FeverSwitching && party()) party()->hidePuzzleSkilleffect();
    if (message->GetType() == MessageType::EnemyStatusChanged) addEffect({EffectType::ENEMY_STATUS, {}});
    if (message->GetType() == MessageType::PartyStatusChanged) addEffect({EffectType::PARTY_STATUS, {}});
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

// ---- Enemies weaken units ----

// Some statuses fly from the enemy to the unit first.
void BattleEffectLayer::showEnemyToUnitDebuffEffect(const EffectData& entry, Hold held) {
    constexpr float kBallFlight = 0.1f;
    auto* effects = EffectResourceManager::getInstance();
    const std::string ball = effects->getEnemyToUnitDebufBallEffectFileName(entry.infos.front().animationId);
    if (ball.empty()) return showOnTargets(entry, held);
    const auto enemies = floor() ? floor()->getEnemyLayers() : std::vector<EnemyLayer*>();
    const auto alive = std::find_if(enemies.begin(), enemies.end(),
                                    [](const EnemyLayer* enemy) { return enemy->isAliveEnemy(); });
    for (const DamageInfo& record : entry.infos) {
        const UnitLayer* unit = panelOf(record.target);
        const EnemyLayer* enemy = layerOf(record.invoker);
        if (!enemy && alive != enemies.end()) enemy = *alive;
        if (unit && enemy) emit(ball, enemy->getWorldPos(), unit->getWorldPos(), kBallFlight);
    }
    after(
        kBallFlight, [this, entry, held] { showOnTargets(entry, held); }, held);
}

void BattleEffectLayer::showUnitToEnemyDebuffEffect(const EffectData& entry, Hold held) {
    const std::string& id = entry.infos.front().animationId;
    if (id.empty() || id == EffectData::kNoEffect) return updateStatusOf(entry.infos);
    if (!EffectResourceManager::getInstance()->isDefinedFileName(id)) return glowOn(entry.infos, held);
    playOneByOne(id, entry.infos, nullptr, nullptr, held);
}

// A poison panel has burst: on the unit that tapped it.
void BattleEffectLayer::showBlockToUnitDebuffEffect(const std::vector<BurstBlockInfo>& panels) {
    const auto isPoison = [](const BurstBlockInfo& panel) {
        return panel.blockType == BlockType::Poison && (panel.burstStatus & 1) == 0;
    };
    if (std::none_of(panels.begin(), panels.end(), isPoison)) return;
    play(EffectResourceManager::getInstance()->createEffectLayer("poison"), PartyNode::currentUnit(), {},
         BattleManager::holdState());
}

// ---- Hacking ----

void BattleEffectLayer::startEnemyHacking(const EffectData& entry, Hold held) {
    constexpr std::size_t kSlots = 4;
    auto* effects = EffectResourceManager::getInstance();
    auto* effect =
        dynamic_cast<CCBIEffectLayer*>(effects->createEffectLayer(entry.infos.front().animationId));
    if (!effect) return showOnTargets(entry, held);
    std::vector<engine::Texture*> thumbnails;
    for (const DamageInfo& record : entry.infos) {
        const auto* unit = dynamic_cast<UnitNode*>(record.target);
        engine::Texture* texture = !unit                   ? nullptr
                                   : unit->getSkinId() > 0 ? effects->addSkinTumbTexture(unit->getSkinId())
                                                           : effects->addUnitTumbTexture(unit->getUnitId());
        if (texture) thumbnails.push_back(texture);
    }
    for (std::size_t i = 0; i < kSlots; ++i) {
        UILayer* slot = effect->getLayout()->GetChildLayer("unit_" + std::to_string(i + 1));
        auto* picture = slot ? slot->getOptionalComponent<engine::Sprite>("thumb") : nullptr;
        if (!picture) continue;
        picture->setVisible(i < thumbnails.size());
        if (i < thumbnails.size()) {
            const Size size(thumbnails[i]->getContentSize());
            picture->setSpriteFrame(engine::SpriteFrame::createWithTexture(thumbnails[i], Rect({}, size)));
        } else {
            slot->playTimeline("none");
        }
    }
    play(effect, nullptr,
         {{"DAMAGE",
           [this, records = entry.infos, next = effect->connectEffectId, held] {
               updateStatusOf(records);
               playChain(next, records, nullptr, held);
           }}},
         held);
}

void BattleEffectLayer::startTapHacking(const EffectData& entry, Hold held) {
    auto* effects = EffectResourceManager::getInstance();
    EffectLayer* effect = effects->createEffectLayer(entry.infos.front().animationId);
    const auto* shown = dynamic_cast<CCBIEffectLayer*>(effect);
    auto* number = shown ? shown->getLayout()->getOptionalComponent<engine::Sprite>("number") : nullptr;
    const std::string picture =
        "SequenceEffect/skl_tap_down/tit_TapCount_Down_" + std::to_string(entry.infos.front().value) + ".png";
    if (number && engine::Files::exists(picture)) number->setTexture(picture);
    play(effect, nullptr, {}, held);
    playChain("enemy_tap_down", entry.infos, nullptr, held);
}

// ---- Delayed turns ----

// Two characters have a way of their own: the clock turns on every enemy's gauge.
void BattleEffectLayer::showUnitToEnemyDelayTurnEffect(const EffectData& entry, Hold held) {
    const std::string& id = entry.infos.front().animationId;
    if (id != "delay_turn_morvath" && id != "delay_turn_talmuir")
        return showUnitToEnemyDebuffEffect(entry, held);
    if (!floor()) return;
    const auto readTurns = [this] {
        for (EnemyLayer* enemy : floor()->getEnemyLayers()) enemy->updateStatus();
    };
    EffectLayer* effect = EffectResourceManager::getInstance()->createEffectLayer(id);
    if (!effect) return readTurns();
    const bool isSparkling = id == "delay_turn_morvath";
    if (isSparkling) {
        for (const char* name : {"1", "2", "3", "4", "_line"}) addSparks(*effect, name, name);
    }
    for (EnemyLayer* enemy : floor()->getEnemyLayers()) {
        EffectLayer* clock = showAtTurn(*enemy, id + "_count", {16, 16});
        if (clock && isSparkling) addSparks(*clock, "1", "1");
    }
    play(effect, nullptr,
         {{"TURN_LOOP",
           [this, readTurns] {
               showEnemyGauges(false);
               readTurns();
           }},
          {"DISPLAY_HP", [this] { showEnemyGauges(true); }}},
         held);
}

// In the place that a layout keeps for them
void BattleEffectLayer::addSparks(const EffectLayer& effect, const std::string& place,
                                  const std::string& file) {
    const auto* shown = dynamic_cast<const CCBIEffectLayer*>(&effect);
    Node* node = shown ? shown->getLayout()->getOptionalComponent("pfx" + place) : nullptr;
    auto* sparks =
        engine::ParticleSystem::create("asset/images/effect/skl_quenrik/pfx_quenrik" + file + ".plist");
    if (!node || !sparks) return;
    node->removeAllChildren();
    sparks->setPosition(0, 0);
    node->addChild(sparks);
}

void BattleEffectLayer::showEnemyToleranceDelayTurnEffect(const EffectData& entry, Hold held) {
    if (entry.infos.front().animationId != "tolerance_delay01") return updateStatusOf(entry.infos);
    for (const DamageInfo& record : entry.infos) {
        if (EnemyLayer* enemy = layerOf(record.target)) showAtTurn(*enemy, "tolerance_delay_icon01", {});
    }
    EffectLayer* effect =
        EffectResourceManager::getInstance()->createEffectLayer(entry.infos.front().animationId);
    if (!effect) return glowOn(entry.infos, held);
    effect->effectPlace = SkillEffectPlace::Field;
    play(effect, nullptr, {}, held);
}

// On the number of turns until an enemy strikes
EffectLayer* BattleEffectLayer::showAtTurn(const EnemyLayer& enemy, const std::string& id, Vec2 offset) {
    constexpr float kScale = 0.6f;
    const EnemyHpGauge* gauge = enemy.isAliveEnemy() ? enemy.getEnemyHpGauge() : nullptr;
    const engine::Label* turn = gauge ? gauge->getTurnLabel() : nullptr;
    EffectLayer* effect = turn ? EffectResourceManager::getInstance()->createEffectLayer(id) : nullptr;
    if (!effect) return nullptr;
    effect->effectPlace = SkillEffectPlace::EnemyAsItStands;
    effect->setScale(kScale);
    effect->setPosition(
        convertToNodeSpace(turn->convertToWorldSpace(Vec2(turn->getContentSize()) * 0.5f) + offset));
    play(effect, nullptr, {}, nullptr);
    return effect;
}

// ---- Where there is no animation ----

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
