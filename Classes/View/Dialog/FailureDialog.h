#pragma once

#include <functional>
#include <memory>

// Tells the player in words why something failed: `code` is the server's, the request layer's or one of the
// game's own refusals. `then` runs once the player has read it.
void showFailure(int code, std::function<void()> then = nullptr);

// The same for a screen that waits: `loading` ends with it.
void giveUp(std::shared_ptr<void>& loading, int code);
