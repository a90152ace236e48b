/*
 * Adds to the common battle scene a time limit for the player's tap, backups of the turn, and an
 * orderly stop when the application goes into the background. init hangs these methods on phases
 * of the battle's states, so the battle manager calls them. The countdown shares isCountingDown
 * and tapSeconds between its begin, update and stop methods. A backup made while panels still move
 * sets savesAgain, and updateBackup repeats it when they have come to rest.
 */
#include "Classes/Battle/View/Scene/SoloBattleScene.h"

#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/FeverBurstInfo.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Dialog/SettingLayer.h"
#include "Classes/Battle/View/Party/BattleFooterLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>
#include <cmath>

namespace Battle {

bool SoloBattleScene::init(BattleModel* model) {
    // Comes first, as the lines below need the battle manager. If it fails, nothing is registered.
    if (!initBattleScene(model, My::player()->isTutorialCompleted())) return false;
    using Self = SoloBattleScene;
    auto onBegin = [this](int state, void (Self::*function)()) {
        battleManager->GetState(state)->SetDelegator(State::PhaseBegin, this, function);
    };
    onBegin(StateId::PlayerInput, &Self::beginTapTimeLimit);
    battleManager->GetState(StateId::PlayerInput)
        ->SetDelegatorF(State::PhaseUpdate, this, &Self::updateTapTimeLimit);
    // These states end the countdown. When the input state begins again without one of them in
    // between, beginTapTimeLimit lets the old countdown go on.
    for (int state : {StateId::PartyAttack, StateId::EnemyDead, StateId::PartyDead, StateId::FeverStart}) {
        onBegin(state, &Self::stopTapTimeLimit);
    }
    registerBackupState();
    battleManager->GetState(StateId::PlayerInput)
        ->SetDelegatorF(State::PhaseUpdate, this, &Self::updateBackup);
    auto* listener = engine::CustomEventListener::create("NOTICE_APP_DID_ENTER_BACKGROUND",
                                                         [this](auto*) { onEnterBackground(); });
    getEventDispatcher()->addListener(listener, this);
    return true;
}

void SoloBattleScene::disableSettings() {
    using Drelm::Framework::UI::Component::UISpriteButton;
    auto* button =
        settingsLayer ? settingsLayer->GetUIComponentAtAll<UISpriteButton>("SettingButton") : nullptr;
    // The button is missing if the layout couldn't be read; the settings are still switched off
    // below.
    if (button) {
        button->setVisible(false);
        button->SetEnabled(false);
    }
    hasSettings = false;
    // Closes the other ways to the menu too, as onTapSettingButton asks for this. initBattleView
    // sets it to true, so a call before that would be undone.
    SettingLayer::setAvailable(false);
}

// Alone there is nobody to talk to.
void SoloBattleScene::updateBattleInitializeState(float seconds) {
    BattleSceneBase::updateBattleInitializeState(seconds);
    // After the base version, so the button ends up off whatever that did.
    chatButtonDeactivate();
}

// The player finds the board as he left it, also when its panels were about to settle.
void SoloBattleScene::beginBattleInitializeEndState() {
    BattleSceneBase::beginBattleInitializeEndState();
    // A board that still has panels in reserve isn't paused, so that they can come in. The pause
    // lasts until saveBackup lifts it.
    const bool isFull = puzzleLayer->getBlockManager()->getReserveCount() == 0;
    puzzleLayer->setPause(isRestoredBattle() && isFull);
}

void SoloBattleScene::saveBackup() {
    BattleSceneBase::saveBackup();
    puzzleLayer->setPause(false);
    // Worked out anew at each backup. While panels are still moving the backup is only
    // provisional; the world is renewed once the board rests.
    savesAgain = !isBoardAtRest();
    if (!savesAgain) puzzleLayer->renewWorld();
}

bool SoloBattleScene::isBoardAtRest() const {
    const BlockManager* panels = puzzleLayer->getBlockManager();
    // Both are needed: panels can lie still while others wait in reserve.
    return panels->getReserveCount() == 0 && panels->isAllBlocksStop();
}

// What still fell when the turn began belongs to it too.
void SoloBattleScene::updateBackup(float) {
    // saveBackup clears the flag when it finds the board at rest, so the backup isn't written
    // again at each update.
    if (savesAgain && isBoardAtRest()) saveBackup();
}

void SoloBattleScene::onEnterBackground() {
    // Whatever becomes of the application, the turn can be played on.
    if (battleManager->getCurrentState().isRunning(StateId::PlayerInput)) saveBackup();
    // With the automatic loop on, its own dialog takes the place of the settings, and the board is
    // left as it is.
    if (AutoPlayModel::getAutomaticallyLoop()) return footerLayer->showAutoStopDialog();
    puzzleLayer->endControllerCrackPreview(PuzzleLayer::ControllerType::Sequential);
    // The touch is ended by hand before the menu is asked for, so no panel stays held. There is no
    // real touch or event to pass, hence the nulls.
    if (puzzleLayer->isTouchingBlock()) puzzleLayer->onTouchCancelled(nullptr, nullptr);
    TouchEventDispatcher::getInstance()->triggerTouch(BattleTouchEventId::Setting, this);
}

void SoloBattleScene::onFeverBurstBlocks(const std::vector<BurstBlockInfo>& records) {
    BattleSceneBase::onFeverBurstBlocks(records);
    FeverBurstInfo info;
    // On top of what the base does, the records are gathered into one info for the damage
    // controller.
    makeFeverBurstInfo(info, records);
    battleManager->getDamageController()->entryFeverBurstInfo(info);
}

void SoloBattleScene::startChangeToFeverPuzzleLayer() {
    BattleSceneBase::startChangeToFeverPuzzleLayer();
    stopTapTimeLimit();
}

void SoloBattleScene::showChatMessage(BattleChatMessages message) {
    // Shown at the unit panel with index 1; without such a panel the message is dropped.
    if (UnitLayer* panel = partyLayer->getUnitLayerAtIndex(1)) panel->showMessage(message);
}

// ---- The time to tap ----

void SoloBattleScene::resetTapTimeLimit() {
    tapSeconds = static_cast<float>(getTapTimeLimit());
}

void SoloBattleScene::beginTapTimeLimit() {
    // -1 stands for no limit. Stopping also hides a balloon that may be left.
    if (getTapTimeLimit() == -1) return stopTapTimeLimit();
    if (isCountingDown) return;  // the time left goes for the next tap too
    resetTapTimeLimit();
    battleLayer->displayBalloon();
    isCountingDown = true;
}

void SoloBattleScene::updateTapTimeLimit(float seconds) {
    // Once the next state is requested the time stands still, so a tap already made can't run out
    // as well.
    if (!isCountingDown || battleManager->isNextStateRequested()) return;
    // Takes the battle speed out again, so the player has the same real time at any speed: at a
    // scale of 2, a step of 0.04 counts as 0.02.
    tapSeconds -= seconds / engine::Director::getInstance()->getScheduler()->getTimeScale();
    // Rounded up: 4.2 seconds left show as 5, and 0 appears only when the time is used up. The
    // clamp keeps the number within a byte, so 300 would show as 255.
    auto wholeSeconds = static_cast<std::uint8_t>(std::clamp(std::ceil(tapSeconds), 0.0f, 255.0f));
    // The balloon is touched only when the whole number changes, not at each update.
    if (shownSeconds != wholeSeconds) {
        shownSeconds = wholeSeconds;
        battleLayer->displayBalloon();
        battleLayer->updateBalloonCount(shownSeconds);
    }
    // Time is up only below 0. Then the board is closed and its preview ended before the skip goes
    // out, so no tap can slip in between.
    if (tapSeconds >= 0) return;
    resetTapTimeLimit();
    puzzleLayer->setTouchEnabled(false);
    puzzleLayer->endCrackPreview();
    TouchEventDispatcher::getInstance()->triggerTouch(BattleTouchEventId::Skip, this);
    battleLayer->hiddenBalloon();
}

// Can be called when nothing is counting down. It also refills the time, so the next countdown
// starts from the full limit.
void SoloBattleScene::stopTapTimeLimit() {
    resetTapTimeLimit();
    isCountingDown = false;
    battleLayer->hiddenBalloon();
}

}  // namespace Battle
