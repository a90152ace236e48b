#pragma once

#include "Classes/View/Dialog/StandInDialog.h"
#include "platform/engine/Names.h"

class BattleInformationModel;
class TeamModel;

// All the player's teams at once, to choose one.
// Stand-in: only its name shows, and nothing is chosen.
class QuickTeamSelectLayer : public DialogLayer {
public:
    // `currentSeq`: the team in use. The battle may be null. `selected` gets the team's place in the list; it
    // doesn't run when none is chosen.
    static QuickTeamSelectLayer* show(const Vector<TeamModel*>& teams, int currentSeq,
                                      BattleInformationModel* battle,
                                      std::function<void(int index)> selected) {
        return showStandInDialog<QuickTeamSelectLayer>("QuickTeamSelectLayer");
    }
    using DialogLayer::show;
};
