/*
 * Calls the functions registered for a button and keeps the lists sound while those functions
 * register or leave. Who leaves during a trigger only has his entry's delegate set to null; the
 * gaps are erased when the outermost trigger ends. The count in passes covers nested triggers of
 * all ids together.
 */
#include "Classes/Battle/View/Scene/TouchEventDispatcher.h"

#include <algorithm>

namespace Battle {

ITouchEventDelegate::~ITouchEventDelegate() {
    TouchEventDispatcher::getInstance()->removeDelegate(this);
}

TouchEventDispatcher* TouchEventDispatcher::getInstance() {
    static auto* instance = new TouchEventDispatcher;  // outlives all that may leave it
    return instance;
}

void TouchEventDispatcher::removeDelegate(ITouchEventDelegate* delegate) {
    for (auto& [id, list] : entries) removeDelegate(id, delegate);
}

void TouchEventDispatcher::removeDelegate(BattleTouchEventId id, ITouchEventDelegate* delegate) {
    auto found = entries.find(id);
    if (found == entries.end()) return;
    for (Entry& entry : found->second) {
        // The loop goes on after a match, so who registered twice leaves with both entries.
        if (entry.delegate == delegate) entry.delegate = nullptr;
    }
    // Erasing now would shift the entries under the index in callAll, and one would be skipped.
    if (passes > 0) return;
    auto& list = found->second;
    list.erase(std::remove_if(list.begin(), list.end(), [](const Entry& entry) { return !entry.delegate; }),
               list.end());
}

void TouchEventDispatcher::clearDelegates() {
    for (auto& [id, list] : entries) {
        for (Entry& entry : list) entry.delegate = nullptr;
        if (passes == 0) list.clear();
    }
}

template <class Call>
void TouchEventDispatcher::callAll(BattleTouchEventId id, Call call) {
    auto& list = entries[id];
    ++passes;
    // The end is fixed beforehand: with three entries, a fourth added by the second waits for the
    // next trigger.
    for (std::size_t i = 0, end = list.size(); i < end; ++i) {
        Entry entry = list[i];  // the list may grow and move meanwhile
        if (entry.delegate) call(entry);
    }
    if (--passes == 0) removeDelegate(nullptr);  // the gaps
}

void TouchEventDispatcher::triggerTouch(BattleTouchEventId id, Ref* sender) {
    callAll(id, [=](const Entry& entry) {
        if (entry.plain) (entry.delegate->*entry.plain)(sender);
    });
}

void TouchEventDispatcher::triggerTouch(BattleTouchEventId id, Ref* sender, const Value& value) {
    callAll(id, [&](const Entry& entry) {
        if (entry.withValue) (entry.delegate->*entry.withValue)(sender, value);
    });
}

}  // namespace Battle
