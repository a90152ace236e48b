// What an exchange has brought, and what it has done besides.
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Dialog/FolderOverlimitDialogLayer.h"
#include "Classes/View/Dialog/NotificationPopup.h"
#include "Classes/View/ItemStore/ExchangeDialog.h"
#include "Classes/View/ItemStore/NewUnitView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/UnitNews.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>

using engine::whileAlive;
using Quorvane::HierarchicalScene;

namespace {

constexpr int kAhead = -400;  // of what else the screen has raised
// The one failure code that failTrade answers by asking for room instead of with the general
// failure dialog.
constexpr int kFolderOverflow = 2003;

void askForRoom() {
    if (auto* dialog = FolderOverlimitDialogLayer::showDialog(nullptr, false)) {
        dialog->setFixedPriority(kAhead);
        dialog->setCloseButtonVisible(true);
    }
}

}  // namespace

void ItemStoreView::failTrade(int code) {
    loading = nullptr;
    // Nothing was exchanged, so the product must not stay behind as the one whose result is due.
    traded = nullptr;
    if (code == kFolderOverflow) return askForRoom();
    showFailure(code);
}

void ItemStoreView::successTrade() {
    updatePossession();
    table->updateAllUsedCells();
    // The hold on loading lasts until the scene is still; the result is then shown in the same
    // step.
    HierarchicalScene::whenStill(this, [this] {
        loading = nullptr;
        showResult();
    });
}

// Somebody whom the player has never had comes in person.
void ItemStoreView::showResult() {
    const int count = traded->getExchangeQuantity();
    // Only a single unit can come in person. With none or several this is null, and the dialog
    // below tells of the exchange.
    const RefPtr<UnitModel> unit =
        keeper->acquiredUnits.size() == 1 ? keeper->acquiredUnits.front() : nullptr;
    const std::function<void()> next = whileAlive(this, [this] { showNext(); });
    if (unit && !unit->isCaptured()) {
        if (unit->isPotentialTarget()) unit->setCount(count);
        // If the view can't be pushed, control falls through to the dialog, so that next is still
        // handed to somebody.
        if (DefaultTransition::pushTo(UnitView::create(unit, next), true)) return;
    }
    // The count follows the title, such as " x 3" for three.
    const std::string what =
        Formatter::getGiftTitleFrom(traded.get()) + Quorvane::Number::format(count, " x %d");
    const std::string message =
        Quorvane::String::format(what, Quorvane::Localized::textOf("ItemStoreView", "EXCHANGE_COMPLETE"));
    // The callback keeps its own reference to the unit, as the keeper's list may have changed by
    // the time the dialog closes.
    auto* dialog = ExchangeDialog::showOKDialog(this, traded, message, [next, unit] {
        next();
        if (unit && unit->isCaptured() && unit->isPotentialTarget()) NotificationPopup::showGetDeepLog(unit);
    });
    if (dialog) dialog->setFixedPriority(kAhead);
}

void ItemStoreView::showNext() {
    // Empties the member but keeps the product alive to the end of this method, where its items
    // are still read.
    const RefPtr<ItemStoreProductModel> product = std::exchange(traded, nullptr);
    // Unit news takes precedence: the check for room below is then left out.
    if (hasUnitNews()) return showUnitNewsThen(this, [] {});
    const auto& rewards = product->getItems();
    const auto newcomers = std::count_if(rewards.begin(), rewards.end(), [](const GiftItemModel* reward) {
        return reward->getUnit() && !reward->getUnit()->isEnhanceMaterial() &&
               !reward->getUnit()->isAwakeMaterial();
    });
    const auto inFolder = static_cast<long>(My::folder().size());
    // With 100 places, 99 units and 2 newcomers, 99 + 2 - 1 = 100 isn't more than 100 and nothing
    // is asked; with 100 units it is 101, and askForRoom runs. Without the first condition, an
    // overfull folder would ask even after a trade that brought no such unit.
    if (newcomers > 0 && inFolder + newcomers - 1 > My::player()->getFolderSize())
        HierarchicalScene::whenStill(this, askForRoom);
}
