/*
 * Schedules a notice for each day on which reminded stores come within three days of their end,
 * and cancels it again. Stores whose end is unlimited are left out, as they give no day to count
 * back from. The id is derived from the notice date, so stores that share a day share one notice,
 * and cancelling needs no stored ids.
 */
#include "Classes/Notification/ItemStoreNotifier.h"

#include "Classes/Notification/NotificationSwitch.h"
#include "Classes/models/ItemStore/ItemStoreModel.h"
#include "Classes/models/Player/My.h"
#include "libs/Quorvane/Notification/LocalNotificationWrapper.h"
#include "libs/Quorvane/Text/Localized.h"

using Quorvane::DateTime;
using Quorvane::LocalNotificationWrapper;

namespace {

constexpr NotificationSwitch kSwitch("ITEM_STORE_PUSH_ENABLED");

bool isReminded(const ItemStoreModel* store) {
    return store->isRemindStore() && !store->getEndDateTime().isUnlimited();
}

DateTime noticeDate(const ItemStoreModel* store) {
    return store->getEndDateTime().addDays(-3);
}

}  // namespace

bool ItemStoreNotifier::isEnabled() {
    return kSwitch.isOn();
}

void ItemStoreNotifier::setEnabled(bool enabled) {
    kSwitch.set(enabled);
    // The switch has to be written first, because subscribe returns at once while it is off.
    enabled ? subscribe() : unsubscribe();
}

void ItemStoreNotifier::subscribe() {
    if (!isEnabled()) return;
    std::vector<DateTime> dates;
    for (const ItemStoreModel* store : My::stores()) {
        if (!isReminded(store)) continue;
        if (store->canExchangeAtLogin()) {
            dates.push_back(noticeDate(store));
        } else {
            // Sending waits until this loop is done. Otherwise a store without an exchange could
            // cancel the notice just sent for another store with the same date.
            LocalNotificationWrapper::cancel(createId(noticeDate(store)));
        }
    }
    DateTime now = DateTime::now(true);
    std::string message = Quorvane::Localized::textOf("ItemStoreNotifier", "MESSAGE");
    for (const DateTime& date : dates) {
        // Dates already past are skipped.
        if (date >= now) LocalNotificationWrapper::send(message, date, createId(date));
    }
}

void ItemStoreNotifier::unsubscribe() {
    for (const ItemStoreModel* store : My::stores()) {
        if (isReminded(store)) LocalNotificationWrapper::cancel(createId(noticeDate(store)));
    }
}

int ItemStoreNotifier::createId(const DateTime& date) {
    // 5 March gives "0305" and so 305; 31 December gives 1231.
    return std::stoi(date.toString("%m%d"));
}
