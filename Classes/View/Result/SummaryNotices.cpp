// What there is to tell once the rewards are open.
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/NotificationPopup.h"
#include "Classes/View/Guide/GuidanceDialogLayer.h"
#include "Classes/View/Result/BattleResultDefragEventView.h"
#include "Classes/View/Result/RentalDialog.h"
#include "Classes/View/Result/SummaryDialogs.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Guide/GuidanceModel.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "platform/engine/base/WhileAlive.h"

using engine::whileAlive;
using Quorvane::Localized;
using Quorvane::Number;

namespace {

std::string textOf(const char* key) {
    return Localized::textOf("BattleResultSummaryView", key);
}

}  // namespace

void BattleResultSummaryView::showSuggestion() {
    if (suggestedEventArea) {
        resultLayer->setShown("suggesion_quest", true);
        return playThenGoOn("quest");
    }
    const bool isLoopOn = autoPlay && AutoPlayModel::getAutomaticallyLoop() &&
                          AutoPlayModel::getLoopCount() <= AutoPlayModel::getLoopTotalCount();
    if (!isLoopOn || resultKeeper->getBattleInformationModel()->defragConditionPoints.empty())
        return steps.next();
    resultLayer->setText("total_point", Number::separate(resultKeeper->getEndPoint()));
    resultLayer->setShown("defrag_total_point", true);
    playThenGoOn("defrag");
}

// In a loop they are told once, with its total.
void BattleResultSummaryView::showPoints() {
    const bool isLater = (autoPlay && AutoPlayModel::getAutomaticallyLoop()) ||
                         TemporaryStoreModel::getBoolForKey("SHOW_TOTAl_RESULT", false);
    if (isLater) return steps.next();
    showEventPointsThen(whileAlive(this, [this] { steps.next(); }));
}

// The gauges, what they have brought, and once how the event works.
void BattleResultSummaryView::showEventPointsThen(const std::function<void()>& done) {
    BattleInformationModel* battle = resultKeeper->getBattleInformationModel();
    if (battle->defragConditionPoints.empty()) return done();
    const std::function<void()> explain = [done] {
        const auto pages =
            GuidanceModel::createFromDisplayPlace("DefragEventDetailView::Result", My::player()->getRank());
        if (pages.empty() || !GuidanceDialogLayer::show(pages, true, 0, done)) done();
    };
    const std::function<void()> showRewards = whileAlive(this, [this, battle, explain] {
        if (battle->defragRewards.empty() || !DefragRewardDialog::showDialog(
                                                 battle, [explain](auto*, auto) { explain(); }, this, false))
            explain();
    });
    if (!BattleResultDefragEventView::show(resultKeeper, showRewards, this)) showRewards();
}

void BattleResultSummaryView::showButtons() {
    playThenGoOn(showsRetry ? "retry" : "next");
}

void BattleResultSummaryView::showTreasure() {
    const std::function<void()> goOn = whileAlive(this, [this] { steps.next(); });
    if (!resultKeeper->getHasTreasure() ||
        !TreasureDialog::showDialog(
            resultKeeper->getBattleInformationModel(), [goOn](auto*, auto) { goOn(); }, this, autoPlay))
        steps.next();
}

void BattleResultSummaryView::showUnlocked() {
    BattleInformationModel* battle = resultKeeper->getBattleInformationModel();
    std::vector<std::string> names;
    for (const std::string& function : resultKeeper->releasedFunctions) {
        const std::string key = "ABOUT_" + function, about = Localized::textOf("UnlockContentsModel", key);
        names.push_back(Localized::textOf("UnlockContentsModel", function) +
                        (about == key ? "" : ": " + about));
    }
    const std::string title =
        Quorvane::String::format(battle->getStage()->getName(), textOf("CONTENTS_UNLOCKED"));
    if (names.empty() || battle->getArea()->getType() == QuestType::Tutorial ||
        !UnlockFunctionDialog::showDialog(names, title, whileAlive(this, [this] { steps.next(); }), this,
                                          autoPlay))
        steps.next();
}

void BattleResultSummaryView::showFinalNotices() {
    NotificationPopup::resumePopup();
    if (resultKeeper->getIsItemOverLimit()) {
        playByItself(false);
        AutoPlayModel::resetAutomaticallyLoop();
        DialogLayer::showOKDialog(textOf("ITEM_OVER_LIMIT"), [](auto*, auto) {
            DefaultTransition::transitTo(TransitViews::MyPage, DefaultTransition::kTab);
        });
    } else if (autoPlay) {
        playByItself(true);
    } else if (offersRentedUnit()) {
        showRentalPromotionDialog(resultKeeper->getHelpers());
    }
    steps.next();
}

// The weapon lesson leads on by itself, and must not be left for a store.
bool BattleResultSummaryView::offersRentedUnit() const {
    return TutorialModel::getRunningFunction() != TutorialModel::Function::Accessor;
}
