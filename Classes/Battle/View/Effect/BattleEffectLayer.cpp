#include "Classes/Battle/View/Effect/BattleEffectLayer.h"

#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakSkillNodeBase.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Barrier/DamageBarrierStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Effect/MessageValues.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Message/PuzzleSkillCutinLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/Battle/View/Resource/UILayerPool.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using engine::CallFunc;
using engine::DelayTime;
using engine::Sequence;

namespace Battle {
namespace {

constexpr float kBetweenEnemyHits = 0.3f, kAfterHits = 0.35f;  // seconds

const engine::Color3B kShotColors[] = {{255, 255, 255}, {255, 110, 80}, {90, 230, 120},
                                       {90, 170, 255},  {255, 225, 90}, {255, 130, 190}};

}  // namespace

BattleEffectLayer::BattleEffectLayer() = default;
BattleEffectLayer::~BattleEffectLayer() = default;

bool BattleEffectLayer::init() {
    if (!Layer::init()) return false;
    BattleManager* battle = BattleManager::getInstance();
    State* any = battle->GetState(StateId::Any);
    for (auto handler : {&BattleEffectLayer::onPlayerAttackEffect, &BattleEffectLayer::onEnemyAttackEffect,
                         &BattleEffectLayer::onPartyDamaged, &BattleEffectLayer::onEnemyDamaged,
                         &BattleEffectLayer::onSkillEffect, &BattleEffectLayer::onInvokePuzzleSkill}) {
        any->SetDelegatorM(State::PhaseMessage, this, handler);
    }
    for (auto handler : {&BattleEffectLayer::onHeal, &BattleEffectLayer::onEnemyColorGain,
                         &BattleEffectLayer::onEnemyResurrection, &BattleEffectLayer::onEnemyStatusChanged,
                         &BattleEffectLayer::onEnemySuicide, &BattleEffectLayer::onExplosionBombBlock,
                         &BattleEffectLayer::onBlockBurstEnd}) {
        any->SetDelegatorM(State::PhaseMessageConsumed, this, handler);
    }
    battle->GetState(StateId::PartyAttack)
        ->SetDelegator(State::PhaseBegin, this, &BattleEffectLayer::onPartyAttackBegin);
    for (int state : {StateId::PartyAttack, StateId::FeverAttack}) {
        battle->GetState(state)->SetDelegator(State::PhaseEnd, this,
                                              &BattleEffectLayer::showTotalDamageForAllEnemies);
    }
    battle->GetState(StateId::PartyAttack)
        ->SetDelegator(State::PhaseEnd, this, &BattleEffectLayer::showTotalExtraDamageForAllEnemies);
    BlockBreakSkillNodeBase::display = [layer = engine::WeakPtr<BattleEffectLayer>(this)](Message* message) {
        if (layer.get()) layer.get()->onInvokeBlockBreakSkill(message);
    };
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

int BattleEffectLayer::viewIndexOf(const CharacterNode* unit) {
    const auto* node = dynamic_cast<const UnitNode*>(unit);
    return node ? node->viewIndex : 0;
}

BattleEffectLayer::Hold BattleEffectLayer::holdBattle() {
    Hold shared = hold.lock();
    if (!shared) hold = shared = BattleManager::holdState();
    return shared;
}

void BattleEffectLayer::after(float delay, std::function<void()> action, Hold held) {
    if (!held) held = holdBattle();
    runAction(Sequence::create(DelayTime::create(delay),
                               CallFunc::create([action, held = std::move(held)]() mutable {
                                   if (action) action();
                                   held.reset();
                               })));
}

engine::Color3B BattleEffectLayer::shotColor(int color) {
    return kShotColors[color >= 0 && color <= 5 ? color : 0];
}

void BattleEffectLayer::shoot(Vec2 from, Vec2 to, int color, float delay) {
    auto* shot = engine::Sprite::create("Battle/shot.png");
    shot->setPosition(convertToNodeSpace(from));
    shot->setBlendFunc(engine::BlendFunc::additive);
    shot->setColor(shotColor(color));
    shot->setVisible(false);
    addChild(shot);
    shot->runAction(
        Sequence::create(DelayTime::create(delay), engine::Show::create(),
                         engine::Spawn::create(engine::MoveTo::create(kFlight, convertToNodeSpace(to)),
                                               engine::ScaleTo::create(kFlight, 1.6f)),
                         engine::RemoveSelf::create()));
}

Drelm::Framework::UI::UILayer* BattleEffectLayer::getPlayableEffect(const std::string& file) {
    auto& pool = playableEffectPool[file];
    if (!pool) pool = std::make_unique<UILayerPool>(file);
    auto* effect = pool->getPlayableUILayer();
    if (effect) effect->playTimeline("Default Timeline");
    return effect;
}

void BattleEffectLayer::launch(const std::string& layout, Vec2 from, Vec2 to, float delay) {
    after(delay, [this, layout, from, to] {
        auto* shot = getPlayableEffect(layout);
        if (!shot) return;
        shot->setPosition(convertToNodeSpace(from));
        shot->runAction(Sequence::create(engine::MoveTo::create(kFlight, convertToNodeSpace(to)),
                                         engine::RemoveSelf::create()));
        addChild(shot);
    });
}

// ---- Enemies strike ----

void BattleEffectLayer::onEnemyAttackEffect(Message* message) {
    const int type = message->GetType();
    if (type != MessageType::SimpleEnemyAttack && type != MessageType::Counter &&
        type != MessageType::BarrierReflection) {
        return;
    }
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
        if (enemy && unit) {
            launch(EffectResourceManager::getInstance()->getEnemyAttackEffectName(record.attribute),
                   enemy->getWorldPos(), unit->getWorldPos(), time);
        }
        after(time + kFlight, [this, record] {
            if (!hitBarrier(record)) {
                if (UnitLayer* struck = panelOf(record.target))
                    struck->showDamageEffect(record.value, record.attribute);
                if (party()) party()->previewDamageData(record.value, record.attribute);
            }
            Quorvane::AudioManager::getInstance()->playEffectFrameMax("see_PartyDamage", 1);
            if (auto* scene = BattleSceneBase::getInstance()) scene->shakeScreenSmall();
        });
        if (!isAtOnce) time += kBetweenEnemyHits;
    }
    after(time + kFlight + kAfterHits, nullptr);
}

bool BattleEffectLayer::hitBarrier(const DamageInfo& record) {
    DamageBarrierStatusNode* barrier = DamageBarrierStatusNode::of(record.target);
    if (!barrier || barrier->getWallValue() == 0) return false;
    auto* message = new Message(MessageType::DamageBarrierHit);
    message->SetValue(MessageParameter::DamageInfos, DamageList{record});
    barrier->GetManager()->PostMessage(message);
    updateBarrier(record);
    return true;
}

// The wall shows the hit and what is left of it, or falls. One that won't rise again is gone then.
void BattleEffectLayer::updateBarrier(const DamageInfo& record) {
    static constexpr const char* kElements[] = {"None", "Fire", "Wood", "Aqua", "Elec"};
    static const engine::Color3B kLines[] = {
        {166, 166, 166}, {255, 38, 0}, {0, 180, 0}, {4, 50, 255}, {255, 185, 0}};
    DamageBarrierStatusNode* barrier = DamageBarrierStatusNode::of(record.target);
    if (!barrier) return;
    barrier->damaged(record.value);
    UnitLayer* panel = panelOf(record.target);
    auto* wall = panel ? panel->getDamageBarrier() : nullptr;
    if (!wall) return;
    wall->setVisible(true);
    auto* damage = wall->GetUIComponentAtAll<engine::Label>("txt_Damage");
    if (damage) damage->setString(std::to_string(record.value));
    if (barrier->getWallValue() == 0) {
        wall->setTimelineEndCallback([panel, wall, barrier](const std::string& timeline) {
            if (timeline != "break") return;
            wall->setVisible(false);
            for (auto* left : panel->getUnitNode()->GetChildren<DamageBarrierStatusNode>()) {
                if (left != barrier || left->getIsBarrierResurrection() != 0) continue;
                left->GetManager()->DestroyNodeNow(left);
                break;
            }
        });
        return wall->playTimeline("break");
    }
    if (record.attribute >= 0 && record.attribute < static_cast<int>(std::size(kLines))) {
        if (Node* line = wall->GetUIComponentAtAll("WallLine")) line->setColor(kLines[record.attribute]);
        if (damage) {
            damage->setBMFontFilePath(std::string("asset/images/font/fnt_Damage") +
                                      kElements[record.attribute] + ".fnt");
        }
    }
    if (auto* points = wall->GetUIComponentAtAll<engine::Label>("txt_WallHP")) {
        points->setString(std::to_string(barrier->getWallValue()));
    }
    wall->setTimelineEndCallback([wall](const std::string& timeline) {
        if (timeline == "hit") wall->playTimeline("wait");
    });
    wall->playTimeline("hit");
}

// ---- Damage without an attack ----

void BattleEffectLayer::onPartyDamaged(Message* message) {
    if (message->GetType() != MessageType::PartyDamage) return;
    static const std::vector<std::string> kShown{"virus", "spend", "damage_panel", "poison", "field_damage"};
    const auto type = valueOr(*message, MessageParameter::DamageType, std::string());
    const DamageList records = valueOr(*message, MessageParameter::DamageInfos, DamageList());
    if (records.empty() || !party() || std::find(kShown.begin(), kShown.end(), type) == kShown.end()) return;
    showDamageOfParty(records.front().value);
}

void BattleEffectLayer::showDamageOfParty(long long damage) {
    party()->showDamage(damage, 0);
    after(0.7f, [this] { party()->updateHp(); });
}

// ---- Heals ----

void BattleEffectLayer::onHeal(Message* message) {
    const int type = message->GetType();
    if (type != MessageType::AttackHeal && type != MessageType::Heal) return;
    const std::string kind = valueOr(*message, MessageParameter::Type, std::string());
    if (kind == "heal_enemy") {
        return showHealOfEnemies(valueOr(*message, MessageParameter::DamageInfos, DamageList()));
    }
    const long long points = valueOr(*message, MessageParameter::Heal, 0LL);
    const bool isBeyondMaximum = kind == "overheal_party";
    DamageInfo record;
    record.invoker = valueOr<UnitNode*>(*message, MessageParameter::Invoker, nullptr);
    record.value = points;
    record.damageType = isBeyondMaximum ? EffectData::kOverHeal : 0;
    if (type == MessageType::Heal && collectPuzzleSkill(EffectType::HEAL, *message, {record}, record.invoker))
        return;
    showHealOfParty(points, isBeyondMaximum);
}

void BattleEffectLayer::showHealOfParty(long long points, bool isBeyondMaximum) {
    if (points <= 0 || !party()) return;
    party()->setHealPoint(points, true);
    party()->showHealEffect(isBeyondMaximum);
    after(0.7f, [this] { party()->updateHp(); });
}

}  // namespace Battle
