/*
 * Collects input in a list as it comes and serves it once a frame from deliver: the wheel's finger
 * takes its step, then the items go in their order to the fingers, the wheel, the back key or the
 * text receiver. One Queue holds all the state, and its blocked flag is asked when an item is
 * served, not when it is added.
 */
#include "platform/engine/event/Input.h"

#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Fingers.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/event/WheelDrag.h"
#include "platform/engine/runtime/Director.h"

#include <vector>

namespace engine::input {

namespace {

struct Item {
    enum class Kind { began, moved, ended, cancelled, wheel, pinch, back, text, edit };
    Kind kind;
    int id = 0;  // finger, key down or edit key
    Vec2 point;
    float notches = 0;
    std::string text;
};

struct Queue {
    std::vector<Item> items;
    Fingers fingers;
    // Keeps a reference to the fingers above, so a Queue has to stay where it was made; reset
    // swaps the pointer instead of assigning.
    WheelDrag wheel{fingers};
    TextReceiver* receiver = nullptr;
    std::function<std::string()> clipboard;
    bool blocked = false, backHeld = false, backDelivered = false;
};

// Never destroyed: edit boxes in static storage go after main has returned.
Queue*& current() {
    static Queue* instance = new Queue();
    return instance;
}

Queue& queue() {
    return *current();
}

void add(Item::Kind kind, int id, Vec2 point = {}, float notches = 0, const std::string& text = {}) {
    queue().items.push_back({kind, id, point, notches, text});
}

// A finger elsewhere ends the editing before its touch is served.
void began(int id, Vec2 point) {
    Queue& q = queue();
    // The wheel's finger has to go first, or it would count as down and the real one would be
    // ignored.
    q.wheel.stop();
    // Worked out before the editing is touched: a finger that will be ignored leaves the text
    // receiver alone.
    bool ignored = q.blocked || (q.fingers.isAnyDown() && !q.fingers.isMultipleEnabled());
    if (!ignored && q.receiver && !q.receiver->keepsEditingFor(point)) q.receiver->endEditing();
    q.fingers.began(id, point, ignored);
}

// One press, one release, and no release without its press. While a text is edited, the press only ends that.
void back(bool down) {
    Queue& q = queue();
    // A held key that repeats its press, or a release without a press, ends here.
    if (down == q.backHeld) return;
    q.backHeld = down;
    EventDispatcher& dispatcher = *Director::getInstance()->getEventDispatcher();
    if (down) {
        // Remembers whether the game saw the press, as the receiver may be gone by the time of the
        // release.
        q.backDelivered = !q.blocked && !q.receiver;
        if (q.receiver) q.receiver->endEditing();
        if (q.backDelivered) dispatcher.key(KeyCode::back, true);
    } else if (std::exchange(q.backDelivered, false) && !q.blocked) {
        dispatcher.key(KeyCode::back, false);
    }
}

void serve(const Item& item) {
    Queue& q = queue();
    switch (item.kind) {
        case Item::Kind::began:
            return began(item.id, item.point);
        case Item::Kind::moved:
            return q.fingers.moved(item.id, item.point);
        case Item::Kind::ended:
            return q.fingers.ended(item.id, item.point);
        case Item::Kind::cancelled:
            return q.fingers.cancelled(item.id);
        case Item::Kind::wheel:
        case Item::Kind::pinch:
            if (!q.blocked) q.wheel.turn(item.point, item.notches, item.kind == Item::Kind::pinch);
            return;
        case Item::Kind::back:
            return back(item.id != 0);
        case Item::Kind::text:
            if (q.receiver && !q.blocked) q.receiver->insertText(item.text);
            return;
        case Item::Kind::edit:
            if (q.receiver && !q.blocked) q.receiver->editKey(static_cast<EditKey>(item.id));
            return;
    }
}

// Of several moves of one finger in a frame only the last counts.
bool isOvertaken(const std::vector<Item>& items, std::size_t index) {
    // Looks for the next item of the same finger. With moved 1, moved 2, moved 1, ended 1, the
    // first move is skipped because another move of finger 1 follows, and the third is served
    // because the end follows.
    if (items[index].kind != Item::Kind::moved) return false;
    for (std::size_t i = index + 1; i < items.size(); ++i) {
        // Relies on the order in Kind: the four touch kinds come first. Other kinds use id for
        // something else, so an equal number there means nothing.
        if (items[i].kind <= Item::Kind::cancelled && items[i].id == items[index].id) {
            return items[i].kind == Item::Kind::moved;
        }
    }
    return false;
}

}  // namespace

void touchBegan(int id, Vec2 point) {
    add(Item::Kind::began, id, point);
}
void touchMoved(int id, Vec2 point) {
    add(Item::Kind::moved, id, point);
}
void touchEnded(int id, Vec2 point) {
    add(Item::Kind::ended, id, point);
}
void touchCancelled(int id) {
    add(Item::Kind::cancelled, id);
}
void wheel(Vec2 point, float notches, bool pinch) {
    add(pinch ? Item::Kind::pinch : Item::Kind::wheel, 0, point, notches);
}
void backKey(bool down) {
    add(Item::Kind::back, down);
}
void typeText(const std::string& utf8) {
    add(Item::Kind::text, 0, {}, 0, utf8);
}
void editKey(EditKey key) {
    add(Item::Kind::edit, static_cast<int>(key));
}

void setMultipleTouchEnabled(bool on) {
    queue().fingers.setMultipleEnabled(on);
}
bool isMultipleTouchEnabled() {
    return queue().fingers.isMultipleEnabled();
}

void setTextReceiver(TextReceiver* receiver) {
    queue().receiver = receiver;
}
TextReceiver* getTextReceiver() {
    return queue().receiver;
}
void setClipboard(std::function<std::string()> reader) {
    queue().clipboard = std::move(reader);
}
std::string clipboardText() {
    return queue().clipboard ? queue().clipboard() : std::string();
}

void deliver() {
    Queue& q = queue();
    EventDispatcher& dispatcher = *Director::getInstance()->getEventDispatcher();
    // The finger walks before the new items, so the way added by a turn served below is begun in
    // the next frame.
    dispatcher.serve([&] { q.wheel.step(); });
    // Taken out of the queue first: what a handler adds while these are served waits for the next
    // frame, and the list under the loop doesn't change.
    std::vector<Item> items = std::move(q.items);
    q.items.clear();
    for (std::size_t i = 0; i < items.size(); ++i) {
        if (!isOvertaken(items, i)) dispatcher.serve([&] { serve(items[i]); });
    }
}

void cancelAllTouches() {
    queue().wheel.stop();
    queue().fingers.cancelAll();
}

void setBlocked(bool blocked) {
    // Touches under way are cancelled here, and a finger that lands while blocked is ignored until
    // it lifts. That is why moves and ends need no check of the flag.
    if (blocked) cancelAllTouches();
    queue().blocked = blocked;
}

void reset() {
    auto* fresh = new Queue();
    fresh->clipboard = std::move(queue().clipboard);
    // The fresh queue is in place before the old one is destroyed, so whoever asks for the queue
    // meanwhile gets the new one. The clipboard reader was carried over, as it belongs to the
    // window.
    delete std::exchange(current(), fresh);
}

}  // namespace engine::input
