#pragma once

#include "platform/engine/node/Node.h"

#include <functional>

// Tells what a receipt did to the player's other units, then calls back; at once when there is no news.
// Stand-in: there is never any.
inline void showUnitNewsThen(engine::Node* screen, std::function<void()> done) {
    screen->scheduleOnce([done = std::move(done)](float) { done(); }, 0, "showUnitNewsThen");
}
