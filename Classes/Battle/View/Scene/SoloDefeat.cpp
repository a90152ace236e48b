// The party has fallen. The player takes the turn back, pays to go on, or gives up; every "no" leads back to
// the first question.
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/View/AutoPlay/AutoPlayLayer.h"
#include "Classes/Battle/View/Dialog/ConfirmGameOverLayer.h"
#include "Classes/Battle/View/Scene/SoloBattleScene.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Battle/BattleResult.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/Battle/Model/Model.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/runtime/Director.h"

namespace Battle {
namespace {

enum QuestType { Ranking = 7, Raid = 8, TotalWar = 15 };
constexpr float kFallSeconds = 3, kVibrationSeconds = 0.4f;

AreaNode* area() {
    return BattleNode::getInstance()->getAreaNode();
}

// An answer may come after the scene has gone.
template <class Answered>
DialogLayer::Callback whileShown(SoloBattleScene* scene, Answered answered) {
    // The weak pointer is asked when a button is pressed, not when the dialog opens. With the
    // scene gone the answer is dropped, so the raw this inside answered isn't used after its
    // object.
    return [self = engine::WeakPtr<SoloBattleScene>(scene), answered](auto*, DialogLayer::ButtonID button) {
        if (self.get()) answered(button);
    };
}

}  // namespace

// Closes the windows and the log, then waits three seconds before the question. The call at the
// end is virtual, so the guided battle and the exam give their own answer to a defeat here.
void SoloBattleScene::onFailed() {
    removeWindows();
    closeMessageLogWindow();
    disableLogButton();
    runAction(engine::Sequence::create(engine::DelayTime::create(kFallSeconds),
                                       engine::CallFunc::create([this] { openSelectGameOverLayer(); })));
}

void SoloBattleScene::loseBattle() {
    setResult(GameOver);
    battleManager->goToNextState();
}

void SoloBattleScene::openSelectGameOverLayer() {
    bool isRepeating = AutoPlayModel::getAutomaticallyLoop();
    // In a loop nothing vibrates, since that defeat is closed below without a question. A missing
    // setting counts as off.
    if (AutoPlayLayer::getInstance()->isAuto() && !isRepeating &&
        engine::SettingsStore::getBool("AUTO_VIBRATION", false)) {
        Quorvane::Internal::DeviceWrapper::vibrate(kVibrationSeconds);
    }
    int quest = area()->getQuestType();
    bool isOver = battleManager->getRootModel()->GetValue<int>("force_gameover") != 0;
    // These four cases lose at once, before a dialog is opened.
    if (isRepeating || isOver || quest == Raid || quest == TotalWar) return loseBattle();

    // A limit of 0 takes the continue away, and a ranking quest has none whatever its limit: with
    // a limit of 3 it still gets the dialog of two answers.
    askAfterDefeat(quest != Ranking && area()->getContinueLimit() != 0);
}

// Button1 takes the turn back in both dialogs. Button2 means going on if canContinue is true;
// otherwise it falls through to giving up, like the remaining buttons.
void SoloBattleScene::askAfterDefeat(bool canContinue) {
    continueQuestions.liftLogButton(true);
    auto answered = whileShown(this, [this, canContinue](DialogLayer::ButtonID button) {
        if (button == DialogLayer::Button1) {
            confirmTurnReset();
        } else if (button == DialogLayer::Button2 && canContinue) {
            openContinueLayer();
        } else {
            continueQuestions.confirmGiveup();
        }
    });
    auto* question = canContinue ? ConfirmGameOverLayer::showResetContinueGiveupDialog(answered)
                                 : ConfirmGameOverLayer::showResetGiveupDialog(answered);
    if (!question) return loseBattle();  // nobody can be asked
    ContinueQuestions::placeAheadOverBoard(question);
}

// ---- Taking the turn back ----

void SoloBattleScene::confirmTurnReset() {
    auto answered = whileShown(this, [this](DialogLayer::ButtonID button) {
        // Handed on to resetTurn, this may run after the answer has ended, so it carries a weak
        // pointer of its own.
        auto askAgain = [self = engine::WeakPtr<SoloBattleScene>(this)] {
            if (self.get()) self->openSelectGameOverLayer();
        };
        button == DialogLayer::Yes ? BattleMediator::resetTurn(askAgain) : askAgain();
    });
    ContinueQuestions::placeOverBoard(DialogLayer::showYesNoDialog(
        Quorvane::Localized::textOf("BattleScene", "TURN_RESET_DESCRIPTION"), answered));
}

// ---- Paying to go on ----

void SoloBattleScene::openContinueLayer() {
    // ContinuePaid is used up here: the result goes back to StillRunning before the battle goes
    // on. If it stayed, the next defeat would pass without an offer.
    if (getResult() != ContinuePaid) return continueQuestions.offerContinue();
    setResult(StillRunning);
    continueBattle();
}

void SoloBattleScene::continueBattle() {
    battleManager->PostMessage(new Message(MessageType::ContinueGranted));
    playBattleBgm();
    battleManager->goToNextState();
}

}  // namespace Battle
