#pragma once

#include "platform/engine/base/Ref.h"

#include <functional>
#include <string>

namespace engine {

class CustomEvent;
class Event;
class Touch;

// The dispatcher holds a reference to a registered listener, never to its node.
class Listener : public Ref {
public:
    enum class Kind { touch, key, custom };

    Kind getKind() const { return kind; }
    void setEnabled(bool on) { enabled = on; }
    bool isEnabled() const { return enabled; }

protected:
    explicit Listener(Kind kind) : kind(kind) {}

private:
    Kind kind;
    bool enabled = true;
};

// One finger at a time. Empty callbacks are skipped.
class TouchListener : public Listener {
public:
    static TouchListener* create();

    std::function<bool(Touch*, Event*)> onTouchBegan;  // true claims the touch
    std::function<void(Touch*, Event*)> onTouchMoved, onTouchEnded, onTouchCancelled;

    // A swallowing listener that claims a touch keeps it from those behind it.
    void setSwallowTouches(bool on) { swallow = on; }
    bool isSwallowTouches() const { return swallow; }

protected:
    TouchListener() : Listener(Kind::touch) {}

private:
    bool swallow = false;
};

enum class KeyCode : int { none = 0, back = 6 };

// Only the back key is delivered, and every listener gets it.
class KeyListener : public Listener {
public:
    static KeyListener* create();

    std::function<void(KeyCode, Event*)> onKeyPressed, onKeyReleased;

protected:
    KeyListener() : Listener(Kind::key) {}
};

class CustomEventListener : public Listener {
public:
    static CustomEventListener* create(const std::string& name, std::function<void(CustomEvent*)> callback);

    const std::string& getName() const { return name; }
    std::function<void(CustomEvent*)> callback;

protected:
    CustomEventListener() : Listener(Kind::custom) {}

private:
    std::string name;
};

}  // namespace engine
