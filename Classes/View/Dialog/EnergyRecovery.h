#pragma once

#include <functional>

class DialogLayer;
class StageModel;

// An item that fills the energy and is good now.
bool hasEnergyItem();

// The dialog that fills the energy: with items if the player has some that are good now, else for the paid
// currency. The stage, which may be null, is the one that needs it. `charged` runs only after the energy has
// come.
DialogLayer* showEnergyRecovery(StageModel* stage, const std::function<void()>& charged);
