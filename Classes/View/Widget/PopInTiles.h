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

// How the large parts of a screen come in: one after the other, the first after `delay` seconds. Those that a
// layout lacks are left out. `done` runs on the screen when all are there. For `transitEnter`.
void popInTiles(Node* screen, Drelm::Framework::UI::UILayer* layout, const std::vector<std::string>& tiles,
                float delay, engine::Action* done);
