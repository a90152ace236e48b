#pragma once

#include "Classes/View/Dialog/StandInDialog.h"

class StageModel;

// Fills the energy for the paid currency.
// Stand-in: only its name shows, and no energy comes.
class ChargeEnergyDialogLayer : public DialogLayer {
public:
    // The stage may be null. `charged` runs only after the energy has come.
    static ChargeEnergyDialogLayer* showDialog(StageModel* stage, std::function<void()> charged,
                                               Node* parent = nullptr) {
        return showStandInDialog<ChargeEnergyDialogLayer>("ChargeEnergyDialogLayer", parent);
    }
};
