#include "Classes/Keeper/Quest/StageListKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FolderOverlimitDialogLayer.h"
#include "Classes/View/Quest/Stage/SuggestionStageListView.h"
#include "Classes/View/Result/BattleResultAutoPlaySummaryView.h"
#include "Classes/View/Result/BattleResultSummaryView.h"
#include "Classes/View/Result/BattleResultWeaponView.h"
#include "Classes/View/Result/RaidAnnouncement.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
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

// The way on: the next battle of a loop, what else the battle has brought, then the lists that led here.
//
// Stand-in: guide missions can't be met yet; their screen would follow.
void BattleResultSummaryView::gotoNextView() {
    if (leaves) return;
    playByItself(false);
    if (AutoPlayModel::getAutomaticallyLoop() &&
        AutoPlayModel::getLoopTotalCount() >= AutoPlayModel::getLoopCount())
        return showStopLoopButton();
    if (Node* next = nextResult()) {
        leaves = DefaultTransition::replaceTo(next, true, false, false);
        return;
    }
    if (resultKeeper->getIsRaidDiscovered()) {
        leaves = true;
        return announceRaid(this, resultKeeper, autoPlay);
    }
    const bool isAlone = resultKeeper->getBattleInformationModel()->getPlayMode() == PlayMode::Solo;
    leaves = DefaultTransition::popToPrevious(true, [isAlone] {
        if (!isAlone || static_cast<int>(My::folder().size()) <= My::player()->getFolderSize()) return;
        if (auto* dialog = FolderOverlimitDialogLayer::showDialog(nullptr, false))
            dialog->setCloseButtonVisible(true);
    });
}

// Null when there is nothing more.
Node* BattleResultSummaryView::nextResult() {
    if (AutoPlayModel::getAutomaticallyLoop() ||
        TemporaryStoreModel::getBoolForKey("SHOW_TOTAl_RESULT", false)) {
        auto* total = BattleResultAutoPlaySummaryView::create(resultKeeper);
        total->setAutoPlay(autoPlay);
        return total;
    }
    return BattleResultWeaponView::isNeeded() ? BattleResultWeaponView::create(resultKeeper) : nullptr;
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
