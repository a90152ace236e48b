#pragma once

#include "platform/engine/base/Geometry.h"

#include <functional>
#include <string>

namespace engine {

enum class EditKey { left, right, home, end, backspace, erase, enter, paste };

// Whoever is being edited: the one place that typed text goes to.
class TextReceiver {
public:
    virtual void insertText(const std::string& utf8) = 0;
    virtual void editKey(EditKey key) = 0;
    virtual void endEditing() = 0;
    // A touch beginning outside ends the editing before it is served.
    virtual bool keepsEditingFor(Vec2 touch) const = 0;

protected:
    ~TextReceiver() = default;
};

}  // namespace engine

// The one queue that feeds touches, keys and text, from the window, from scripts and from tests. It is
// emptied at the start of each frame, before timers and actions. Design points, origin at the bottom left.
namespace engine::input {

void touchBegan(int id, Vec2 point);
void touchMoved(int id, Vec2 point);  // at most one a finger and frame reaches the game
void touchEnded(int id, Vec2 point);
void touchCancelled(int id);
// Scrolls the view under the pointer, as a drag of its own; up is positive. `pinch` zooms instead.
void wheel(Vec2 point, float notches, bool pinch = false);
void backKey(bool down);
void typeText(const std::string& utf8);
void editKey(EditKey key);

// Off at launch: a finger that lands while another is down is ignored for its whole life.
void setMultipleTouchEnabled(bool on);
bool isMultipleTouchEnabled();

// The receiver unregisters itself before it dies; null: nobody is edited.
void setTextReceiver(TextReceiver* receiver);
TextReceiver* getTextReceiver();
// The window says how to read its clipboard; without one it is empty.
void setClipboard(std::function<std::string()> reader);
std::string clipboardText();

// Called by the director.
void deliver();
void cancelAllTouches();
// During a fade between scenes no touch or key is delivered.
void setBlocked(bool blocked);
// For tests: as at launch. Nobody is told of touches under way.
void reset();

}  // namespace engine::input
