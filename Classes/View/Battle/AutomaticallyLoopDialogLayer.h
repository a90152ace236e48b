#pragma once

#include "Classes/View/Dialog/StandInDialog.h"

// Whether a stage plays itself again and again, and what may be spent for that.
// Stand-in: only its name shows, and nothing is switched on.
class AutomaticallyLoopDialogLayer : public DialogLayer {
public:
    // `showHelper`: the player may choose to help himself.
    static AutomaticallyLoopDialogLayer* showOKCancelDialog(Ref* target, const Callback& callback,
                                                            bool showHelper) {
        return showStandInDialog<AutomaticallyLoopDialogLayer>("AutomaticallyLoopDialogLayer", nullptr,
                                                               callback);
    }
};
