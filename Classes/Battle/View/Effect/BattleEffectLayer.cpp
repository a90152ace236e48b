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
#include "Classes/Battle/View/Effect/TutorialBattleEffectLayer.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Message/PuzzleSkillCutinLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/Battle/View/Resource/UILayerPool.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using engine::CallFunc;
using engine::DelayTime;
using engine::Sequence;

namespace Battle {
namespace {

const engine::Color3B kShotColors[] = {{255, 255, 255}, {255, 110, 80}, {90, 230, 120},
                                       {90, 170, 255},  {255, 225, 90}, {255, 130, 190}};

}  // namespace

BattleEffectLayer::BattleEffectLayer() = default;
BattleEffectLayer::~BattleEffectLayer() = default;

BattleEffectLayer* BattleEffectLayer::create() {
    if (!My::player()->isTutorialBattleCompleted()) return engine::make<TutorialBattleEffectLayer>();
    return engine::make<BattleEffectLayer>();
}

bool BattleEffectLayer::init() {
    if (!Layer::init()) return false;
    wantsAutoSkip = isAutoSkipWanted();
    using Layer = BattleEffectLayer;
    BattleManager* battle = BattleManager::getInstance();
    // Each looks for the messages that it knows.
    const std::pair<State::PhaseType, std::vector<void (Layer::*)(Message*)>> heard[] = {
        {State::PhaseMessage,
         {&Layer::onPlayerAttackEffect, &Layer::onEnemyAttackEffect, &Layer::onPartyDamaged,
          &Layer::onEnemyDamaged, &Layer::onSkillEffect, &Layer::onInvokePuzzleSkill,
          &Layer::onDebugSettingStatus}},
        {State::PhaseMessageConsumed,
         {&Layer::onHeal, &Layer::onEnemyColorGain, &Layer::onEnemyResurrection,
          &Layer::onEnemyEmotionalExpression, &Layer::onStatusChanged, &Layer::onSuicideSkill,
          &Layer::onExplosionBombBlock, &Layer::onBlockBurstEnd, &Layer::onUnitAngerHpEffect,
          &Layer::onPartyCureBadStatus, &Layer::onChangeGauge, &Layer::startChangeBombRangeEffect}}};
    for (const auto& [phase, handlers] : heard) {
        for (const auto handler : handlers)
            battle->GetState(StateId::Any)->SetDelegatorM(phase, this, handler);
    }
    const struct {
        int state;
        State::PhaseType phase;
        void (Layer::*handler)();
    } phases[] = {{StateId::PartyAttack, State::PhaseBegin, &Layer::onPartyAttackBegin},
                  {StateId::PartyAttack, State::PhaseEnd, &Layer::showTotalDamageForAllEnemies},
                  {StateId::PartyAttack, State::PhaseEnd, &Layer::showTotalExtraDamageForAllEnemies},
                  {StateId::FeverAttack, State::PhaseEnd, &Layer::showTotalDamageForAllEnemies},
                  {StateId::FeverAttack, State::PhaseEnd, &Layer::showTotalExtraDamageForAllEnemies},
                  {StateId::EnemyCounter, State::PhaseEnd, &Layer::startEnemyCounterSkillEffect},
                  {StateId::EnemyReflectAttack, State::PhaseEnd, &Layer::startEnemyReflectAttackEffect},
                  {StateId::EnemySkill, State::PhaseEnd, &Layer::onEnemySkillEnd},
                  {StateId::EnemyChangeFormSkill, State::PhaseEnd, &Layer::onEnemySkillEnd},
                  {StateId::TotalWarEnemyChangeFormSkill, State::PhaseEnd, &Layer::onEnemySkillEnd},
                  {StateId::AppearEnemy, State::PhaseBegin, &Layer::updateInfluenceField},
                  {StateId::DecreaseFieldStatusTurn, State::PhaseExit, &Layer::updateInfluenceField},
                  {StateId::TotalWarDecreaseFieldStatusTurn, State::PhaseExit, &Layer::updateInfluenceField}};
    battle->GetState(StateId::AppearEnemy)->SetDelegatorM(State::PhaseMessage, this, &Layer::onEnemiesAppear);
    for (const auto& row : phases) battle->GetState(row.state)->SetDelegator(row.phase, this, row.handler);
    BlockBreakSkillNodeBase::display = [layer = engine::WeakPtr<BattleEffectLayer>(this)](Message* message) {
        if (layer.get()) layer.get()->onInvokeBlockBreakSkill(message);
    };
    return true;
}

// The debug menu can shorten attacks.
void BattleEffectLayer::onDebugSettingStatus(Message* message) {
    if (message->GetType() != MessageType::DebugMode) return;
    if (valueOr(*message, "SettingTarget", std::string()) == "SkipSetting")
        setIsEnabledAutoSkip(valueOr(*message, "Value", false));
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

Drelm::Framework::UI::UILayer* BattleEffectLayer::getPlayableEffect(const std::string& file) {
    auto& pool = playableEffectPool[file];
    if (!pool) pool = std::make_unique<UILayerPool>(file);
    auto* effect = pool->getPlayableUILayer();
    if (effect) effect->playTimeline("Default Timeline");
    return effect;
}

void BattleEffectLayer::removePlayableEffectPool(const std::string& file) {
    playableEffectPool.erase(file);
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

}  // namespace Battle
