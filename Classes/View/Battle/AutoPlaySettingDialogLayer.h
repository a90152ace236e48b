#pragma once

#include "Classes/View/Dialog/StandInDialog.h"

class BattleInformationModel;

// How often a stage plays itself, and what ends that.
// Stand-in: only its name shows, and no battle begins.
class AutoPlaySettingDialogLayer : public DialogLayer {
public:
    // `start` begins the first battle.
    static AutoPlaySettingDialogLayer* showDialog(BattleInformationModel* battle,
                                                  std::function<void()> start) {
        return showStandInDialog<AutoPlaySettingDialogLayer>("AutoPlaySettingDialogLayer");
    }
};
