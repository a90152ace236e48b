/*
 * Turns an ItemStoreModel into the texts, icon and timeline of one list row, and answers the
 * list's questions about a store. fillStoreRow sets the badge, name and description itself, then
 * hands the row to showTimes for the closing time and to showPurse for the currency. isClosingSoon
 * serves outside callers and also decides in showTimes which of two timelines the row plays. No
 * state is kept here, so a row follows a changed store when it is filled again.
 */
#include "Classes/View/ItemStore/StoreRow.h"

#include "Classes/View/Widget/Panel/PurseBar.h"
#include "Classes/models/ItemStore/ItemStoreModel.h"
#include "Classes/models/ItemStore/StoreComparer.h"
#include "Classes/models/ItemStore/StoreCurrency.h"
#include "libs/Quorvane/Notification/NotificationChecker.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Time/TimeSpan.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/UI/UILayer.h"

#include <algorithm>
#include <iterator>

using Drelm::Framework::UI::UILayer;
using Quorvane::DateTime;
using Currency = ItemStoreProductModel::Currency;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("ItemStoreView", key);
}

// That of its most important product; several have none in common. The chips of the total war aren't counted
// here.
void showPurse(UILayer* row, const ItemStoreModel& store) {
    constexpr float kIconSide = 76;
    const auto& products = store.getProducts();
    // On an empty list this is the end iterator, which must not be dereferenced; the code below
    // the isEmpty return relies on that.
    const auto first = std::min_element(products.begin(), products.end(), StoreComparer::compareByPriority);
    const bool isEmpty = first == products.end();
    // Items of different ids are different currencies: products that cost items 5 and 7 share
    // none, while for other kinds the id is ignored. On an empty list all_of is true without
    // calling the lambda, so `first` isn't touched.
    const bool isShared = std::all_of(products.begin(), products.end(), [first](const auto* one) {
        return one->getCurrency() == (*first)->getCurrency() &&
               (one->getCurrency() != Currency::Items || one->getCurrencyId() == (*first)->getCurrencyId());
    });
    row->setShown("ItemCountLabel", !isEmpty && isShared);
    row->setShown("ItemEmptyLabel", isEmpty || !isShared);
    row->setShown("Etc", !isEmpty && !isShared);
    if (isEmpty) return;
    // For these chips the label shows 0, whatever StoreCurrency has found.
    const bool isCounted = (*first)->getCurrency() != Currency::TotalWarChips;
    const StoreCurrency currency = StoreCurrency::of(**first);
    showFitted(row->GetUIComponent<Quorvane::QuorSprite>("StoreIcon"), currency.icon, kIconSide);
    row->setText("ItemCountLabel", Quorvane::Number::separate(isCounted ? currency.owned : 0));
}

void showTimes(UILayer* row, const ItemStoreModel& store) {
    static constexpr const char* kUnits[] = {"SECONDS", "MINUTES", "HOURS", "DAYS"};
    const DateTime& end = store.getEndDateTime();
    row->setText("ChangeLimitLabel",
                 end.isUnlimited() ? text("UNLIMIT_TIME") : end.toDisplayString(text("TIME_LIMIT")));
    if (!isClosingSoon(store)) return row->playTimeline("Default Timeline");
    Quorvane::TimeSpan left = end.getTimeSpan();
    if (left.value < 0) left = {};  // it has ended while the list stayed
    const auto unit = static_cast<std::size_t>(left.unit);
    // The unit's number is an index into kUnits, so the table has to keep the order of the enum: 3
    // takes "DAYS". A unit beyond the table leaves the number without a word.
    row->setText("remaining", text("REMAIN") + std::to_string(left.value) +
                                  (unit < std::size(kUnits) ? text(kUnits[unit]) : ""));
    row->playTimeline("remain");
}

}  // namespace

// The chips of the total war don't open a store.
bool isStoreListed(const ItemStoreModel& store) {
    const auto& products = store.getProducts();
    // A store that doesn't hide is listed without a look at its products. One that hides needs a
    // single product whose currency the player owns; with no products any_of is false and it stays
    // hidden.
    return !store.getHideInvalidStore() ||
           std::any_of(products.begin(), products.end(), [](const ItemStoreProductModel* product) {
               return product->getCurrency() != Currency::TotalWarChips &&
                      StoreCurrency::of(*product).owned > 0;
           });
}

bool hasUnseenProducts(const ItemStoreModel& store) {
    constexpr int kBatch = 500;
    const std::vector<std::string> ids = store.getNotificationIds();
    return !ids.empty() &&
           !NotificationChecker::isChecked(NotificationChecker::ItemStoreProduct, ids, kBatch);
}

bool isClosingSoon(const ItemStoreModel& store) {
    constexpr double kDays = 5;
    const DateTime now = DateTime::now(true), &end = store.getEndDateTime();
    // Unlimited ends are sorted out first, so that no span is computed for them. Exactly five days
    // still counts as soon.
    return !end.isUnlimited() && DateTime::getTimeSpanIn(Quorvane::TimeUnits::Days, &now, &end) <= kDays;
}

void fillStoreRow(UILayer* row, const ItemStoreModel& store) {
    row->setShown("statusIcon", hasUnseenProducts(store));
    row->setText("StoreName", store.getName());
    row->setText("StoreDescription", store.getDescription());
    showTimes(row, store);
    showPurse(row, store);
}
