#include "platform/engine/event/Input.h"

#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <vector>

namespace engine::input {

namespace {

struct Item {
    enum class Kind { began, moved, ended, cancelled, back, text, edit };
    Kind kind;
    int id = 0;  // finger, key down or edit key
    Vec2 point;
    std::string text;
};

// A finger on the glass. Without a touch it is ignored until it lifts.
struct Finger {
    int id;
    RefPtr<Touch> touch;
};

struct Queue {
    std::vector<Item> items;
    std::vector<Finger> fingers;  // in the order of landing
    TextReceiver* receiver = nullptr;
    std::function<std::string()> clipboard;
    bool multipleTouch = false, blocked = false;
    bool backHeld = false, backDelivered = false;
};

Queue& queue() {
    static Queue& instance = *new Queue();
    return instance;
}

EventDispatcher& dispatcher() { return *Director::getInstance()->getEventDispatcher(); }

void place(Touch& touch, int id, Vec2 point) {
    touch.setTouchInfo(id, point.x, Director::getInstance()->getWinSize().height - point.y);
}

std::vector<Finger>::iterator findFinger(int id) {
    auto& fingers = queue().fingers;
    return std::find_if(fingers.begin(), fingers.end(), [id](const Finger& finger) { return finger.id == id; });
}

// Takes the finger away, and its touch to the end of the frame.
RefPtr<Touch> lift(int id) {
    auto finger = findFinger(id);
    if (finger == queue().fingers.end()) return nullptr;
    RefPtr<Touch> touch = finger->touch;
    queue().fingers.erase(finger);
    if (touch) {
        touch->retain();
        touch->autorelease();
    }
    return touch;
}

void cancel(int id) {
    if (RefPtr<Touch> touch = lift(id)) dispatcher().touchCancelled(touch);
}

void began(int id, Vec2 point) {
    cancel(id);  // its end got lost
    Queue& q = queue();
    bool ignored = q.blocked || (!q.multipleTouch && !q.fingers.empty());
    if (!ignored && q.receiver && !q.receiver->keepsEditingFor(point)) q.receiver->endEditing();
    q.fingers.push_back({id, nullptr});
    if (ignored) return;
    auto touch = RefPtr<Touch>::adopt(new Touch());
    place(*touch, id, point);
    q.fingers.back().touch = touch;
    dispatcher().touchBegan(touch);
}

void moved(int id, Vec2 point) {
    auto finger = findFinger(id);
    if (finger == queue().fingers.end() || !finger->touch) return;
    RefPtr<Touch> touch = finger->touch;
    if (touch->getLocation() == point) return;
    place(*touch, id, point);
    dispatcher().touchMoved(touch);
}

void ended(int id, Vec2 point) {
    RefPtr<Touch> touch = lift(id);
    if (!touch) return;
    place(*touch, id, point);
    dispatcher().touchEnded(touch);
}

// One press, one release, and no release without its press. While a text is edited, the press only ends that.
void back(bool down) {
    Queue& q = queue();
    if (down == q.backHeld) return;
    q.backHeld = down;
    if (down) {
        q.backDelivered = !q.blocked && !q.receiver;
        if (q.receiver) q.receiver->endEditing();
        if (q.backDelivered) dispatcher().key(KeyCode::back, true);
    } else if (std::exchange(q.backDelivered, false) && !q.blocked) {
        dispatcher().key(KeyCode::back, false);
    }
}

void serve(const Item& item) {
    TextReceiver* receiver = queue().receiver;
    switch (item.kind) {
        case Item::Kind::began: return began(item.id, item.point);
        case Item::Kind::moved: return moved(item.id, item.point);
        case Item::Kind::ended: return ended(item.id, item.point);
        case Item::Kind::cancelled: return cancel(item.id);
        case Item::Kind::back: return back(item.id != 0);
        case Item::Kind::text:
            if (receiver) receiver->insertText(item.text);
            return;
        case Item::Kind::edit:
            if (receiver) receiver->editKey(static_cast<EditKey>(item.id));
            return;
    }
}

// Of several moves of one finger in a frame only the last counts.
bool isOvertaken(const std::vector<Item>& items, std::size_t index) {
    if (items[index].kind != Item::Kind::moved) return false;
    for (std::size_t i = index + 1; i < items.size(); ++i) {
        if (items[i].kind <= Item::Kind::cancelled && items[i].id == items[index].id) {
            return items[i].kind == Item::Kind::moved;
        }
    }
    return false;
}

}  // namespace

void touchBegan(int id, Vec2 point) { queue().items.push_back({Item::Kind::began, id, point, {}}); }
void touchMoved(int id, Vec2 point) { queue().items.push_back({Item::Kind::moved, id, point, {}}); }
void touchEnded(int id, Vec2 point) { queue().items.push_back({Item::Kind::ended, id, point, {}}); }
void touchCancelled(int id) { queue().items.push_back({Item::Kind::cancelled, id, {}, {}}); }
void backKey(bool down) { queue().items.push_back({Item::Kind::back, down, {}, {}}); }
void typeText(const std::string& utf8) { queue().items.push_back({Item::Kind::text, 0, {}, utf8}); }
void editKey(EditKey key) { queue().items.push_back({Item::Kind::edit, static_cast<int>(key), {}, {}}); }

void wheel(Vec2 point, float notches, bool pinch) {}

void setMultipleTouchEnabled(bool on) {
    Queue& q = queue();
    q.multipleTouch = on;
    if (on) return;
    // All but the first are cancelled, and ignored until they lift.
    bool first = true;
    std::vector<RefPtr<Touch>> cancelled;
    for (Finger& finger : q.fingers) {
        if (!finger.touch) continue;
        if (!first) {
            cancelled.push_back(finger.touch);
            finger.touch.reset();
        }
        first = false;
    }
    for (Touch* touch : cancelled) {
        touch->retain();
        touch->autorelease();
        dispatcher().touchCancelled(touch);
    }
}

bool isMultipleTouchEnabled() { return queue().multipleTouch; }

void setTextReceiver(TextReceiver* receiver) { queue().receiver = receiver; }
TextReceiver* getTextReceiver() { return queue().receiver; }
void setClipboard(std::function<std::string()> reader) { queue().clipboard = std::move(reader); }
std::string clipboardText() { return queue().clipboard ? queue().clipboard() : std::string(); }

void deliver() {
    std::vector<Item> items = std::move(queue().items);
    queue().items.clear();
    for (std::size_t i = 0; i < items.size(); ++i) {
        if (!isOvertaken(items, i)) serve(items[i]);
    }
}

void cancelAllTouches() {
    while (!queue().fingers.empty()) cancel(queue().fingers.front().id);
}

void setBlocked(bool blocked) {
    if (blocked) cancelAllTouches();
    queue().blocked = blocked;
}

void reset() {
    Queue& q = queue();
    auto clipboard = std::move(q.clipboard);
    q = Queue();
    q.clipboard = std::move(clipboard);
}

}  // namespace engine::input
