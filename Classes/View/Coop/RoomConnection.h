#pragma once

#include "platform/engine/Names.h"

#include <functional>
#include <string>

class AnimationDialogLayer;

// The dialog while a room, or the list of all rooms, is being reached; it leaves with the screen.
AnimationDialogLayer* showRoomConnection(const std::string& message, Node* screen,
                                         const std::function<void()>& cancelled);
