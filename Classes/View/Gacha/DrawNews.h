#pragma once

#include "platform/engine/Names.h"

#include <functional>

// What a draw has brought beside its units, once the player is back from the show: news of units that he had,
// then the guide mission that has sent him. That one leads to another screen; `done` only runs when nothing
// does.
void showDrawNewsThen(Node* screen, std::function<void()> done);
