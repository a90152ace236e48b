#pragma once

#include <functional>

// Tells why the corps couldn't be fetched or saved. The screen below stays clear and can be used. `then` runs
// once the player has read it.
void showCorpsFailure(int code, std::function<void()> then = nullptr);
