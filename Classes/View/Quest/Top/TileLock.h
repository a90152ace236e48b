#pragma once

#include "Classes/models/Guide/UnlockContentsModel.h"

namespace Drelm::Framework::UI {
class UILayer;
}

// The lock of a tile on the quest top, while its feature is locked: a cover at first, then, when the tile has
// come in, what opens it. The first time after it was opened the lock bursts, and touches wait for it.

void applyTileLockState(Drelm::Framework::UI::UILayer* tile, UnlockContentsModel::Function function);

// `tileLayer`: above all tiles, where the lock bursts.
void revealTileLockState(Drelm::Framework::UI::UILayer* tileLayer, Drelm::Framework::UI::UILayer* tile,
                         UnlockContentsModel::Function function);
