#pragma once

#include <string>
#include <vector>

// Programs of the player's desktop. A run without a window has none: it disturbs nobody.
namespace engine::desktop {

bool isThere();

// Starts one, found by its name, with its arguments; nobody waits for it. False when it can't be started.
bool start(std::vector<std::string> command);

// A message of the desktop's own, also while the game's window is hidden.
void notify(const std::string& text);

// Where the player keeps pictures; "" without a desktop.
std::string picturesFolder();

}  // namespace engine::desktop
