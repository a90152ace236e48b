#include "Classes/Keeper/Quest/StageListKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FolderOverlimitDialogLayer.h"
#include "Classes/View/Quest/Stage/SuggestionStageListView.h"
#include "Classes/View/Result/BattleResultSummaryView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/base/WhileAlive.h"

#include <cmath>

using Drelm::Framework::UI::Component::UIInputComponent;
using engine::whileAlive;
using Quorvane::Number;
using PlayMode = BattleInformationModel::PlayMode;

namespace {

constexpr float kCountDown = 3, kTick = 0.1f;
constexpr const char* kLoopTimer = "next battle";

}  // namespace

// While it still shows itself, a tap on a button is one on the screen.
void BattleResultSummaryView::OnTouchEnded(Touch*, Node* button) {
    const std::string name = UIInputComponent::nameOf(button);
    if (name == "AutoGrindButton") return askToStopLoop();
    if (!steps.isOver()) return;
    if (name == "RetryNoChange" && checkRestart([this] { goRestart(); })) goRestart();
    if (name == "RetryChange" && checkRestart([this] { changeParty(); })) changeParty();
    if (name == "NextButton") gotoNextView();
    if (name == "btn_banner") openSuggestion();
}

// Asked only when nothing lies on top.
bool BattleResultSummaryView::overrideBack() {
    if (steps.isOver() && showsRetry && !AutoPlayModel::getAutomaticallyLoop()) gotoNextView();
    return true;
}

// The way on: the next battle of a loop, else the lists that led here.
void BattleResultSummaryView::gotoNextView() {
    if (leaves) return;
    playByItself(false);
    if (AutoPlayModel::getAutomaticallyLoop() &&
        AutoPlayModel::getLoopTotalCount() >= AutoPlayModel::getLoopCount())
        return showStopLoopButton();
    // Stand-in: loop totals, weapons that nobody carries and raids found have no screens yet, guide missions
    // no way to be met.
    const bool isAlone = resultKeeper->getBattleInformationModel()->getPlayMode() == PlayMode::Solo;
    leaves = DefaultTransition::popToPrevious(true, [isAlone] {
        if (!isAlone || static_cast<int>(My::folder().size()) <= My::player()->getFolderSize()) return;
        if (auto* dialog = FolderOverlimitDialogLayer::showDialog(nullptr, false))
            dialog->setCloseButtonVisible(true);
    });
}

// Into its stage at once; where it has several, to choose from them.
void BattleResultSummaryView::openSuggestion() {
    BattleInformationModel* battle = resultKeeper->getBattleInformationModel();
    const int quest = battle->getArea()->getAreaId(), stage = battle->getStage()->getStageId();
    if (StageModel* suggested = resultKeeper->getSuggestionStage()) {
        loading = LoadingLayer::hold(this);
        return teamPickerKeeper->goBattleDirect(suggested->getAreaId(), suggested->getStageId(), quest,
                                                stage);
    }
    battle->setArea(suggestedEventArea);
    DefaultTransition::replaceTo(
        SuggestionStageListView::create(StageListKeeper::create(battle), quest, stage), true, true, false);
}

// ---- A loop of battles ----

void BattleResultSummaryView::showStopLoopButton() {
    resultLayer->setShown("countDwonLayer", true);
    countDownLayer->setText("allLoopCountLabel", Number::toString(AutoPlayModel::getLoopTotalCount()));
    countDownLayer->setText("LoopCountLabel", Number::toString(AutoPlayModel::getLoopCount() - 1));
    countDownLayer->setText("time_label", Number::toString(static_cast<int>(kCountDown)));
    stopLoopElapsed = 0;
    schedule([this](float) { updateTimer(); }, kTick, kLoopTimer);
}

void BattleResultSummaryView::updateTimer() {
    stopLoopElapsed += kTick;
    countDownLayer->setText("time_label",
                            Number::toString(static_cast<int>(std::ceil(kCountDown - stopLoopElapsed))));
    if (stopLoopElapsed <= kCountDown) return;
    unschedule(kLoopTimer);
    // Stand-in: nothing recovers the energy that the next battle may need.
    goRestart();
}

void BattleResultSummaryView::askToStopLoop() {
    unschedule(kLoopTimer);
    const auto answered = [this](DialogLayer::ButtonID button) {
        if (button != DialogLayer::Yes) return schedule([this](float) { updateTimer(); }, kTick, kLoopTimer);
        resultLayer->setShown("countDwonLayer", false);
        AutoPlayModel::resetAutomaticallyLoop();
        autoPlay = false;
    };
    DialogLayer::showYesNoDialog(
        Quorvane::Localized::textOf("BattleResultSummaryView", "AUTOPLAY_LOOP_STOP"),
        [answered = whileAlive(this, answered)](auto*, auto button) mutable { answered(button); });
}
