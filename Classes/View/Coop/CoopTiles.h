#pragma once

#include "platform/engine/Names.h"

#include <string>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Action;
}

// What the screens on the way to a common battle have in common: large tiles to choose from, and a balloon
// that tells how many such battles still bring more today.
void showBonusBalloon(Drelm::Framework::UI::UILayer* layout);
// One after the other, the first after `delay` seconds.
void popInTiles(Node* screen, Drelm::Framework::UI::UILayer* layout, const std::vector<std::string>& tiles,
                float delay, engine::Action* done);
