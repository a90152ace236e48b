/*
 * Runs the guided battle by hanging delegators on the states of the battle manager. The end of
 * EnemyDead, the beginning of PlayerInput and an enemy's change of form reach onBattleEvent, which
 * leads from step to step. Skills and fever are timed between two such calls, and the figures go
 * to lesson, the node that also holds the step. So init has to find that node before it registers
 * anything. The other overrides take away buttons and choices that a beginner doesn't get.
 */
#include "Classes/Battle/View/Scene/TutorialBattleScene.h"

#include "Classes/Battle/Common/Damage/FeverMessage.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Node/TutorialBattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Mediator/BattleTree.h"
#include "Classes/Battle/Puzzle/Fever/PuzzleParamSetting.h"
#include "Classes/Battle/View/Message/AnimationLayer.h"
#include "Classes/Battle/View/Party/TutorialBattleFooterLayer.h"
#include "Classes/View/Guide/TutorialArrow.h"
#include "Classes/models/Guide/TutorialStep.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/PerformanceMonitor.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/layout/AnimationManager.h"

using Quorvane::PerformanceMonitor;

namespace Battle {
namespace {

constexpr int kFirstStatus = 20;  // the step from which on units may be looked at

// Throws the measurement away, for a monitor whose end hasn't come. An empty pointer is allowed.
void stop(RefPtr<PerformanceMonitor>& monitor) {
    if (monitor) monitor->stopAndDiscard();
    monitor = nullptr;
}

RefPtr<PerformanceMonitor> startMonitor(double expectedSeconds) {
    RefPtr<PerformanceMonitor> monitor = PerformanceMonitor::create();
    monitor->init();
    monitor->setExpectedDuration(expectedSeconds);
    monitor->startMonitoring();
    return monitor;
}

// Whoever the units are: the enemies are made to last for the lessons.
void weaken(const Model& battle) {
    for (Model* unit : partsOf(partOf(&battle, "PartyModel"), "UnitModel")) {
        unit->SetValue("attack", 300LL);
        unit->SetValue("heal", 60LL);
    }
}

}  // namespace

TutorialBattleScene::TutorialBattleScene() = default;

TutorialBattleScene::~TutorialBattleScene() {
    stop(skillMonitor);
    stop(feverMonitor);
}

bool TutorialBattleScene::init(BattleModel* model) {
    // Comes before the base init, so that whatever is built there from the model starts with the
    // low attack and healing.
    weaken(*model);
    if (!SoloBattleScene::init(model)) return false;
    lesson = TutorialBattleNode::ofBattle();
    if (!lesson) return false;
    // Kept until the first battle event, which takes the flag and shows the open piece again.
    isResumed = isRestoredBattle();
    using Self = TutorialBattleScene;
    State* dead = battleManager->GetState(StateId::EnemyDead);
    dead->SetDelegator(State::PhaseEnd, this, &Self::onBattleEvent);
    battleManager->GetState(StateId::Any)->SetDelegatorM(State::PhaseMessage, this, &Self::onStateChanged);
    State* fever = battleManager->GetState(StateId::Fever);
    fever->SetDelegator(State::PhaseBegin, this, &Self::beginFeverMonitoring);
    fever->SetDelegatorM(State::PhaseMessage, this, &Self::endFeverMonitoring);
    State* skill = battleManager->GetState(StateId::InvokeSkill);
    skill->SetDelegator(State::PhaseBegin, this, &Self::beginSkillMonitoring);
    skill->SetDelegator(State::PhaseEnd, this, &Self::endSkillMonitoring);
    for (Node* layer : {static_cast<Node*>(logButtonLayer), static_cast<Node*>(messageSkipLayer)}) {
        if (layer) layer->removeFromParent();
    }
    // Once removed, the layers may be destroyed, so the inherited pointers must not keep their
    // addresses.
    logButtonLayer = nullptr;
    messageSkipLayer = nullptr;
    return true;
}

// The backup carries the step, so that comes first.
void TutorialBattleScene::registerBackupState() {
    battleManager->GetState(StateId::PlayerInput)
        ->SetDelegator(State::PhaseBegin, this, &TutorialBattleScene::onBattleEvent);
    SoloBattleScene::registerBackupState();
}

void TutorialBattleScene::updateBattleInitializeState(float seconds) {
    SoloBattleScene::updateBattleInitializeState(seconds);
    // The pointer is cleared along with the removal, so a later update finds nothing left to
    // remove.
    if (settingsLayer) settingsLayer->removeFromParent();
    settingsLayer = nullptr;
    if (auto* footer = dynamic_cast<TutorialBattleFooterLayer*>(footerLayer))
        footer->setFeverGaugeVisible(false);
}

void TutorialBattleScene::moveToMain() {
    My::player()->setTutorialProgress(TutorialStep::NameMissing);
    SoloBattleScene::moveToMain();
}

// Beginners go on for nothing.
void TutorialBattleScene::openContinueLayer() {
    tell(Quorvane::Localized::textOf("BattleScene", "Tutorial_Dead"), [this] { continueBattle(); });
}

// ---- Buttons ----

void TutorialBattleScene::onKeyReleased(engine::KeyCode code, Event* event) {
    // The back key closes a window if there is one. When closeLastWindow returns false, a notice
    // takes the place of leaving the battle.
    if (code == engine::KeyCode::back && !closeLastWindow(code, event)) showCannotBack();
}

void TutorialBattleScene::showUnitStatusLayer(UnitNode* unit, Vec2 position) {
    // Up to step 19 the tap is ignored; from step 20 on the base class shows its window.
    if (lesson->getState() >= kFirstStatus) SoloBattleScene::showUnitStatusLayer(unit, position);
}

void TutorialBattleScene::onTapFeverButton(Ref* sender) {
    TutorialArrow::hide();
    SoloBattleScene::onTapFeverButton(sender);
}

// ---- How smoothly it runs ----

double TutorialBattleScene::getSkillAnimationDuration() const {
    // Takes the last child of the animation layer for the skill's movie and reads the length of
    // the timeline that is running in it. With no child, one of another type or nothing running
    // the result is 0.
    const auto& shown = animationLayer->getChildren();
    const auto* movie = shown.empty() ? nullptr : dynamic_cast<Drelm::Framework::UI::UILayer*>(shown.back());
    const engine::AnimationManager* player = movie ? movie->getCCBAnimationManager() : nullptr;
    return player && player->running() ? player->running()->duration : 0;
}

void TutorialBattleScene::beginSkillMonitoring() {
    // A measurement left over from a skill without an end is discarded, so that two skills don't
    // mix.
    stop(skillMonitor);
    skillMonitor = startMonitor(getSkillAnimationDuration());
}

void TutorialBattleScene::endSkillMonitoring() {
    if (!skillMonitor) return;
    // The monitor stops before its figures are read. It is dropped at the end, so another PhaseEnd
    // without a new beginning changes nothing in lesson.
    skillMonitor->stopMonitoring();
    lesson->setSkillExpectedDuration(static_cast<float>(skillMonitor->getExpectedDuration()));
    lesson->setSkillActualDuration(static_cast<float>(skillMonitor->getActualDuration()));
    lesson->setSkillExpectedFrameRate(skillMonitor->getExpectedFrameRate());
    lesson->setSkillActualFrameRate(skillMonitor->getActualFrameRate());
    skillMonitor = nullptr;
}

void TutorialBattleScene::beginFeverMonitoring() {
    stop(feverMonitor);
    // The expected time is a constant here, while that of a skill is read from its movie.
    feverMonitor = startMonitor(PuzzleParamSetting::TUTORIAL_FEVER_TIME);
}

void TutorialBattleScene::endFeverMonitoring(Message* message) {
    // The delegator gets the other messages of the fever state too, so they are sorted out here.
    // After the last tick the monitor is null, and a second one is ignored.
    if (message->GetType() != MessageType::FeverEffectTickLast || !feverMonitor) return;
    feverMonitor->stopMonitoring();
    lesson->setFeverExpectedDuration(static_cast<float>(feverMonitor->getExpectedDuration()));
    lesson->setFeverActualDuration(static_cast<float>(feverMonitor->getActualDuration()));
    lesson->setFeverExpectedFrameRate(feverMonitor->getExpectedFrameRate());
    lesson->setFeverActualFrameRate(feverMonitor->getActualFrameRate());
    feverMonitor = nullptr;
}

}  // namespace Battle
