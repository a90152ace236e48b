#pragma once

#include "Classes/View/Dialog/StandInDialog.h"

// Fills the energy with items.
// Stand-in: only its name shows, and no energy comes.
class ChargeEnergyItemDialogLayer : public DialogLayer {
public:
    // `charged` runs only after the energy has come.
    static ChargeEnergyItemDialogLayer* showDialog(bool forStage, std::function<void()> charged,
                                                   Node* parent = nullptr) {
        return showStandInDialog<ChargeEnergyItemDialogLayer>("ChargeEnergyItemDialogLayer", parent);
    }
};
