/*
 * Delivers touches, keys and named events to registered listeners in order of priority. Each
 * listener has one entry, which stands in a sorted list for its kind and, if tied to a node, in an
 * index by that node. An event is served from a snapshot of the list, and each entry is checked
 * again just before its call, as handlers may remove, pause or disable others. A touch is offered
 * in order when it begins; those that take it hold claims, and moves, end and cancellation go to
 * the claims alone.
 */
#include "platform/engine/event/EventDispatcher.h"

#include "platform/engine/base/Thread.h"
#include "platform/engine/base/Vector.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/event/Event.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/event/ServingOrder.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/node/Node.h"

#include <algorithm>
#include <cassert>
#include <unordered_map>
#include <vector>

namespace engine {

namespace {

// One registration. Removing a listener ends it for good: a listener added again is a new one and knows
// nothing of the touches and events under way.
struct Entry {
    RefPtr<Listener> listener;
    Node* owner = nullptr;    // null: fixed priority
    Node* control = nullptr;  // served by this listener beside its own
    int priority = 0;
    unsigned long order = 0;
    // Snapshots share the entry and can outlive its removal; this flag is how a loop under way
    // notices that.
    bool registered = true;

    // An owner has to run and not be paused, while a control just has to run, so pausing a control
    // does not silence its fixed-priority listener.
    bool takesPart() const {
        return registered && listener->isEnabled() &&
               (!owner || (owner->isRunning() && !owner->isPaused())) && (!control || control->isRunning());
    }
    Node* node() const { return owner ? owner : control; }
};
using EntryPtr = std::shared_ptr<Entry>;
using Entries = std::vector<EntryPtr>;

struct ActiveTouch {
    Entries claims;                     // dropped ones are null
    std::vector<WeakPtr<Node>> takers;  // of all that took it, in their order; null for a listener of its own
    bool over = false;

    // A control's two listeners share what one of them has taken.
    bool isTakenByOther(const Entry& entry) const {
        // Two listeners owned by the same node may both claim a touch; the exclusion applies when
        // at least one of the two serves the node as a control.
        return std::any_of(claims.begin(), claims.end(), [&](const EntryPtr& claim) {
            return claim && claim->node() && claim->node() == entry.node() &&
                   (claim->control || entry.control);
        });
    }
};
using ActiveTouchPtr = std::shared_ptr<ActiveTouch>;

bool servedBefore(const EntryPtr& a, const EntryPtr& b) {
    return a->priority != b->priority ? a->priority < b->priority : a->order < b->order;
}

void eraseEntry(Entries& list, const EntryPtr& entry) {
    list.erase(std::remove(list.begin(), list.end(), entry), list.end());
}

}  // namespace

struct EventDispatcher::State {
    Entries touchEntries, keyEntries;
    std::unordered_map<std::string, Entries> customEntries;
    std::unordered_map<const Listener*, EntryPtr> byListener;
    std::unordered_map<const Node*, Entries> byOwner, byControl;
    std::unordered_map<const Touch*, ActiveTouchPtr> touches;
    std::unordered_map<const Node*, int> priorities;  // of nodes with all that they contain
    std::vector<const Node*> onTop;                   // the lowest first
    unsigned long lastOrder = 0;
    int depth = 0;
    bool enabled = true;
    Vector<Node*> departed;

    Entries& listFor(const Listener* listener) {
        switch (listener->getKind()) {
            case Listener::Kind::touch:
                return touchEntries;
            case Listener::Kind::key:
                return keyEntries;
            case Listener::Kind::custom:
                break;
        }
        return customEntries[static_cast<const CustomEventListener*>(listener)->getName()];
    }

    void add(Listener* listener, Node* owner, int priority, Node* control = nullptr) {
        assert(isMainThread());
        if (!listener) return;
        // Adding a listener that is still registered moves its existing entry instead of making a
        // new one, so touches it has claimed go on.
        EntryPtr& entry = byListener[listener];
        if (entry) {
            // Has to run before owner, control and priority change, since the old node is what
            // finds the entry in its index.
            leavePlace(entry);
        } else {
            entry = std::make_shared<Entry>();
            entry->listener = listener;
        }
        entry->owner = owner;
        entry->control = control;
        entry->priority = priority;
        entry->order = ++lastOrder;
        Entries& list = listFor(listener);
        list.insert(std::upper_bound(list.begin(), list.end(), entry, servedBefore), entry);
        if (owner) byOwner[owner].push_back(entry);
        if (control) byControl[control].push_back(entry);
    }

    void leavePlace(const EntryPtr& entry) {
        eraseEntry(listFor(entry->listener), entry);
        if (!entry->node()) return;
        auto& byNode = entry->owner ? byOwner : byControl;
        auto owned = byNode.find(entry->node());
        eraseEntry(owned->second, entry);
        if (owned->second.empty()) byNode.erase(owned);
    }

    // Taken by value: the caller may pass the reference held in byListener, which the last step
    // erases.
    void remove(EntryPtr entry) {
        entry->registered = false;
        leavePlace(entry);
        dropClaims([&](const Entry& claim) { return &claim == entry.get(); });
        byListener.erase(entry->listener);
    }

    template <class Test>
    void dropClaims(Test test) {
        for (auto& touch : touches) {
            for (EntryPtr& claim : touch.second->claims) {
                // Claims are emptied in place, since serveClaims() may be walking the same vector
                // by index.
                if (claim && test(*claim)) claim.reset();
            }
        }
    }

    void removeAll(const std::unordered_map<const Node*, Entries>& byNode, const Node* node) {
        auto found = byNode.find(node);
        if (found == byNode.end()) return;
        Entries entries = found->second;
        for (const EntryPtr& entry : entries) {
            if (entry->registered) remove(entry);
        }
    }

    // Who takes part now, first served first. Lists are sorted by priority, and the nodes' listeners stand at
    // 0.
    Entries servingOrder(const Entries& list) const {
        Entries order;
        std::vector<const Node*> owners;
        for (const EntryPtr& entry : list) {
            if (!entry->takesPart()) continue;
            order.push_back(entry);
            if (entry->owner && (owners.empty() || owners.back() != entry->owner))
                owners.push_back(entry->owner);
        }
        if (owners.size() < 2) return order;
        auto places = placesFromTheTop(owners);
        // Fixed priorities differ from 0, so the owners' entries form one unbroken run between the
        // negative and the positive ones, and that run alone is sorted by place in the scene. The
        // sort is stable to keep a node's own listeners in the order they were added.
        auto first = std::find_if(order.begin(), order.end(), [](const EntryPtr& e) { return e->owner; });
        auto last = std::find_if(first, order.end(), [](const EntryPtr& e) { return !e->owner; });
        std::stable_sort(first, last, [&](const EntryPtr& a, const EntryPtr& b) {
            return places.at(a->owner) < places.at(b->owner);
        });
        return order;
    }

    struct Place {
        EntryPtr entry;
        int priority;
        std::size_t level = 0;  // 0: under all that was put on top
    };
    Place placeOf(const EntryPtr& entry) const {
        // The smallest priority on the way up wins, so setPriority() brings entries forward but
        // cannot push them back: an entry at 0 below nodes with -5 and 10 gets -5. For the level,
        // the ancestor put on top last decides.
        Place place{entry, entry->priority};
        for (const Node* at = entry->node(); at; at = at->getParent()) {
            if (auto found = priorities.find(at); found != priorities.end())
                place.priority = std::min(place.priority, found->second);
            const auto level = std::find(onTop.begin(), onTop.end(), at);
            if (level != onTop.end())
                place.level = std::max(place.level, static_cast<std::size_t>(level - onTop.begin()) + 1);
        }
        return place;
    }

    Entries touchOrder() const {
        Entries order = servingOrder(touchEntries);
        if (priorities.empty() && onTop.empty()) return order;
        std::vector<Place> places;
        for (const EntryPtr& entry : order) places.push_back(placeOf(entry));
        int lowest = 0;  // of all levels so far
        for (std::size_t level = 1; level <= onTop.size(); ++level) {
            // One less than the smallest priority found in the levels from 1 to the one below,
            // fixed before this level is gone through so that its own entries do not outbid each
            // other. With lowest at -128, entries of this level at 0 move to -129 and one at -200
            // stays. While lowest is 0 nothing is moved.
            const int ahead = lowest < 0 ? lowest - 1 : 0;
            for (Place& place : places) {
                if (place.level != level) continue;
                if (ahead < 0) place.priority = std::min(place.priority, ahead);
                lowest = std::min(lowest, place.priority);
            }
        }
        std::stable_sort(places.begin(), places.end(),
                         [](const Place& a, const Place& b) { return a.priority < b.priority; });
        std::transform(places.begin(), places.end(), order.begin(),
                       [](const Place& place) { return place.entry; });
        return order;
    }
};

namespace {

// Lasts as long as one event is served; the outermost one lets go of the departed nodes.
class Serving {
public:
    Serving(int& depth, Vector<Node*>& departed) : depth(depth), departed(departed) { ++depth; }
    ~Serving() {
        if (--depth > 0) return;
        // Moved out first: releasing the nodes may destroy them, and their destruction can call
        // back into the dispatcher.
        Vector<Node*> last = std::move(departed);
    }
    Serving(const Serving&) = delete;
    Serving& operator=(const Serving&) = delete;

private:
    int& depth;
    Vector<Node*>& departed;
};

// Holds the listener and its node while the listener's callback runs. Callbacks are copied before the call,
// since they may replace themselves.
template <class T>
struct Call {
    explicit Call(const Entry& entry) : listener(static_cast<T*>(entry.listener.get())), node(entry.node()) {}
    T* operator->() const { return listener; }

    RefPtr<T> listener;
    RefPtr<Node> node;
};

}  // namespace

EventDispatcher::EventDispatcher() : state(std::make_unique<State>()) {}

EventDispatcher::~EventDispatcher() {
    // Listeners' closures may hold nodes, whose destruction comes back here.
    std::vector<EntryPtr> all;
    for (auto& item : state->byListener) all.push_back(item.second);
    // The vector keeps the entries until this body ends, when state still exists. Listeners are
    // thus released after the loop, and calls such as nodeDestroyed() find working maps.
    for (EntryPtr& entry : all) {
        if (entry->registered) state->remove(entry);
    }
}

void EventDispatcher::addListener(Listener* listener, Node* owner) {
    assert(owner);
    if (owner) state->add(listener, owner, 0);
}

void EventDispatcher::addListener(Listener* listener, int fixedPriority) {
    assert(fixedPriority != 0 && "0 is the scene graph's place");
    state->add(listener, nullptr, fixedPriority);
}

void EventDispatcher::addListener(Listener* listener, int fixedPriority, Node* control) {
    assert(fixedPriority != 0 && "0 is the scene graph's place");
    // The control does not set the order, which comes from the fixed priority. It decides whether
    // the listener takes part, shares touches with it and takes the listener along when destroyed.
    state->add(listener, nullptr, fixedPriority, control);
}

// Read by touchOrder() alone, so keys and custom events are not affected. A priority of 0 means no
// record at all.
void EventDispatcher::setPriority(Node* root, int priority) {
    if (priority != 0)
        state->priorities[root] = priority;
    else
        state->priorities.erase(root);
}

void EventDispatcher::putOnTop(Node* root) {
    auto& onTop = state->onTop;
    onTop.erase(std::remove(onTop.begin(), onTop.end(), root), onTop.end());
    onTop.push_back(root);
}

void EventDispatcher::removeListener(Listener* listener) {
    assert(isMainThread());
    auto found = state->byListener.find(listener);
    if (found != state->byListener.end()) state->remove(found->second);
}

void EventDispatcher::removeListenersFor(Node* node) {
    // Listeners that have the node as their control stay; nodeDestroyed() removes those.
    state->removeAll(state->byOwner, node);
}

void EventDispatcher::removeTouchListenersFor(Node* node) {
    auto found = state->byOwner.find(node);
    if (found == state->byOwner.end()) return;
    Entries owned = found->second;
    for (const EntryPtr& entry : owned) {
        if (entry->registered && entry->listener->getKind() == Listener::Kind::touch) state->remove(entry);
    }
}

void EventDispatcher::setEnabled(bool on) {
    // Loops under way test this between listeners, so a handler that turns it off is the last one
    // served.
    state->enabled = on;
}

bool EventDispatcher::isEnabled() const {
    return state->enabled;
}

void EventDispatcher::serve(const std::function<void()>& event) {
    Serving serving(state->depth, state->departed);
    event();
}

void EventDispatcher::dispatch(CustomEvent& event) {
    assert(isMainThread());
    auto found = state->customEntries.find(event.getName());
    if (!state->enabled || found == state->customEntries.end() || found->second.empty()) return;
    Serving serving(state->depth, state->departed);
    // Listeners added by a callback are not in the snapshot and wait for the next event; removed
    // ones are still in it and are skipped by takesPart().
    for (const EntryPtr& entry : state->servingOrder(found->second)) {
        if (!state->enabled) return;
        if (!entry->takesPart()) continue;
        Call<CustomEventListener> call(*entry);
        auto callback = call->callback;
        if (callback) callback(&event);
    }
}

void EventDispatcher::dispatchCustomEvent(const std::string& name, void* userData) {
    // Lives on the stack until dispatch() returns, so a listener must not keep the pointer it is
    // handed.
    CustomEvent event(name);
    event.setUserData(userData);
    dispatch(event);
}

void EventDispatcher::key(KeyCode code, bool pressed) {
    if (!state->enabled) return;
    Serving serving(state->depth, state->departed);
    Event event;
    for (const EntryPtr& entry : state->servingOrder(state->keyEntries)) {
        if (!state->enabled) return;
        if (!entry->takesPart()) continue;
        Call<KeyListener> call(*entry);
        auto callback = pressed ? call->onKeyPressed : call->onKeyReleased;
        if (callback) callback(code, &event);
    }
}

void EventDispatcher::touchBegan(Touch* touch) {
    if (!state->enabled) return;
    Serving serving(state->depth, state->departed);
    ActiveTouchPtr active = std::make_shared<ActiveTouch>();
    // Entered before the first call, so that an end or cancellation coming from within a handler
    // finds the touch and can set over.
    state->touches[touch] = active;
    Event event;
    for (const EntryPtr& entry : state->touchOrder()) {
        if (active->over) return;
        if (!state->enabled) return;
        if (!entry->takesPart()) continue;
        Call<TouchListener> call(*entry);
        if (active->isTakenByOther(*entry)) {
            // A swallowing listener of the same node ends the offer although it is not called,
            // just as it would have done by taking the touch.
            if (call->isSwallowTouches()) return;
            continue;
        }
        auto callback = call->onTouchBegan;
        if (!callback || !callback(touch, &event)) continue;
        active->takers.push_back(call.node.get());
        // The handler may have removed its own listener: the touch is swallowed all the same, but not
        // claimed.
        if (entry->takesPart()) {
            if (!active->over) {
                active->claims.push_back(entry);
            } else if (call->onTouchCancelled) {
                call->onTouchCancelled(touch, &event);  // cancelled while this handler was taking it
            }
        }
        if (call->isSwallowTouches()) return;
    }
}

void EventDispatcher::touchMoved(Touch* touch) {
    serveClaims(touch, &TouchListener::onTouchMoved, false);
}

void EventDispatcher::touchEnded(Touch* touch) {
    serveClaims(touch, &TouchListener::onTouchEnded, true);
}

void EventDispatcher::touchCancelled(Touch* touch) {
    serveClaims(touch, &TouchListener::onTouchCancelled, true);
}

void EventDispatcher::serveClaims(Touch* touch, TouchCallback TouchListener::*callback, bool last) {
    auto found = state->touches.find(touch);
    if (found == state->touches.end()) return;
    ActiveTouchPtr active = found->second;
    // Set before any call: a touchBegan() or move loop still running for this touch further out
    // stops at its next check.
    if (last) active->over = true;
    if (state->enabled) {
        Serving serving(state->depth, state->departed);
        Event event;
        // By index: a handler may drop claims, and end the touch altogether.
        for (std::size_t i = 0; i < active->claims.size() && (last || !active->over); ++i) {
            EntryPtr entry = active->claims[i];
            if (!entry) continue;
            if (!entry->takesPart()) {
                // A listener that is paused or disabled at this moment loses the touch for good,
                // and gets no end even if it takes part again later.
                active->claims[i].reset();
                continue;
            }
            // Cleared before the handler runs, so a nested end of the same touch does not reach
            // this listener twice.
            if (last) active->claims[i].reset();
            Call<TouchListener> call(*entry);
            TouchCallback handler = (*call.listener).*callback;
            if (handler) handler(touch, &event);
        }
    }
    // Erased by key, since handlers may have changed the map and made found invalid. This also
    // happens while disabled, or the touch would stay on record.
    if (last) state->touches.erase(touch);
}

std::optional<std::vector<Node*>> EventDispatcher::getTouchTakers() const {
    // No value means that no touch is under way; an empty list means that one is, but nobody took
    // it. A listener tied to no node appears as null.
    if (state->touches.empty()) return std::nullopt;
    std::vector<Node*> takers;
    for (const auto& [touch, active] : state->touches) {
        for (const WeakPtr<Node>& taker : active->takers) takers.push_back(taker.get());
    }
    return takers;
}

void EventDispatcher::nodeSuspended(Node* node) {
    // Holds the node until the outermost event is over. One whose count is already 0 can no longer
    // be kept by taking a reference.
    if (state->depth > 0 && node->getReferenceCount() > 0) state->departed.pushBack(node);
    if (state->byOwner.count(node) || state->byControl.count(node)) {
        state->dropClaims([&](const Entry& claim) { return claim.node() == node; });
    }
}

void EventDispatcher::nodeDestroyed(Node* node) {
    removeListenersFor(node);
    state->removeAll(state->byControl, node);
    // priorities and onTop hold bare addresses; left in place, they would apply to a new node that
    // happens to get the same one.
    state->priorities.erase(node);
    auto& onTop = state->onTop;
    onTop.erase(std::remove(onTop.begin(), onTop.end(), node), onTop.end());
}

}  // namespace engine
