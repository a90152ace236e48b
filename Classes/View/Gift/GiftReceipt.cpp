// What follows a receipt from the gift box.
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Gift/CollectivelyReceiveDialogLayer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Receipt.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Mission/MissionModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "platform/engine/base/WhileAlive.h"

using Quorvane::Number;

namespace {

constexpr int kFolderIsFull = 2003;

std::string text(const char* key) {
    return Quorvane::Localized::textOf("GiftView", key);
}

}  // namespace

void GiftView::successReceive() {
    loading = nullptr;
    updateCurrent();
    Vector<GiftItemModel*> rewards;
    if (selectedGift) rewards.pushBack(selectedGift->getItem());
    showReceiptThen(this, rewards, keeper->getReceivedUnits(), finishReceipt);
}

// Whoever came here for a guide mission goes back to it.
void GiftView::finishReceipt(bool isFolderOverfull) {
    MissionModel* guide = My::challengingGuideMission();
    if (!guide || guide->getMissionId() <= 0) {
        if (isFolderOverfull) showFailure(kFolderIsFull);
        return;
    }
    if (guide->getAchievementCriterionType() != AchievementCriterionType::ReceiveGift) return;
    guide->setMissionId(-1);
    DefaultTransition::transitTo(TransitViews::GuideMission, DefaultTransition::kAlone);
}

// ---- Many at once ----

void GiftView::successCollectivelyReceive() {
    loading = nullptr;
    if (keeper->getSuccessCollectivelyReceiveCount() == 0 && keeper->getFailCollectivelyReceiveCount() == 0) {
        DialogLayer::showOKDialog(describeReceipt(), nullptr);
        return;
    }
    auto read = engine::whileAlive(this, [this](Quorvane::DialogLayerBase*, DialogLayer::ButtonID) {
        const auto choice = CollectivelyReceiveDialogLayer::getLastChoice().receiveGiftTypes;
        const bool isFull = choice.at(GiftKeeper::GiftKind::Unit) && isFolderOverfull();
        showReceiptThen(this, {}, {}, [isFull](bool) { finishReceipt(isFull); });
    });
    DialogLayer::showOKDialog(describeReceipt(), read);
    updateCurrent();
}

std::string GiftView::describeReceipt() const {
    const int received = keeper->getSuccessCollectivelyReceiveCount();
    const int left = keeper->getFailCollectivelyReceiveCount();
    const bool isNothing = received == 0 && left == 0;
    std::string message = isNothing ? text("DIALOG_NOT_EXIST_SELECTED_GIFTS")
                                    : Number::format(received, text("DIALOG_SUCCESS_GET_GIFTS"));
    message += "\n \n";
    Vector<GiftItemModel*> taken;
    for (GiftModel* gift : keeper->getTakenGifts()) {
        if (gift->getItem()) taken.pushBack(gift->getItem());
    }
    if (!taken.empty()) message += Formatter::getGiftTitlesFrom(taken, received) + "\n";
    if (!isNothing && left == 0) return message;
    if (!isNothing) message += Number::format(left, text("DIALOG_FAIL_GET_GIFTS")) + "\n";
    std::string kinds;
    for (const auto& [kind, isChosen] : CollectivelyReceiveDialogLayer::getLastChoice().receiveGiftTypes) {
        if (isNothing ? !isChosen : keeper->isAllReceived(kind)) continue;
        kinds +=
            Quorvane::String::format(CollectivelyReceiveDialogLayer::getName(kind), text("LABEL_BRAKETS"));
        kinds += "\n";
    }
    return message + "<font color = \"red\">" + kinds + "</font>";
}
