/*
 * Fills the nodes of a product row and of a dialog's product picture. fillProductRow writes name,
 * price and marks itself and leaves picture, amount held and limits to one helper each; what the
 * player has comes from the StoreHoldings passed in, which remembers results and so is not const.
 * showProduct works without holdings and shows the first reward or the picture of a set.
 */
#include "Classes/View/ItemStore/ProductRow.h"

#include "Classes/View/ItemStore/StoreHoldings.h"
#include "Classes/View/Widget/Panel/PurseBar.h"
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Time/TimeSpan.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/text/Label.h"

#include <iterator>

using Drelm::Framework::UI::UILayer;
using Quorvane::Number;
using Quorvane::QuorSprite;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("ItemStoreView", key);
}

// Only a stack says how many it has.
StackCount countOf(const GiftItemModel& reward) {
    // A reward without a unit is hidden as well, as is a unit whose count is 0.
    return reward.getUnit() && reward.getUnit()->getCount() > 0 ? StackCount::Shown : StackCount::Hidden;
}

// The product's own icon goes first. Without one, the first reward supplies thumbnail and picture;
// without rewards there is no file at all, even if an icon is named.
void showPicture(UILayer* row, const ItemStoreProductModel& product) {
    constexpr float kSide = 92;
    auto* icon = row->GetUIComponent<QuorSprite>("StoreItem");
    auto* thumbnail = row->GetUIComponent<Thumbnail>("thumb");
    const auto& rewards = product.getItems();
    // Hidden before the cases are told apart, so a thumbnail from an earlier filling can't stay
    // beside an icon.
    thumbnail->setVisible(false);
    std::string file = rewards.empty() ? "" : ImageStore::getImage(product.getIconFile());
    if (!rewards.empty() && product.getIconFile().empty()) {
        showRewardPicture(*rewards.front(), nullptr, thumbnail, countOf(*rewards.front()));
        file = getRewardPicture(*rewards.front());
    }
    showFitted(icon, file, kSide);
}

void showHeld(UILayer* row, const ItemStoreProductModel& product, StoreHoldings& holdings) {
    constexpr long long kLong = 1000;
    constexpr float kNarrow = 0.92f, kBeside = 10;
    const auto& rewards = product.getItems();
    // A lone title is treated as a single reward even if the product calls itself a set, so the
    // row can tell whether the player has it.
    const bool isTitle = rewards.size() == 1 && rewards.front()->getType() == GiftType::Title;
    const bool isSet = product.isSet() && !isTitle;
    const StoreHoldings::Held held =
        isSet || rewards.empty() ? StoreHoldings::Held() : holdings.of(*rewards.front());
    // A set shows a dash, since one number can't stand for several rewards. Otherwise 1500 held is
    // written with separators, and 0 becomes the NO_CURRENT text.
    row->setText("txt_Count", isSet            ? "-"
                              : held.count > 0 ? Number::separate(held.count)
                                               : text("NO_CURRENT"));
    // best is a pointer, and holdings sets it only for units that aren't materials, so other
    // rewards hide this label.
    row->setShown("lab_bug", held.best);
    if (!held.best) return;
    row->setText("lab_bug", Number::format(held.best->getBug(), text("BUG_LABEL")));
    if (held.count < kLong) return;
    for (const char* name : {"lab_bug", "txt_Count"}) row->GetUIComponent(name)->setScale(kNarrow);
    Node* bugs = row->GetUIComponent("lab_bug");
    bugs->setPositionX(bugs->getPositionX() + kBeside);
}

void showLimits(UILayer* row, const ItemStoreProductModel& product) {
    // Indexed by the unit of a TimeSpan, so the order must follow that enum. A value of 3 with
    // unit index 3 reads as 3 and the DAYS text; an index of 5 or more leaves the unit blank.
    static constexpr const char* kUnits[] = {"SECONDS", "MINUTES", "HOURS", "DAYS", "MONTHS"};
    const bool isLimited = product.getLimitType() != ItemStoreProductModel::LimitType::None;
    row->setText("txt_LastCount", std::to_string(product.getAvailableTimes()));
    row->setText("txt_NoLimit", text("NO_LIMIT"));
    row->setShown("txt_NoLimit", !isLimited);
    for (const char* name : {"txt_LastCount", "lab_LastCount_f"}) row->setShown(name, isLimited);

    const bool ends = !product.getLimitDate().isUnlimited();
    for (const char* name : {"txt_LastDay", "lab_LastDay_f"}) row->setShown(name, ends);
    row->setText("lab_LastDay_left", text(ends ? "REMAIN" : "UNLIMIT_TIME"));
    if (!ends) return;
    Quorvane::TimeSpan left = product.getLimitDate().getTimeSpan();
    // Resets the unit together with the value, so no negative time is written.
    if (left.value < 0) left = {};  // it has ended while the list stayed
    const auto unit = static_cast<std::size_t>(left.unit);
    row->setText("txt_LastDay", std::to_string(left.value));
    row->setText("lab_LastDay_f", unit < std::size(kUnits) ? text(kUnits[unit]) : "");
}

}  // namespace

void fillProductRow(UILayer* row, ItemStoreProductModel* product, StoreHoldings& holdings) {
    constexpr float kTitleWidth = 450, kIconSide = 34, kChipTilt = -20;
    row->setText("txt_UnitName", Formatter::getGiftTitleFrom(product));
    ViewHelper::unitLabelShorten(row->GetUIComponent<engine::Label>("txt_UnitName"), kTitleWidth);
    row->setText("txt_GhostPoint", Number::separate(product->getCurrencyValue()));
    const bool isChip = product->getCurrency() == ItemStoreProductModel::Currency::RaidChips ||
                        product->getCurrency() == ItemStoreProductModel::Currency::TotalWarChips;
    auto* price = row->GetUIComponent<QuorSprite>("icon_currency");
    showFitted(price, holdings.currencyOf(*product).getMiniIcon(), kIconSide);
    // Set in both cases, so a row that showed a tilted chip before stands straight for another
    // currency.
    price->setRotation(isChip ? kChipTilt : 0);
    showPicture(row, *product);
    showHeld(row, *product, holdings);
    showLimits(row, *product);
    // The same two conditions under which askToExchange refuses, so row and dialog agree.
    row->setShown("btn_DisabledExChange", product->isSoldOut() || !holdings.canPay(*product));
    row->setShown("tit_common_new", holdings.isNew(*product));
}

void showProduct(UILayer* layout, const ItemStoreProductModel& product) {
    const bool hasPicture = product.isSet() && !product.getIconFile().empty();
    // Lives until the end of the function because shown may refer to it. This empty gift stands in
    // when a set has its own picture or a product has no rewards.
    const RefPtr<GiftItemModel> none = GiftItemModel::create();
    const GiftItemModel& shown =
        hasPicture || product.getItems().empty() ? *none : *product.getItems().front();
    showReward(layout, shown, countOf(shown));
    if (!hasPicture) return;
    // Comes after showReward, which was given the empty gift, so that the set's picture has the
    // last word.
    layout->setShown("item", true);
    layout->setPicture("item", ImageStore::getImage(product.getIconFile()));
}
