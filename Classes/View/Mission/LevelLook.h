#pragma once

#include "platform/engine/Names.h"

#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class TableView;
}

// What guide and panel missions share of their look.

engine::Color4B titleColorOf(int guideLevel);
engine::Color4B lockColorOf(int guideLevel);
engine::Color4B panelColorOf(int level);

// Shows this share of a row's "progress_rainbow", as wide as its "progress_mask".
void fillBar(Drelm::Framework::UI::UILayer* row, float share);

// All levels are done: it is celebrated over the screen, and goes with it. A tap ends it, its button leads
// home. The layout, for pictures of the caller's own.
Drelm::Framework::UI::UILayer* celebrateAllLevels(Node* screen, const std::string& layoutFile);
