#pragma once

#include "platform/engine/node/Node.h"

#include <functional>

struct Exchange;

// Tells what a receipt or an enhancement did to the player's other units: who has got all of their bugs now,
// and which effects that has brought. Then calls back, when the screen is on the stage again and nothing
// moves; never when it has gone meanwhile. In a loop nobody has to tap, and the effects wait for the lists of
// quests, which tell them, too.
void showUnitNewsThen(engine::Node* screen, std::function<void()> done, bool isLoop = false);
// Then also what came for weapons, and that a unit no longer grows by itself, in the words of the screen's
// section. Who opens the list of effects on the way isn't told the rest. Empties `exchange`.
void showUnitNewsThen(engine::Node* screen, Exchange& exchange, const char* section,
                      std::function<void()> done);
bool hasUnitNews();
