#pragma once

#include "Classes/View/Dialog/StandInDialog.h"

class BattleInformationModel;
class TeamModel;

// By which conditions the game puts a team together.
// Stand-in: only its name shows, and no team comes.
class RecommendEditDialogLayer : public DialogLayer {
public:
    // The battle may be null. `ownHelper`: a fourth unit of the player's helps.
    static RecommendEditDialogLayer* showDialog(std::function<void(TeamModel* team)> decided,
                                                BattleInformationModel* battle, bool ownHelper) {
        return showStandInDialog<RecommendEditDialogLayer>("RecommendEditDialogLayer");
    }
};
