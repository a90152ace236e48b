#include "Classes/Battle/View/Effect/BattleEffectLayer.h"

#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/MessageType.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Enemy/AreaLayer.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/drawing/Sprite.h"

#include <algorithm>
#include <map>

using Drelm::Framework::Battle::parameterAs;
using engine::CallFunc;
using engine::DelayTime;
using engine::Sequence;

namespace Battle {
namespace {

constexpr float kFlight = 0.15f;        // of a shot, seconds
constexpr float kLongestVolley = 0.9f;  // all hits of an attack
constexpr float kBetweenHits = 0.06f, kBetweenEnemyHits = 0.3f, kAfterHits = 0.35f;
constexpr int kMostShots = 24;  // of a volley; the other hits are only numbers

const engine::Color3B kShotColors[] = {{255, 255, 255}, {255, 110, 80}, {90, 230, 120},
                                       {90, 170, 255},  {255, 225, 90}, {255, 130, 190}};

// What a message carries under a name; an empty one if it doesn't.
template <class T>
T valueOr(const Message& message, const char* name, T absent) {
    auto* parameter = parameterAs<T>(message.GetParamaer(name));
    return parameter ? parameter->GetValue() : absent;
}

}  // namespace

bool BattleEffectLayer::init() {
    if (!Layer::init()) return false;
    BattleManager* battle = BattleManager::getInstance();
    State* any = battle->GetState(StateId::Any);
    for (auto handler : {&BattleEffectLayer::onPlayerAttackEffect, &BattleEffectLayer::onEnemyAttackEffect,
                         &BattleEffectLayer::onPartyDamaged, &BattleEffectLayer::onEnemyDamaged}) {
        any->SetDelegatorM(State::PhaseMessage, this, handler);
    }
    any->SetDelegatorM(State::PhaseMessageConsumed, this, &BattleEffectLayer::onHeal);
    return true;
}

// ---- Who is where ----

PartyLayer* BattleEffectLayer::party() const {
    auto* scene = BattleSceneBase::getInstance();
    return scene ? scene->getPartyLayer() : nullptr;
}

UnitLayer* BattleEffectLayer::panelOf(const CharacterNode* unit) const {
    return party() && dynamic_cast<const UnitNode*>(unit) ? party()->getUnitLayerAtIndex(unit->getIndex())
                                                          : nullptr;
}

EnemyLayer* BattleEffectLayer::layerOf(const CharacterNode* enemy) const {
    auto* scene = BattleSceneBase::getInstance();
    BattleLayer* battle = scene ? scene->getBattleLayer() : nullptr;
    FloorLayer* floor = battle ? battle->getAreaLayer()->getFloorLayer() : nullptr;
    return floor && dynamic_cast<const EnemyNode*>(enemy) ? floor->getEnemyLayerAtIndex(enemy->getIndex())
                                                          : nullptr;
}

BattleEffectLayer::Hold BattleEffectLayer::holdBattle() {
    Hold shared = hold.lock();
    if (!shared) hold = shared = BattleManager::holdState();
    return shared;
}

void BattleEffectLayer::after(float delay, std::function<void()> action) {
    runAction(
        Sequence::create(DelayTime::create(delay), CallFunc::create([action, held = holdBattle()]() mutable {
                             if (action) action();
                             held.reset();
                         })));
}

void BattleEffectLayer::shoot(Vec2 from, Vec2 to, int color, float delay) {
    auto* shot = engine::Sprite::create("Battle/shot.png");
    shot->setPosition(convertToNodeSpace(from));
    shot->setBlendFunc(engine::BlendFunc::additive);
    shot->setColor(kShotColors[color >= 0 && color <= 5 ? color : 0]);
    shot->setVisible(false);
    addChild(shot);
    shot->runAction(
        Sequence::create(DelayTime::create(delay), engine::Show::create(),
                         engine::Spawn::create(engine::MoveTo::create(kFlight, convertToNodeSpace(to)),
                                               engine::ScaleTo::create(kFlight, 1.6f)),
                         engine::RemoveSelf::create()));
}

// ---- The party strikes ----

void BattleEffectLayer::onPlayerAttackEffect(Message* message) {
    const int type = message->GetType();
    if (type != MessageType::SimplePartyAttack && type != MessageType::FeverAttackSequence &&
        type != MessageType::SkillEffectAnimation && type != MessageType::AbnormalDamageEffect) {
        return;
    }
    hitEnemies(valueOr(*message, MessageParameter::DamageInfos, DamageList()),
               valueOr(*message, "delay_time", 0.0f));
}

void BattleEffectLayer::hitEnemies(const DamageList& records, float delay) {
    if (records.empty()) return;
    const float count = static_cast<float>(records.size());
    const float step = std::min(kBetweenHits, kLongestVolley / count);
    const int shotEvery = 1 + static_cast<int>(records.size()) / kMostShots;
    std::map<std::pair<const CharacterNode*, const CharacterNode*>, std::size_t> last;
    for (std::size_t i = 0; i < records.size(); ++i) last[{records[i].invoker, records[i].target}] = i;
    for (std::size_t i = 0; i < records.size(); ++i) {
        DamageInfo record = records[i];
        EnemyLayer* enemy = layerOf(record.target);
        if (!enemy) continue;
        const float time = delay + step * static_cast<float>(i);
        UnitLayer* unit = panelOf(record.invoker);
        if (unit && static_cast<int>(i) % shotEvery == 0) {
            shoot(unit->getWorldPos(), enemy->getWorldPos(), record.attribute, time);
        }
        record.isLastHit = last[{record.invoker, record.target}] == i;
        after(time + kFlight, [this, record] {
            EnemyLayer* layer = layerOf(record.target);
            if (!layer) return;
            layer->setDamageAnimation(record);
            record.isLastHit ? layer->startDamageEffect() : layer->startHitEffect();
            Quorvane::AudioManager::getInstance()->playEffectFrameMax("sse_011", 1);
            if (party()) party()->decrementAttackCount();
        });
    }
    after(delay + step * count + kFlight + kAfterHits, nullptr);
}

// ---- Enemies strike ----

void BattleEffectLayer::onEnemyAttackEffect(Message* message) {
    if (message->GetType() != MessageType::SimpleEnemyAttack) return;
    hitParty(valueOr(*message, MessageParameter::DamageInfos, DamageList()),
             valueOr(*message, MessageParameter::Animation, std::string()) == "parallel");
}

void BattleEffectLayer::hitParty(const DamageList& records, bool isAtOnce) {
    if (records.empty()) return;
    constexpr float kWindUp = 0.25f;
    if (EnemyLayer* enemy = layerOf(records.front().invoker)) enemy->showAttackEffect();
    float time = kWindUp;
    for (const DamageInfo& record : records) {
        EnemyLayer* enemy = layerOf(record.invoker);
        UnitLayer* unit = panelOf(record.target);
        if (enemy && unit) shoot(enemy->getWorldPos(), unit->getWorldPos(), record.attribute, time);
        after(time + kFlight, [this, record] {
            if (UnitLayer* struck = panelOf(record.target))
                struck->showDamageEffect(record.value, record.attribute);
            if (party()) party()->previewDamageData(record.value, record.attribute);
            Quorvane::AudioManager::getInstance()->playEffectFrameMax("sse_012", 1);
            if (auto* scene = BattleSceneBase::getInstance()) scene->shakeScreenSmall();
        });
        if (!isAtOnce) time += kBetweenEnemyHits;
    }
    after(time + kFlight + kAfterHits, nullptr);
}

// ---- Damage without an attack ----

void BattleEffectLayer::onPartyDamaged(Message* message) {
    if (message->GetType() != MessageType::PartyDamage) return;
    static const std::vector<std::string> kShown{"virus", "spend", "damage_panel", "poison", "field_damage"};
    const auto type = valueOr(*message, MessageParameter::DamageType, std::string());
    const DamageList records = valueOr(*message, MessageParameter::DamageInfos, DamageList());
    if (records.empty() || !party() || std::find(kShown.begin(), kShown.end(), type) == kShown.end()) return;
    party()->showDamage(records.front().value, 0);
    after(0.7f, [this] { party()->updateHp(); });
}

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

// ---- Heals ----

void BattleEffectLayer::onHeal(Message* message) {
    const int type = message->GetType();
    if (type == MessageType::EnemyColorGain) {
        return showHealOfEnemies(valueOr(*message, MessageParameter::DamageInfos, DamageList()));
    }
    if (type != MessageType::AttackHeal && type != MessageType::Heal) return;
    const std::string kind = valueOr(*message, MessageParameter::Type, std::string());
    if (kind == "heal_enemy") {
        return showHealOfEnemies(valueOr(*message, MessageParameter::DamageInfos, DamageList()));
    }
    const long long points = valueOr(*message, MessageParameter::Heal, 0LL);
    if (points <= 0 || !party()) return;
    party()->setHealPoint(points, true);
    party()->showHealEffect(kind == "overheal_party");
    after(0.7f, [this] { party()->updateHp(); });
}

void BattleEffectLayer::showHealOfEnemies(const DamageList& records) {
    for (const DamageInfo& record : records) {
        if (EnemyLayer* enemy = layerOf(record.target)) enemy->showHeal(record.value);
    }
}

}  // namespace Battle
