#pragma once

#include "Classes/models/Quest/Area/TraversalAreaModel.h"

#include <optional>

namespace Drelm::Framework::UI {
class UILayer;
}

// A cell's frame tells the size of its board; none: the board is still closed.
void showCellFrame(Drelm::Framework::UI::UILayer* cell,
                   std::optional<TraversalAreaModel::TraversalLineType> board);
