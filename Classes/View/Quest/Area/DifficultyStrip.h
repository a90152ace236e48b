#pragma once

class AreaModel;
namespace Drelm::Framework::UI {
class UILayer;
}

// Shows in the layout "difficulty" of a quest's picture which difficulties its stages have, and which of them
// are still locked. Display only.
void showDifficulties(Drelm::Framework::UI::UILayer* strip, AreaModel* area);
