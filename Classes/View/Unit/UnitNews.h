#pragma once

#include "platform/engine/node/Node.h"

#include <functional>

// Tells what a receipt or an enhancement did to the player's other units: who has got all of their bugs now, and
// which effects that has brought. Then calls back, when the screen is on the stage again and nothing moves; never
// when it has gone meanwhile.
void showUnitNewsThen(engine::Node* screen, std::function<void()> done);
bool hasUnitNews();
