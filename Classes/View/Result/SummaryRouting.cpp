#include "Classes/Battle/View/AutoPlay/AutoPlayLayer.h"
#include "Classes/Keeper/Quest/StageListKeeper.h"
#include "Classes/View/Quest/Stage/SuggestionStageListView.h"
#include "Classes/View/Result/BattleResultAutoPlaySummaryView.h"
#include "Classes/View/Result/BattleResultSummaryView.h"
#include "Classes/View/Result/BattleResultWeaponView.h"
#include "Classes/View/Result/LeaveResult.h"
#include "Classes/View/Result/RaidAnnouncement.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/framework/UI/UIInputComponent.h"

using Drelm::Framework::UI::Component::UIInputComponent;

// While it still shows itself, a tap on a button is one on the screen.
void BattleResultSummaryView::OnTouchEnded(Touch*, Node* button) {
    const std::string name = UIInputComponent::nameOf(button);
    if (!steps.isOver()) return;
    if (name == "RetryNoChange") retry->retryNoChange();
    if (name == "RetryChange") retry->retryChange();
    if (name == "NextButton") gotoNextView();
    if (name == "btn_banner") openSuggestion();
}

// Asked only when nothing lies on top.
bool BattleResultSummaryView::overrideBack() {
    if (steps.isOver() && showsRetry && !AutoPlayModel::getAutomaticallyLoop()) gotoNextView();
    return true;
}

// The way on: the next battle of a loop, what else the battle has brought, then the lists that led here.
void BattleResultSummaryView::gotoNextView() {
    if (leaves || countdown.isRunning()) return;
    playByItself(false);
    if (AutoPlayModel::getAutomaticallyLoop() &&
        AutoPlayModel::getLoopTotalCount() >= AutoPlayModel::getLoopCount()) {
        return countdown.start(
            [this] {
                Battle::AutoPlayLayer::getInstance()->gotoBattle(resultKeeper->getBattleInformationModel());
            },
            [this] { autoPlay = false; });
    }
    if (Node* next = nextResult()) {
        leaves = DefaultTransition::replaceTo(next, true, false, false);
    } else if (resultKeeper->getIsRaidDiscovered()) {
        leaves = true;
        startRaidEncounteredView(this, resultKeeper, autoPlay);
    } else if (guideMissionCleared) {
        DefaultTransition::transitTo(TransitViews::GuideMission, DefaultTransition::kAlone);
    } else {
        leaves = leaveResult(resultKeeper->getBattleInformationModel());
    }
}

// Null when there is nothing more.
Node* BattleResultSummaryView::nextResult() {
    if (AutoPlayModel::getAutomaticallyLoop() ||
        TemporaryStoreModel::getBoolForKey("SHOW_TOTAl_RESULT", false)) {
        auto* total = BattleResultAutoPlaySummaryView::create(resultKeeper);
        total->setAutoPlay(autoPlay);
        if (guideMissionCleared) total->setGuideMissionCleared();
        return total;
    }
    return BattleResultWeaponView::isNeeded() ? BattleResultWeaponView::create(resultKeeper) : nullptr;
}

// Into its stage at once; where it has several, to choose from them.
void BattleResultSummaryView::openSuggestion() {
    if (StageModel* suggested = resultKeeper->getSuggestionStage()) return retry->goBattleDirect(suggested);
    BattleInformationModel* battle = resultKeeper->getBattleInformationModel();
    const int quest = battle->getArea()->getAreaId(), stage = battle->getStage()->getStageId();
    battle->setArea(suggestedEventArea);
    DefaultTransition::replaceTo(
        SuggestionStageListView::create(StageListKeeper::create(battle), quest, stage), true, true, false);
}
