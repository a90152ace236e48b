// What is seen on the enemies: hits, heals, and how they come back.
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Status/ColorGainStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/MessageType.h"
#include "Classes/Battle/Common/Turn/StateId.h"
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

constexpr float kLongestVolley = 0.9f;  // all hits of an attack, seconds
constexpr float kBetweenHits = 0.06f, kAfterHits = 0.35f, kBeforeExtra = 0.2f;
constexpr int kMostShots = 24;  // of a volley; the other hits are only numbers

// Hits fall all over the enemy.
Vec2 scattered(const EnemyLayer& enemy) {
    auto share = [] { return static_cast<float>(std::rand() % 101) / 100 - 0.5f; };
    const Size size = enemy.getEnemySize();
    return enemy.getWorldPos() + Vec2(share() * size.width * 0.4f, share() * size.height * 0.25f);
}

// The last hit of a unit on an enemy is a big one; in a fever it may stand for very many.
enum class Force { Usual, Big, Huge };
Force forceOf(const DamageInfo& record) {
    constexpr int kHuge = 1000;
    if (record.damageType == EnemyDamageLabel::SkillDamage || !record.isLastHit) return Force::Usual;
    return record.attackCount < kHuge ? Force::Big : Force::Huge;
}

std::string shotOf(const DamageInfo& record) {
    const auto* effects = EffectResourceManager::getInstance();
    switch (forceOf(record)) {
        case Force::Usual:
            return effects->getUnitAttackEffectName(record.attribute);
        case Force::Big:
            return effects->getUnitAttackBigEffectName(record.attribute);
        case Force::Huge:
            break;
    }
    return effects->getUnitAttackHugeEffectName(record.attribute);
}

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

// ---- The party strikes ----

void BattleEffectLayer::onPlayerAttackEffect(Message* message) {
    const int type = message->GetType();
    const bool isSkill =
        type == MessageType::SkillEffectAnimation || type == MessageType::AbnormalDamageEffect;
    if (!isSkill && type != MessageType::SimplePartyAttack && type != MessageType::FeverAttackSequence)
        return;
    DamageList records = valueOr(*message, MessageParameter::DamageInfos, DamageList());
    if (isSkill) {
        for (DamageInfo& record : records) record.damageType = EnemyDamageLabel::SkillDamage;
    } else {  // a unit's numbers add up to its last hit on each enemy
        std::map<std::pair<const CharacterNode*, const CharacterNode*>, DamageInfo*> last;
        for (DamageInfo& record : records) {
            if (record.damageType == DamageInfo::Normal) record.damageType = EnemyDamageLabel::PanelAttack;
            record.isLastHit = false;
            last[{record.invoker, record.target}] = &record;
        }
        for (auto& [pair, record] : last) record->isLastHit = true;
    }
    const auto state = BattleManager::getInstance()->getCurrentState();
    if (state.isState(StateId::PartyAttack) || state.isState(StateId::FeverAttack)) sumDamage(records);
    hitEnemies(records, valueOr(*message, "delay_time", 0.0f));
}

void BattleEffectLayer::hitEnemies(const DamageList& records, float delay) {
    if (records.empty()) return;
    const float count = static_cast<float>(records.size());
    const float step = std::min(kBetweenHits, kLongestVolley / count);
    const int shotEvery = 1 + static_cast<int>(records.size()) / kMostShots;
    float time = delay;
    for (std::size_t i = 0; i < records.size(); ++i, time += step) {
        EnemyLayer* enemy = layerOf(records[i].target);
        if (!enemy) continue;
        const Vec2 place = scattered(*enemy);
        const bool isShot = static_cast<int>(i) % shotEvery == 0 || records[i].isLastHit;
        UnitLayer* unit = panelOf(records[i].invoker);
        if (unit && isShot) launch(shotOf(records[i]), unit->getWorldPos(), place, time);
        after(time + kFlight, [this, place, isShot, record = records[i]] {
            isShot ? strike(place, record) : hitEnemy(record);
        });
    }
    after(time + kFlight + kAfterHits, nullptr);
}

void BattleEffectLayer::strike(Vec2 place, const DamageInfo& record) {
    EnemyLayer* enemy = layerOf(record.target);
    if (record.damageType == EnemyDamageLabel::SkillDamage) {
        flash(place, record.attribute, record.isLastHit);
        burst(place, record.attribute);
        return hitEnemy(record);
    }
    const auto* effects = EffectResourceManager::getInstance();
    const Force force = forceOf(record);
    UILayer* hit = nullptr;
    if (force == Force::Usual) {
        hit = getPlayableEffect(effects->getUnitAttackHitEffectName(record.attribute));
    } else {
        hit = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
            force == Force::Big ? effects->getUnitAttackBigHitEffectName(record.attribute)
                                : effects->getUnitAttackHugeHitEffectName(record.attribute));
    }
    if (!enemy || !hit) return hitEnemy(record);
    hit->setPosition(enemy->convertToNodeSpace(place));
    hit->setRemoveByComplete(true);
    enemy->addChild(hit, 1);
    if (force == Force::Usual) return hitEnemy(record);
    const auto land = std::make_shared<std::function<void()>>(
        [layer = engine::WeakPtr<BattleEffectLayer>(this), record, held = holdBattle()] {
            if (layer.get()) layer.get()->hitEnemy(record);
        });
    const auto landOnce = [land] {
        if (const auto function = std::exchange(*land, nullptr)) function();
    };
    hit->AddDelegate([landOnce](Node*, const std::string& event) {
        if (event == "FX_SHAKE_BIG") landOnce();
    });
    playTimelineThen(hit, "Default Timeline", landOnce);  // at its end at the latest
}

void BattleEffectLayer::hitEnemy(const DamageInfo& record) {
    EnemyLayer* enemy = layerOf(record.target);
    if (!enemy) return;
    const bool isSkill = record.damageType == EnemyDamageLabel::SkillDamage;
    enemy->setDamageAnimation(record);
    if (record.value > 0 || !isSkill) record.isLastHit ? enemy->startDamageEffect() : enemy->startHitEffect();
    Quorvane::AudioManager::getInstance()->playEffectFrameMax("sse_011", 1);
    if (auto* scene = BattleSceneBase::getInstance(); scene && record.isLastHit) scene->shakeScreenSmall();
    if (!isSkill && party()) party()->decrementAttackCount();
    if (!record.hasExtraDamage) return;
    DamageInfo extra = record;
    extra.damageType = EnemyDamageLabel::SkillDamage;  // with a number of its own
    after(kBeforeExtra, [this, extra] {
        if (EnemyLayer* layer = layerOf(extra.target))
            layer->setDamageAnimation(extra, -1, extra.extraDamage, true);
    });
}

void BattleEffectLayer::flash(Vec2 place, int color, bool isLarge) {
    constexpr float kSeconds = 0.2f;
    auto* light = engine::Sprite::create("Battle/hit.png");
    light->setPosition(convertToNodeSpace(place));
    light->setBlendFunc(engine::BlendFunc::additive);
    light->setColor(shotColor(color));
    light->setScale(isLarge ? 0.6f : 0.3f);
    light->setRotation(static_cast<float>(std::rand() % 90));
    addChild(light);
    light->runAction(engine::Sequence::create(
        engine::Spawn::create(engine::ScaleTo::create(kSeconds, isLarge ? 1.7f : 0.9f),
                              engine::FadeOut::create(kSeconds)),
        engine::RemoveSelf::create()));
}

void BattleEffectLayer::burst(Vec2 place, int color) {
    static constexpr const char* kMarks[] = {"fire", "wood", "aqua", "elec"};
    constexpr int kMostMarks = 9;
    constexpr float kSeconds = 0.45f, kStart = 50, kReach = 80, kRound = 6.2832f;
    if (color < 1 || color > 4) return;
    for (int i = 0; i < kMostMarks; ++i) {
        const float share = static_cast<float>(std::rand() % 101) / 100;
        const float angle = kRound * (static_cast<float>(i) + share) / kMostMarks;
        const Vec2 way(std::cos(angle), std::sin(angle));
        auto* mark = engine::Sprite::create(std::string("Battle/mark_") + kMarks[color - 1] + ".png");
        mark->setPosition(convertToNodeSpace(place + way * kStart));  // the number stays readable
        mark->setScale(0.5f + 0.7f * share);
        mark->setRotation(static_cast<float>(std::rand() % 60 - 30));
        addChild(mark);
        mark->runAction(engine::Sequence::create(
            engine::Spawn::create(engine::MoveBy::create(kSeconds, way * (kReach * (0.6f + 0.4f * share))),
                                  engine::ScaleTo::create(kSeconds, 0.2f), engine::FadeOut::create(kSeconds)),
            engine::RemoveSelf::create()));
    }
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
