/*
 * Lets the player pick counts of energy items and spends them in one request. init gathers the
 * usable items into `thumbnails` and shows them in a table; a tap opens a selector that reports to
 * choose, which writes `selection`. Energy, grey tint, numbers and the OK button are then worked
 * out anew from those two. The left button hands the selection to a ShopKeeper and hides the
 * dialog; the keeper's answer closes it, with the caller's callback on success or a message on
 * failure.
 */
#include "Classes/View/Dialog/ChargeEnergyItemDialogLayer.h"

#include "Classes/View/Dialog/DialogParts.h"
#include "Classes/View/Widget/CountSelector.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Thumbnail/ItemTableView.h"
#include "Classes/models/Item/ItemThumbnailViewModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <tuple>
#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Quorvane::DateTime;
using Quorvane::ISimpleThumbnail;
using Quorvane::Localized;
using Quorvane::Number;

namespace {

// The first bounds the energy after charging, the second the count of a single item, not of the
// whole selection.
constexpr int kMostEnergy = 9999, kMostAtOnce = 99;
constexpr double kShortDays = 3;
constexpr engine::Color3B kSame(65, 65, 88), kMore(0, 152, 255);

std::string text(const char* key) {
    return Localized::textOf("ChargeEnergyItemDialogLayer", key);
}

// Both ends of the period count as inside, so an item that ends at this very moment is still
// listed.
bool isUsable(const ItemModel* item, const DateTime& now) {
    return item->getCount() > 0 && item->getStart() <= now && now <= item->getEnd();
}

}  // namespace

// The flag has no effect here. init refuses without the layout or its scroll anchor, so callers
// have to expect null.
ChargeEnergyItemDialogLayer* ChargeEnergyItemDialogLayer::showDialog(bool,
                                                                     const std::function<void()>& charged,
                                                                     Node* parent) {
    auto* dialog = engine::make<ChargeEnergyItemDialogLayer>(charged);
    if (dialog) dialog->show(parent);
    return dialog;
}

bool ChargeEnergyItemDialogLayer::init(const std::function<void()>& then) {
    if (!DialogLayer::init("", nullptr, nullptr, nullptr)) return false;
    charged = then;
    setDialogType(DialogType::OKCancel);
    content = CCBManager::getInstance()->readFile<UILayer>("View/Dialog_EnergyRecover.ccbi");
    Node* place = content ? content->GetUIComponent("scrollViewAnchor") : nullptr;
    if (!place) return false;
    setContent(content);
    fillThumbnails();
    table = ItemTableView::create(thumbnails, place->getContentSize(), 5, 0);
    table->setDirection(engine::ScrollDirection::vertical);
    table->setDelegate(this);
    auto* bar = Quorvane::ScrollBar::create(table);
    bar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    bar->setMargin(Vec2(10, 0));
    place->addChild(bar);
    content->setText("attention", text("LABEL_ATTENTION"));
    content->setText("all_size_label", text("ENERGY"));
    // Has to come last, since it writes to the table, the labels and the buttons set up above.
    // With nothing chosen yet it also turns the OK button off.
    updateThumbnails();
    return true;
}

// What ends first comes first.
void ChargeEnergyItemDialogLayer::fillThumbnails() {
    const DateTime now = DateTime::now(true);
    std::vector<RefPtr<ItemThumbnailViewModel>> items;
    for (ItemModel* item : My::itemsOf(ItemModel::AbilityType::HealEnergy)) {
        if (!isUsable(item, now)) continue;
        auto* shown = ItemThumbnailViewModel::create(item);
        const DateTime end = item->getEnd();
        shown->setLimitVisible(DateTime::getTimeSpanIn(Quorvane::TimeUnits::Days, &now, &end) <= kShortDays);
        items.emplace_back(shown);
    }
    // Equal ends are ordered by id, so the order doesn't depend on how the player's items came in.
    std::sort(items.begin(), items.end(), [](const auto& a, const auto& b) {
        return a->getLimit() == b->getLimit() ? a->getId() < b->getId() : a->getLimit() < b->getLimit();
    });
    for (const auto& item : items) thumbnails.pushBack(item);
}

// ---- Choosing ----

int ChargeEnergyItemDialogLayer::energyAfter() const {
    // Starts from the energy the player has now and adds what is chosen: with 120 energy and two
    // of an item that gives 50, the result is 220.
    int energy = My::player()->getEnergy();
    for (ISimpleThumbnail* thumbnail : thumbnails) {
        const auto* item = static_cast<ItemThumbnailViewModel*>(thumbnail);
        if (auto chosen = selection.find(item->getCode()); chosen != selection.end())
            energy += item->getAbilityCount() * chosen->second;
    }
    return energy;
}

// A tap asks for one more than is chosen, and the selector reports its first count at once, so the
// tap alone already chooses. With 9800 energy and two items of 50 chosen, energyAfter gives 9900,
// room is 99 / 50 = 1, and the selector may go up to 3 if the player owns that many.
void ChargeEnergyItemDialogLayer::thumbnailTapped(int index, ISimpleThumbnail* thumbnail) {
    auto* item = dynamic_cast<ItemThumbnailViewModel*>(thumbnail);
    if (!item) return;
    const auto chosen = selection.find(item->getCode());
    const int count = chosen == selection.end() ? 0 : chosen->second;
    // Grey without a count means that even one would be too much. A chosen item is grey too, but
    // must still open so that its count can be lowered.
    if (count == 0 && item->isGrayoutVisible()) return;
    const int each = item->getAbilityCount();
    // An item that gives nothing would divide by zero, and energy already above the limit would
    // make the room negative.
    const int room = each > 0 ? std::max(0, (kMostEnergy - energyAfter()) / each) : 0;
    const int most = static_cast<int>(std::min<long long>({item->getCount(), count + room, kMostAtOnce}));
    // The selector may call this long after the tap, so the lambda holds its own reference to the
    // item.
    auto changed = [this, item = RefPtr<ItemThumbnailViewModel>(item)](int value) { choose(item, value); };
    auto* selector = CountSelector::show(table->thumbnailAtIndex(index), count + 1, most, changed);
    if (!selector) return;
    selector->setFixedPriority(getFixedPriority() - 2);
    addChild(selector);
}

void ChargeEnergyItemDialogLayer::choose(ItemThumbnailViewModel* item, int count) {
    // A count of 0 is erased rather than stored, because the other methods take an entry's mere
    // presence as chosen.
    if (count > 0)
        selection[item->getCode()] = count;
    else
        selection.erase(item->getCode());
    updateThumbnails();
}

// Grey is what is chosen, and what would be too much; only that takes no taps.
void ChargeEnergyItemDialogLayer::updateThumbnails() {
    // Taken once, with the whole selection in it; the loop then asks whether one more of an item
    // would fit. At 9960 an item of 50 would reach 10010 and is refused, while one of 30 still
    // fits.
    const int after = energyAfter();
    for (ISimpleThumbnail* thumbnail : thumbnails) {
        auto* item = static_cast<ItemThumbnailViewModel*>(thumbnail);
        const auto chosen = selection.find(item->getCode());
        const bool isChosen = chosen != selection.end(),
                   fits = after + item->getAbilityCount() <= kMostEnergy;
        item->setNumber(isChosen ? chosen->second : -1);
        item->setGrayoutVisible(isChosen || !fits);
        item->setTouchEnabled(isChosen || fits);
    }
    table->updateAllUsedCells();
    updateLabels();
}

void ChargeEnergyItemDialogLayer::updateLabels() {
    const int now = My::player()->getEnergy(), after = energyAfter();
    content->setText("before_energy", Number::toString(now));
    content->setText("after_energy", Number::toString(after));
    if (Node* label = content->GetUIComponent("after_energy")) label->setColor(after == now ? kSame : kMore);
    // Index 1 of this family is the left button, the one that OnTouchEnded turns into a charge.
    setButtonEnabled(DialogType::OKCancel, 1, after != now);
}

void ChargeEnergyItemDialogLayer::thumbnailLongTapped(int, ISimpleThumbnail* thumbnail) {
    auto* item = dynamic_cast<ItemThumbnailViewModel*>(thumbnail);
    Node* about = item ? dialogItem(*item) : nullptr;
    if (!about) return;
    DialogLayer* dialog = DialogLayer::showOKDialog("", nullptr);
    if (!dialog) return;
    dialog->setContent(about);
    if (getFixedPriority() != 0) dialog->setFixedPriority(getFixedPriority() - 2);
}

// ---- Using ----

void ChargeEnergyItemDialogLayer::OnTouchEnded(Touch* touch, Node* node) {
    // The left button is kept from the base class, which would close the dialog before the keeper
    // has answered. A hidden dialog has a request under way, so a further tap on it does nothing.
    if (UIInputComponent::nameOf(node) != "btnLeft2") return DialogLayer::OnTouchEnded(touch, node);
    if (isVisible()) chargeEnergy();
}

void ChargeEnergyItemDialogLayer::chargeEnergy() {
    ValueVector items;
    for (ISimpleThumbnail* thumbnail : thumbnails) {
        const auto* item = static_cast<ItemThumbnailViewModel*>(thumbnail);
        const auto chosen = selection.find(item->getCode());
        if (chosen == selection.end()) continue;
        // The dialog may have been open for a while since the list was made. One chosen item past
        // its end drops the whole request before anything is sent.
        if (item->getLimit() < DateTime::now(true)) return leaveWith(text("ITEM_EXPIRED"));
        items.emplace_back(ValueMap{{"item_code", item->getCode()}, {"count", chosen->second}});
    }
    if (items.empty()) return;
    setVisible(false);
    loading = LoadingLayer::hold(this);
    // Held as a member, since the answer comes back through the delegate methods after this one
    // may have returned.
    keeper = ShopKeeper::create();
    keeper->setDelegate(this);
    keeper->chargeByItem(items);
}

void ChargeEnergyItemDialogLayer::chargeSucceeded() {
    loading = nullptr;
    // Taken out before close(), so that nothing is read from the dialog afterwards, and a second
    // call would find no callback to run.
    const auto then = std::exchange(charged, nullptr);
    close();
    if (then) then();
}

void ChargeEnergyItemDialogLayer::chargeFailed(int code) {
    loading = nullptr;
    leaveWith(Localized::textOf(code));
}

void ChargeEnergyItemDialogLayer::leaveWith(const std::string& reason) {
    // Read before close(), like the callback above, because the new dialog's priority is derived
    // from it.
    const int priority = getFixedPriority();
    close();
    DialogLayer* dialog = DialogLayer::showOKDialog(reason, nullptr);
    if (dialog && priority != 0) dialog->setFixedPriority(priority - 2);
}
