#pragma once

#include <functional>

// Shows the first event notice that is due: one for each login, one for each game day, or one for ever. False
// when there is none. `again` runs when it has been closed, not when the player has followed it.
bool showNextEventNotice(const std::function<void()>& again);
