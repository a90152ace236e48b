#pragma once

#include "Classes/View/Dialog/StandInDialog.h"

class RaidCollectModel;

// What a won raid has brought.
// Stand-in: only its name shows.
class RaidRewardDialogLayer : public DialogLayer {
public:
    static RaidRewardDialogLayer* showDialog(RaidCollectModel* model, const Callback& callback,
                                             const engine::Color4B& color) {
        return showStandInDialog<RaidRewardDialogLayer>("RaidRewardDialogLayer", nullptr, callback);
    }
};
