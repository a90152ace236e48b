#pragma once

#include "platform/engine/base/Value.h"

#include <cstdint>
#include <deque>
#include <map>
#include <mutex>
#include <string>
#include <vector>

namespace engine {

// What the game has told the services around it, newest last: there is no crash service, store or notice area
// to hand it to. Any thread; every list is bounded, only the newest entries stay.
class HostRecords {
public:
    struct Event {
        std::string service;  // "AppsFlyer" or "Facebook"
        std::string name;
        ValueMap values;
    };
    struct Notification {
        int id = 0;
        std::string text;
        std::int64_t dueTime = 0;  // microseconds since 1970
    };

    void addSystemMessage(const std::string& text) { add(messages, text); }
    std::vector<std::string> systemMessages() const { return copy(messages); }

    // Web pages, browser links and tasks, whether something could open them or not; shared texts with their
    // picture.
    void addPage(const std::string& url) { add(pageList, url); }
    std::vector<std::string> pages() const { return copy(pageList); }

    void setClipboard(const std::string& text);
    std::string clipboard() const;

    void setPlayerId(int id);
    int playerId() const;
    void addCrashLine(const std::string& text) { add(crashLineList, text); }
    std::vector<std::string> crashLines() const { return copy(crashLineList); }
    void setCrashKey(const std::string& key, const std::string& value);
    std::map<std::string, std::string> crashKeys() const;

    void collectValue(const std::string& key, const Value& value);  // goes with the next event
    void forgetValues();
    void setCustomer(const std::string& id);
    std::string customer() const;
    void addEvent(const std::string& service, const std::string& name, ValueMap values, bool withCollected);
    std::vector<Event> events() const { return copy(eventList); }

    void addNotification(const Notification& notification);  // replaces the one of the same id
    void removeNotification(int id);
    std::vector<Notification> notifications() const;  // by rising id
    std::vector<Notification> takeDueNotifications(std::int64_t now);

    void clear();

private:
    template <class T>
    void add(std::deque<T>& list, const T& entry) {
        std::lock_guard<std::mutex> lock(mutex);
        list.push_back(entry);
        if (list.size() > kMostEntries) list.pop_front();
    }
    template <class T>
    std::vector<T> copy(const std::deque<T>& list) const {
        std::lock_guard<std::mutex> lock(mutex);
        return {list.begin(), list.end()};
    }

    static constexpr std::size_t kMostEntries = 200;

    mutable std::mutex mutex;
    std::deque<std::string> messages, pageList, crashLineList;
    std::deque<Event> eventList;
    std::string clipboardText, customerId;
    int player = 0;
    std::map<std::string, std::string> crashKeyValues;
    ValueMap collected;
    std::map<int, Notification> notificationList;
};

}  // namespace engine
