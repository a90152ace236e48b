/*
 * Remembers what the game told the device or its services, for later reading and for the reminders
 * that fall due. The methods lock one mutex, as handlers may come from different threads, and
 * getters return copies that stay valid after the lock is gone. Several collections stop growing
 * at kMostEntries.
 */
#include "platform/android/HostRecords.h"

namespace engine {

using Lock = std::lock_guard<std::mutex>;

void HostRecords::setClipboard(const std::string& text) {
    Lock lock(mutex);
    clipboardText = text;
}

std::string HostRecords::clipboard() const {
    Lock lock(mutex);
    return clipboardText;
}

void HostRecords::setPlayerId(int id) {
    Lock lock(mutex);
    player = id;
}

int HostRecords::playerId() const {
    Lock lock(mutex);
    return player;
}

void HostRecords::setCrashKey(const std::string& key, const std::string& value) {
    Lock lock(mutex);
    // When full, a new key is dropped, but a known one still gets its new value.
    if (crashKeyValues.size() < kMostEntries || crashKeyValues.count(key)) crashKeyValues[key] = value;
}

std::map<std::string, std::string> HostRecords::crashKeys() const {
    Lock lock(mutex);
    return crashKeyValues;
}

void HostRecords::collectValue(const std::string& key, const Value& value) {
    Lock lock(mutex);
    if (collected.size() < kMostEntries) collected[key] = value;
}

void HostRecords::forgetValues() {
    Lock lock(mutex);
    collected.clear();
}

void HostRecords::setCustomer(const std::string& id) {
    Lock lock(mutex);
    customerId = id;
}

std::string HostRecords::customer() const {
    Lock lock(mutex);
    return customerId;
}

void HostRecords::addEvent(const std::string& service, const std::string& name, ValueMap values,
                           bool withCollected) {
    if (withCollected) {
        Lock lock(mutex);
        // insert() keeps what is there, so the event's own values win: level 5 with collected
        // level 4 and coins 10 gives level 5 and coins 10.
        values.insert(collected.begin(), collected.end());
        // Collected values go out with one event and are not repeated in the next. The lock ends
        // with this block, before add() is called.
        collected.clear();
    }
    add(eventList, {service, name, std::move(values)});
}

void HostRecords::addNotification(const Notification& notification) {
    Lock lock(mutex);
    if (notificationList.size() < kMostEntries || notificationList.count(notification.id)) {
        // An id that is already waiting is replaced, text and due time alike, even when the list
        // is full.
        notificationList[notification.id] = notification;
    }
}

void HostRecords::removeNotification(int id) {
    Lock lock(mutex);
    notificationList.erase(id);
}

std::vector<HostRecords::Notification> HostRecords::notifications() const {
    Lock lock(mutex);
    std::vector<Notification> list;
    for (const auto& entry : notificationList) list.push_back(entry.second);
    return list;
}

// Taking removes, so a reminder is handed out once. One that is due exactly now is included.
std::vector<HostRecords::Notification> HostRecords::takeDueNotifications(std::int64_t now) {
    Lock lock(mutex);
    std::vector<Notification> due;
    for (auto next = notificationList.begin(); next != notificationList.end();) {
        // The loop steps on before the entry may be erased, because erasing makes its iterator
        // invalid.
        const auto entry = next++;
        if (entry->second.dueTime > now) continue;
        due.push_back(entry->second);
        notificationList.erase(entry);
    }
    return due;
}

void HostRecords::clear() {
    // One lock for the whole, so that no other thread sees the records half cleared.
    Lock lock(mutex);
    for (auto* list : {&messages, &pageList, &crashLineList}) list->clear();
    eventList.clear();
    clipboardText.clear();
    customerId.clear();
    player = 0;
    crashKeyValues.clear();
    collected.clear();
    notificationList.clear();
}

}  // namespace engine
