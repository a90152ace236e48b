#pragma once

#include "platform/engine/base/Geometry.h"

#include <string>

namespace engine {

enum class EditKey { left, right, home, end, backspace, erase, enter, paste };

}  // namespace engine

// The one queue that feeds touches, keys and text, from the window, from scripts and from tests. It is emptied at
// the start of each frame, before timers and actions. Design points, origin at the bottom left.
namespace engine::input {

void touchBegan(int id, Vec2 point);
void touchMoved(int id, Vec2 point);  // at most one a finger and frame reaches the game
void touchEnded(int id, Vec2 point);
void touchCancelled(int id);
void wheel(Vec2 point, float notches, bool pinch = false);
void backKey(bool down);
void typeText(const std::string& utf8);
void editKey(EditKey key);

// Off at launch: a finger that lands while another is down is ignored for its whole life.
void setMultipleTouchEnabled(bool on);
bool isMultipleTouchEnabled();

// Called by the director.
void deliver();
void cancelAllTouches();
// During a fade between scenes no touch or key is delivered.
void setBlocked(bool blocked);

}  // namespace engine::input
