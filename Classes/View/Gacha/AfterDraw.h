#pragma once

#include <functional>

class GachaKeeper;

// All screens make room for the list of gachas and, over it, the show of what the controller has drawn. For a
// screen on which nothing moves. The function runs when the player is back from the show.
void leadFromDrawToList(GachaKeeper* keeper, std::function<void()> completion);
