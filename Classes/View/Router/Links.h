#pragma once

#include <functional>

// What links have in common: Links.cpp.

// Follows the link once the player is at home; another one that waits is forgotten. Home doesn't greet him
// with news then.
void reserveLink(std::function<void()> follow);
// On the title: gives up an interrupted battle, if the player agrees, then moves on with the link in reserve.
void followAfterLogin(const std::function<void()>& follow);
