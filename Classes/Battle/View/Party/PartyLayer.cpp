/*
 * Ties the party's part of the battle screen to the battle's states: unit panels, hit point gauge,
 * attack gauge, skip buttons and count-down balloon. init builds the children and registers
 * handlers for the begin, update, end and messages of states, and from then on the battle drives
 * the layer. Damage is collected in pendingDamagePreview, where -1 means none, and played when the
 * enemies are done; correctHp then brings the gauge in line with the party. unitLayers is kept in
 * display order with the current unit first, so a place in it isn't a unit's index.
 */
#include "Classes/Battle/View/Party/PartyLayer.h"

#include "Classes/Battle/Common/Damage/DamageCalculator.h"
#include "Classes/Battle/Common/Factory/MakeForBattle.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/View/AutoPlay/AutoPlayLayer.h"
#include "Classes/Battle/View/Party/AttackGaugeLayer.h"
#include "Classes/Battle/View/Party/CountDownBalloon.h"
#include "Classes/Battle/View/Party/PartyHpGauge.h"
#include "Classes/Battle/View/Party/TutorialPartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SettingsStore.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UISpriteButton;

namespace Battle {
namespace {

constexpr float kMoveSeconds = 0.2f;
const engine::Color3B kDisabled(110, 115, 140);
constexpr const char *kTapButton = "button_tap", *kCountButton = "button_count";

bool isCooperative() {
    return BattleNode::getInstance()->isCooperative();
}

// Shown unless the player's setting says otherwise.
bool areCrashPointsShown() {
    return engine::SettingsStore::getBool("CP_VALUE", true);
}

// A value of 0 or less has no row to look up and earns nothing.
float crashPoints(int value) {
    return value > 0 ? DamageCalculator::blockBreakRow(value)[DamageCalculator::kCrashRate] : 0;
}

}  // namespace

// Until the tutorial battle is completed the player gets the tutorial's own layer.
PartyLayer* PartyLayer::create(PartyNode* party) {
    if (!My::player()->isTutorialBattleCompleted()) return engine::make<TutorialPartyLayer>(party);
    return makeForBattle<PartyLayer>(party);
}

// Lets go of the shared pointer only if it still points here; a layer made later may have put
// itself there already.
PartyLayer::~PartyLayer() {
    if (StatusConditionManager::display == this) StatusConditionManager::display = nullptr;
}

// The order matters: the panels, hpBarMargin and the skip layer must exist before playerRotation
// places and greys them, and the handlers registered here use the gauges without checking for
// null.
bool PartyLayer::init(PartyNode* party) {
    if (!Layer::init()) return false;
    StatusConditionManager::display = this;
    partyNode = party;
    registBattleState();
    attackGauge = engine::make<AttackGaugeLayer>();
    addChild(attackGauge, 1);
    if (party) {
        for (UnitNode* unit : party->getUnitList()) {
            unitLayers.push_back(UnitLayer::create(unit));
            addChild(unitLayers.back(), 3);
        }
    }
    UnitNode* current = party ? party->getCurrent() : nullptr;
    // Must match a panel's index for that panel to come to the front in playerRotation.
    currentUnitIndex = current ? current->getIndex() : 0;
    hpBarMargin = BattleNode::getInstance()->getMode() == 0 ? 35 : 38;

    tapSkipLayer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "asset/interface/ui/duv_TapSkip.ccbi");
    // The skip layer may be missing, so its users check for null or rely on a caller that has.
    if (tapSkipLayer) {
        if (Node* extra = tapSkipLayer->GetUIComponentAtAll("add_tap")) extra->setVisible(false);
        tapSkipLayer->setPosition(280, hpBarMargin + 50);
        for (const char* button : {kTapButton, kCountButton}) tapSkipLayer->AddInputDelegate(button, this);
        // The end of the touch timeline comes back through endTouchAnimation, which greys the
        // buttons.
        tapSkipLayer->setTimelineEndCallback(
            [this](const std::string& timeline) { endTouchAnimation(timeline); });
        addChild(tapSkipLayer, 2);
    }
    countDownBalloon = engine::make<CountDownBalloon>();
    countDownBalloon->setAnchorPoint({0, 0});
    countDownBalloon->setPosition(245, 90);
    countDownBalloon->setVisible(false);
    addChild(countDownBalloon, 7);

    playerRotation(false);
    setHpGauge();
    setSkipButtonEnable(false);
    TouchEventDispatcher::getInstance()->addDelegate(BattleTouchEventId::Skip, this,
                                                     &PartyLayer::onSkipButtonTapped);
    // In a cooperative battle the attack animation is skipped whatever the player has set.
    autoSkipAttackAnimation =
        isCooperative() || engine::SettingsStore::getBool("AUTO_SKIP_ATTACK_ANIMATION", true);
    return true;
}

void PartyLayer::registBattleState() {
    BattleManager* battle = BattleManager::getInstance();
    // Two short forms: on is for handlers without an argument, hear for handlers that get the
    // message and may serve several states.
    auto on = [&](int state, State::PhaseType phase, void (PartyLayer::*handler)()) {
        battle->GetState(state)->SetDelegator(phase, this, handler);
    };
    auto hear = [&](std::initializer_list<int> states, State::PhaseType phase,
                    void (PartyLayer::*handler)(Message*)) {
        for (int state : states) battle->GetState(state)->SetDelegatorM(phase, this, handler);
    };
    battle->GetState(StateId::PartyRotate)
        ->SetDelegatorF(State::PhaseUpdate, this, &PartyLayer::updatePlayerRotation);
    on(StateId::PlayerInput, State::PhaseBegin, &PartyLayer::beginPlayerInput);
    on(StateId::PlayerInput, State::PhaseEnd, &PartyLayer::endPlayerInput);
    battle->GetState(StateId::PlayerInput)
        ->SetDelegatorF(State::PhaseUpdate, this, &PartyLayer::updatePlayerInput);
    on(StateId::PartyAttack, State::PhaseEnd, &PartyLayer::endPartyAttackState);
    on(StateId::PartyAttack, State::PhaseBegin, &PartyLayer::onStartPartyAttack);
    on(StateId::Continue, State::PhaseBegin, &PartyLayer::onContinueStateBegin);
    on(StateId::Continue, State::PhaseEnd, &PartyLayer::onContinueStateEnd);
    hear({StateId::EnemyStartAttack, StateId::PreemptiveEnemyAttack, StateId::NeighborDeadEnemySkill,
          StateId::NeighborDeadEnemySkillJudge},
         State::PhaseMessage, &PartyLayer::onPartyDamageUpdate);
    on(StateId::EnemyDead, State::PhaseBegin, &PartyLayer::onEnemyAllDead);
    // Calls onPartyDamaged directly, so the damage plays here even if pendingDamagePreview is -1.
    on(StateId::PartyDead, State::PhaseBegin, &PartyLayer::onPartyDamaged);
    hear({StateId::Skill}, State::PhaseMessageConsumed, &PartyLayer::onPartyEnhance);
    hear({StateId::Skill, StateId::EnemySkill, StateId::EnemyChangeFormSkill,
          StateId::TotalWarEnemyChangeFormSkill},
         State::PhaseMessageConsumed, &PartyLayer::onEnemyToUnitEnhance);
    // Heard in whatever state the battle is in, so the handler has to sort out the message type
    // itself.
    hear({StateId::Any}, State::PhaseMessage, &PartyLayer::onPartyStatusUpdated);
    on(StateId::FeverStart, State::PhaseBegin, &PartyLayer::onFeverStart);
}

// ---- Layout ----

void PartyLayer::adjustChildrenLayout() {
    const bool isAlone = BattleNode::getInstance()->getMode() == 0;
    attackGauge->setPosition(0, getContentSize().height + (isAlone ? 22 : 25));
    hpGauge->setPositionX((getContentSize().width - hpGauge->getContentSize().width) * 0.5f);
}

// Stored as well as applied, because playerRotation places the panels by it again. The skip layer
// stands 50 above the panels.
void PartyLayer::setHpBarMargin(float points) {
    hpBarMargin = points;
    if (tapSkipLayer) tapSkipLayer->setPosition(280, points + 50);
    for (UnitLayer* unit : unitLayers) unit->setPositionY(points);
}

// ---- Panels ----

void PartyLayer::updateStatusSoon(UnitNode* unit) {
    // The panel refreshes 0.1 seconds later. Calls in quick succession each add a timer of their
    // own; none replaces another.
    UnitLayer* panel = getUnitLayerAtIndex(unit->getIndex());
    if (!panel) return;
    Node* timer = Node::create();  // goes with the panel
    timer->runAction(engine::Sequence::create(engine::DelayTime::create(0.1f),
                                              engine::CallFunc::create([panel] { panel->updateStatus(); }),
                                              engine::RemoveSelf::create()));
    panel->addChild(timer);
}

// A unit without a panel is passed over silently.
void PartyLayer::showInvokeAbility(UnitNode* unit, bool bugmaxEffect, bool leaderSkillAbility,
                                   bool weaponAbility) {
    UnitLayer* panel = getUnitLayerAtIndex(unit->getIndex());
    if (panel) panel->showInvokeAbility(bugmaxEffect, leaderSkillAbility, weaponAbility);
}

void PartyLayer::showSkillBoost(UnitNode* unit, int points) {
    if (UnitLayer* panel = getUnitLayerAtIndex(unit->getIndex())) panel->showSkillBoost(points);
}

// Searches by the unit's own index, since the order of the list changes with each rotation.
UnitLayer* PartyLayer::getUnitLayerAtIndex(int index) const {
    auto found = std::find_if(unitLayers.begin(), unitLayers.end(),
                              [index](UnitLayer* unit) { return unit->getIndex() == index; });
    return found == unitLayers.end() ? nullptr : *found;
}

// The place on the screen, counted from 1. With units 0 to 3 and unit 2 in front, the order is 2,
// 3, 0, 1, so unit 0 gives 3. An index without a panel gives -1.
int PartyLayer::getUiRotationIndex(int index) const {
    for (std::size_t i = 0; i < unitLayers.size(); ++i) {
        if (unitLayers[i]->getIndex() == index) return static_cast<int>(i) + 1;
    }
    return -1;
}

void PartyLayer::hidePuzzleSkilleffect() {
    for (UnitLayer* unit : unitLayers) unit->stopPuzzleSkillEffect();
}

void PartyLayer::hidePuzzleSkilleffect(int index) {
    if (UnitLayer* unit = getUnitLayerAtIndex(index)) unit->hidePuzzleSkillEffect();
}

void PartyLayer::showFeverEndEffect() {
    Quorvane::AudioManager::getInstance()->playEffect("SE_Fever_bomb", 1, true, 0.5f, false, 1, nullptr,
                                                      false);
    for (UnitLayer* unit : unitLayers) unit->showFeverEndEffect();
}

void PartyLayer::playerRotation(bool isAnimated) {
    // A new unit in front starts with neither a skip done nor one on offer.
    attackSkipped = countSkipArmed = false;
    const int count = static_cast<int>(unitLayers.size());
    if (currentUnitIndex > count) return;
    // Sorting first undoes the previous rotation; rotating then brings the current unit to the
    // front and keeps the others in cyclic order. If no panel has the index, the sorted order
    // stays.
    std::sort(unitLayers.begin(), unitLayers.end(),
              [](UnitLayer* a, UnitLayer* b) { return a->getIndex() < b->getIndex(); });
    auto front = std::find_if(unitLayers.begin(), unitLayers.end(),
                              [this](UnitLayer* unit) { return unit->getIndex() == currentUnitIndex; });
    if (front != unitLayers.end()) std::rotate(unitLayers.begin(), front, unitLayers.end());
    for (int i = 0; i < count; ++i) {
        UnitLayer* unit = unitLayers[static_cast<std::size_t>(i)];
        // The front panel lies on top: with four panels the orders are 6, 5, 4 and 3, so the last
        // one keeps the order 3 that init gave it.
        unit->setLocalZOrder(count - i + 2);
        i == 0 ? unit->changeAttacker(isAnimated) : unit->changeWait(isAnimated);
        // The front panel stands at 10, the waiting ones at 310, 420, 530 and so on.
        const Vec2 place(i == 0 ? 10 : 200 + 110 * static_cast<float>(i), hpBarMargin);
        if (isAnimated) {
            unit->runAction(engine::MoveTo::create(kMoveSeconds, place));
        } else {
            unit->setPosition(place);
        }
        unit->setViewIndex(i + 1);
        unit->updateStatus();
    }
    setCountSkipButtonEnable(false);
}

// The battle waits in this state until every panel stands in its place.
void PartyLayer::updatePlayerRotation(float) {
    UnitNode* current = partyNode ? partyNode->getCurrent() : nullptr;
    // Called on each update of the state, but the turn starts only when the unit in front is
    // another one. If it is the same, the battle goes on as soon as no panel moves.
    if (current && current->getIndex() != currentUnitIndex) {
        currentUnitIndex = current->getIndex();
        playerRotation(true);
    }
    auto isMoving = [](UnitLayer* unit) { return unit->getNumberOfRunningActions() > 0; };
    if (std::any_of(unitLayers.begin(), unitLayers.end(), isMoving)) return;
    BattleManager* battle = BattleManager::getInstance();
    // Without this check a further update before the change of state would ask for the next state
    // again.
    if (battle->isNextStateRequested()) return;
    battle->goToNextState();
    hideDamageAndHealLabel();
}

// ---- Hit points ----

void PartyLayer::setHpGauge() {
    addHpGauge(engine::make<PartyHpGauge>());
}

void PartyLayer::addHpGauge(PartyHpGauge* gauge) {
    hpGauge = gauge;
    const Size size = hpGauge->getContentSize();
    // Centred across the layer, with y set half the gauge's height below the layer's origin.
    hpGauge->setPosition((getContentSize().width - size.width) * 0.5f, -0.5f * size.height);
    addChild(hpGauge, 8);
    updateHp();
}

Vec2 PartyLayer::getHpGaugeWorldPos() const {
    return hpGauge->convertToWorldSpace(hpGauge->getAnchorPointInPoints());
}

void PartyLayer::updateHp() {
    if (partyNode) hpGauge->setHPData(partyNode->getCurrentHp(), partyNode->getMaxHp());
}

// Adds up the hits until they are played: 120 and then 80 preview 120 and then 200. The whole sum
// goes to the gauge because previewDamaged replaces the old amount.
void PartyLayer::previewDamageData(long long damage, int color) {
    pendingDamagePreview = pendingDamagePreview == -1 ? damage : pendingDamagePreview + damage;
    hpGauge->previewDamaged(pendingDamagePreview, color);
}

// Plays one amount at once, apart from the sum in pendingDamagePreview, which stays as it is.
void PartyLayer::showDamage(long long damage, int color) {
    hpGauge->previewDamaged(damage, color);
    hpGauge->startDamageAnimation(nullptr);
}

void PartyLayer::onPartyDamageUpdate(Message* message) {
    // A null message counts as a call to play the damage now. Messages other than the one that no
    // enemy is left to act are ignored.
    if (message && message->GetType() != MessageType::NoEnemyLeftToAct) return;
    if (pendingDamagePreview != -1) onPartyDamaged();
    pendingDamagePreview = -1;
}

void PartyLayer::onPartyDamageUpdateImmediately() {
    // Unlike onPartyDamaged this takes no hold on the battle's state and doesn't compare the gauge
    // with the party afterwards.
    if (pendingDamagePreview != -1) {
        for (UnitLayer* unit : unitLayers) unit->clearDamageLabels();
        hpGauge->startDamageAnimationImmediately(nullptr);
    }
    pendingDamagePreview = -1;
}

void PartyLayer::onPartyDamaged() {
    for (UnitLayer* unit : unitLayers) unit->clearDamageLabels();
    // The hold goes into the callback and is released only after the gauge has been corrected. If
    // an animation is already running, the gauge calls back at once, and the hold ends then.
    hpGauge->startDamageAnimation([this, hold = BattleManager::holdState()]() mutable {
        onEndHpGaugeAnimation();
        hold.reset();
    });
}

// The battle still stands in the state of the damage.
void PartyLayer::onEndHpGaugeAnimation() {
    correctHp();
}

// The gauge reckons for itself, since the party has lost or won long before it shows. With nothing left to be
// shown it must lead to what the party has.
bool PartyLayer::correctHp() {
    // Reports whether it had to change something, so that the caller knows that the previews are
    // gone. The animation must stop first, because setHPData doesn't end it.
    if (!partyNode || hpGauge->leadsTo(partyNode->getCurrentHp())) return false;
    hpGauge->stopAnimation();
    updateHp();
    return true;
}

void PartyLayer::updatePlayerInput(float) {
    // Runs on each update of the player's input and waits while transitions are locked, when an
    // animation may still be under way. Correcting the gauge drops its previews, so what the taps
    // give is shown again.
    if (!BattleManager::getInstance()->isTransitionLocked() && correctHp()) updatePanelBreakHpPreview();
}

void PartyLayer::setHealPoint(long long points, bool flash) {
    hpGauge->previewHealed(points, flash);
}

// Shows the whole heal, without taking the damage off it as updatePanelBreakHpPreview does.
void PartyLayer::updateHealPoint() {
    setHealPoint(BattleManager::getInstance()->getDamageController()->getCurrentHealPoint(), false);
}

void PartyLayer::updatePanelBreakHpPreview() {
    hpGauge->updatePanelBreakHpPreview();
}

void PartyLayer::showHealEffect(bool overHeal) {
    // Applies the heal that was previewed before; without a preview the gauge counts to where it
    // already stands.
    hpGauge->startHealAnimation(nullptr, overHeal);
    hpGauge->showHealEffect(overHeal);
}

void PartyLayer::hideDamageAndHealLabel() {
    hpGauge->hideHealLabel();
    hpGauge->hideDamageLabel();
}

void PartyLayer::onContinueStateBegin() {
    hpGauge->stopAnimation();
    // Shows the party at its maximum, whatever it has at this moment. setHPData clears the heal
    // preview too, so the animation started next adds nothing, and what is seen is the effect.
    if (partyNode) hpGauge->setHPData(partyNode->getMaxHp(), partyNode->getMaxHp());
    showHealEffect(false);
}

void PartyLayer::onContinueStateEnd() {
    updatePanelBreakHpPreview();
    pendingDamagePreview = -1;
}

void PartyLayer::onEnemyAllDead() {
    // Damage that hasn't been played yet still shows after the last enemy has fallen.
    // hideDamageAndHealLabel below doesn't disturb it, as hideDamageLabel returns during an
    // animation.
    if (pendingDamagePreview != -1) onPartyDamaged();
    attackGauge->setCount(0);
    hideDamageAndHealLabel();
    hidePuzzleSkilleffect();
}

void PartyLayer::onPartyEnhance(Message* message) {
    // Other messages consumed in this state leave the preview alone.
    if (message->GetType() == MessageType::SkillPointCharge) updatePanelBreakHpPreview();
}

void PartyLayer::onEnemyToUnitEnhance(Message* message) {
    if (message->GetType() == MessageType::EnemyToUnitEnhance) updateHealPoint();
}

void PartyLayer::onPartyStatusUpdated(Message* message) {
    if (message->GetType() != MessageType::PartyStatusUpdated) return;
    // Only a change of the maximum touches the gauge; the icons and the total power are refreshed
    // for each status message.
    if (message->GetValue<std::string>(MessageParameter::PropertyName) == "partyMaxHp" && partyNode) {
        hpGauge->setHPDataWhenMaxHpChanged(partyNode->getCurrentHp(), partyNode->getMaxHp());
    }
    for (UnitLayer* unit : unitLayers) unit->updateStatusIcon();
    attackGauge->updateTotalPower();
}

void PartyLayer::onFeverStart() {
    hpGauge->hideHealLabel();
    // beginPlayerInput makes the gauge visible again.
    attackGauge->setVisible(false);
}

// ---- What the taps have earned ----

void PartyLayer::setAttackTotalCount(int count) {
    attackGauge->setCount(count);
}

void PartyLayer::setAttackTotalCount(const std::vector<DamageController::CountData>& taps, long long attack,
                                     int color) {
    attackGauge->setCount(taps, attack, color);
}

void PartyLayer::setShowTotalPower(bool on) {
    attackGauge->setShowTotalPower(on);
}

void PartyLayer::startDecrementAnimation() {
    attackGauge->startDecrementAnimation();
}

void PartyLayer::decrementAttackCount() {
    attackGauge->decrementCount();
}

void PartyLayer::decrementAttackCount(int hits) {
    attackGauge->decrementCount(hits);
}

void PartyLayer::hidePreviewCount() {
    attackGauge->hidePreviewCount();
}

std::map<UnitNode*, float> PartyLayer::getCreditedCrashPoints() const {
    // One unit may appear several times among the invokers. Its rates are added, so 1.5 and 0.5
    // give 2.
    std::map<UnitNode*, float> points;
    for (const auto& invoker : BattleManager::getInstance()->getDamageController()->getCrashInvokers()) {
        points[invoker.unit] += invoker.rate;
    }
    return points;
}

void PartyLayer::showPreviewCrashPanelCount(const std::list<Block*>& blocks, bool isAppearing,
                                            BlockAttribute attribute) {
    DamageController* damage = BattleManager::getInstance()->getDamageController();
    // The attack gauge shows its preview even when the player has turned the crash points off; the
    // setting concerns the panels only.
    attackGauge->showPreviewCount(damage->getPreviewCountData(blocks), static_cast<int>(attribute));
    if (!areCrashPointsShown() || !partyNode) return;
    std::map<UnitNode*, float> credited = getCreditedCrashPoints(), added;
    for (Block* block : blocks) {
        // Only bombs that aren't greyed out earn crash points, each for the unit it belongs to.
        if (block->getBlockType() != BlockType::Bomb || block->data.grayOut) continue;
        UnitNode* unit = partyNode->getUnitAtIndex(block->data.getUnitIndex());
        added[unit] += crashPoints(static_cast<int>(block->data.getBlockValue()));
    }
    for (UnitLayer* layer : unitLayers) {
        UnitNode* unit = layer->getUnitNode();
        // Asked with count first, since the square brackets add a missing unit with 0. In the next
        // line that is wanted: a unit in only one of the maps gets 0 for the other.
        if (credited.count(unit) || added.count(unit)) {
            layer->showPreviewCrashPanelCount(credited[unit], added[unit], isAppearing);
        } else {
            layer->hidePreviewCrashPanelCount(true);
        }
    }
}

void PartyLayer::showPreviewCrashPanelCountDuringCrash(UnitNode* unit, float points) {
    if (!areCrashPointsShown()) return;
    // Adds up over the calls of one crash until hidePreviewCrashPanelCount empties the map.
    crashCountDuringCrash[unit] += points;
    std::map<UnitNode*, float> credited = getCreditedCrashPoints();
    for (UnitLayer* layer : unitLayers) {
        UnitNode* shown = layer->getUnitNode();
        if (credited.count(shown) || crashCountDuringCrash.count(shown)) {
            // Looked up with find because this map lives on. Square brackets would leave an entry
            // of 0 behind, and the unit would then count as taking part in later calls.
            const auto during = crashCountDuringCrash.find(shown);
            layer->showPreviewCrashPanelCount(
                credited[shown], during == crashCountDuringCrash.end() ? 0 : during->second, false);
        } else {
            layer->hidePreviewCrashPanelCount(false);
        }
    }
}

void PartyLayer::hidePreviewCrashPanelCount() {
    // Emptied before the setting is asked, so that no sum is carried over into the next crash.
    crashCountDuringCrash.clear();
    hidePreviewCount();
    if (!areCrashPointsShown()) return;
    for (UnitLayer* unit : unitLayers) unit->hidePreviewCrashPanelCount(true);
}

void PartyLayer::showCrashPanelCountAttack() {
    if (!areCrashPointsShown()) return;
    std::map<UnitNode*, float> credited = getCreditedCrashPoints();
    // Units without an invoker get 0, since the local map adds them as it is read.
    for (UnitLayer* unit : unitLayers) unit->showCrashPanelCountAttack(credited[unit->getUnitNode()]);
}

void PartyLayer::endCrashPanelCountAttack() {
    if (!areCrashPointsShown()) return;
    for (UnitLayer* unit : unitLayers) unit->endCrashPanelCountAttack();
}

// ---- Skipping ----

void PartyLayer::beginPlayerInput() {
    attackGauge->setVisible(true);
    // In a cooperative battle the button isn't offered here.
    if (!isCooperative()) setSkipButtonEnable(true);
}

// The button's animation may end by itself.
void PartyLayer::endPlayerInput() {
    // Greying through offer would stop the skip layer's actions. While one runs, only the touch is
    // taken away, so the movement can finish.
    if (tapSkipLayer && tapSkipLayer->getNumberOfRunningActions() > 0) {
        setButtonEnabled(kTapButton, false);
    } else {
        setSkipButtonEnable(false);
    }
}

// One of the two buttons, or none: then the last one stays, greyed.
void PartyLayer::offer(const char* button) {
    if (!tapSkipLayer) return;
    // Compares the pointers, not the text, so callers have to pass kTapButton, kCountButton or
    // null. An equal string from elsewhere might switch both buttons off.
    for (const char* name : {kTapButton, kCountButton}) setButtonEnabled(name, name == button);
    // Skipped for null, because showButton would then hide both.
    if (button) showButton(button);
    button ? tapSkipLayer->playTimeline("loop") : tapSkipLayer->stopAllActions();
}

// Uses tapSkipLayer without checking it; the callers have done so.
void PartyLayer::setButtonEnabled(const char* name, bool on) {
    auto* button = tapSkipLayer->GetUIComponentAtAll<UISpriteButton>(name);
    if (!button) return;
    button->setTouchEnabled(on);
    button->setColor(on ? engine::Color3B::white : kDisabled);
}

void PartyLayer::showButton(const char* button) {
    if (!tapSkipLayer) return;
    // Each button has a node of another name that carries its look, so touch and colour are set on
    // one and visibility on the other.
    for (auto [name, look] : {std::pair(kTapButton, "tapSkip"), std::pair(kCountButton, "countSkip")}) {
        if (Node* node = tapSkipLayer->GetUIComponentAtAll(look)) node->setVisible(name == button);
    }
}

void PartyLayer::setSkipButtonEnable(bool on) {
    offer(on ? kTapButton : nullptr);
}

void PartyLayer::setCountSkipButtonEnable(bool on) {
    offer(on ? kCountButton : nullptr);
}

void PartyLayer::endTouchAnimation(const std::string& timeline) {
    // Other timelines that end, such as the loop, leave the buttons as they are.
    if (timeline == "onTouchBegin") offer(nullptr);
}

// True from the beginning of the player's input and while it runs, so a tap in another state
// doesn't skip the turn.
bool PartyLayer::canSkipTurn() {
    StateSnapshot state = BattleManager::getInstance()->getCurrentState();
    return state.isBeginning(StateId::PlayerInput) || state.isRunning(StateId::PlayerInput);
}

void PartyLayer::OnTouchBegan(Touch*, Node*) {
    // Both skips are tried on the same touch: this one for the turn, the one below for the attack
    // animation.
    if (canSkipTurn() && skipTapCallback) skipTapCallback();
    if (!countSkipArmed) return;
    if (multiEffectSkipCallBack) multiEffectSkipCallBack();
    // Disarmed with the first touch, so further ones don't call the callback again during this
    // attack.
    countSkipArmed = false;
    attackSkipped = true;
    setCountSkipButtonEnable(false);
}

void PartyLayer::onSkipButtonTapped(Ref*) {
    BattleManager* battle = BattleManager::getInstance();
    // A second tap before the state changes ends here; otherwise it would post another Skip and
    // ask for the next state twice.
    if (!battle || !canSkipTurn() || battle->isNextStateRequested()) return;
    setSkipButtonEnable(false);
    battle->PostMessage(new Message(MessageType::Skip));
    battle->goToNextState();
}

void PartyLayer::onStartPartyAttack() {
    // playerRotation clears these too, but it runs only when another unit comes to the front.
    attackSkipped = countSkipArmed = false;  // a unit that is alone stays in front
    auto* scene = BattleSceneBase::getInstance();
    // While another player's unit attacks, this player is offered no skip, and the crash points
    // aren't shown either.
    if (isCooperative() && scene && !scene->isCurrentUnitMine()) return;
    if (autoSkipAttackAnimation || AutoPlayLayer::getInstance()->isAuto()) {
        // Skips at once, without a touch, and leaves before the button and the crash points
        // appear.
        if (multiEffectSkipCallBack) multiEffectSkipCallBack();
        attackSkipped = true;
        return;
    }
    UnitNode* unit = PartyNode::currentUnit();
    // Without attack points there is no hit to skip, so the button stays grey.
    if (unit && unit->getTotalAttackPoint() > 0) {  // every hit gives one at least
        countSkipArmed = true;
        setCountSkipButtonEnable(true);
    }
    showCrashPanelCountAttack();
}

void PartyLayer::endPartyAttackState() {
    // A heal that is still to come keeps its label; only a preview of 0 or none is cleared away.
    if (hpGauge->getHealPreview() <= 0) hpGauge->hideHealLabel();
    // Puts back the look of the tap button before both are greyed, since offer leaves the last
    // look standing. The next input then starts with the right one.
    showButton(kTapButton);
    setCountSkipButtonEnable(false);
    endCrashPanelCountAttack();
}

// ---- The count-down ----

void PartyLayer::balloonSetup(unsigned char count, unsigned char warnFrom) {
    // Sets the starting value, the count from which to warn and the present count, but doesn't
    // show the balloon; displayBalloon does that.
    countDownBalloon->setInitialCount(count);
    countDownBalloon->setWarningStartCount(warnFrom);
    countDownBalloon->setCount(count);
}

void PartyLayer::updateBalloonCount(unsigned char count) {
    countDownBalloon->setCount(count);
}

void PartyLayer::displayBalloon() {
    countDownBalloon->setVisible(true);
}

void PartyLayer::hiddenBalloon() {
    countDownBalloon->setVisible(false);
}

}  // namespace Battle
