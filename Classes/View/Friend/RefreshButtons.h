#pragma once

#include "platform/engine/Names.h"

#include <functional>

namespace Drelm::Framework::UI {
class UILayer;
}

// The caption bar's buttons for a list that the server makes anew each time. After a refresh the button rests
// for three seconds. The functions do nothing once the screen has gone.
Drelm::Framework::UI::UILayer* showRefreshButtons(Node* screen, std::function<void()> refresh,
                                                  std::function<void()> sort);
