#pragma once

#include "Classes/models/Quest/QuestTypes.h"

#include <set>

class AreaModel;
namespace Drelm::Framework::UI {
class UILayer;
}

// Shows in the layout "difficulty" of a quest's picture which difficulties its stages have, and which of them
// are still locked. Display only.
void showDifficulties(Drelm::Framework::UI::UILayer* strip, AreaModel* area,
                      const std::set<QuestDifficulty>& locked);
std::set<QuestDifficulty> getLockedLevels();
