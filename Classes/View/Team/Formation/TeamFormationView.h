#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class BattleInformationModel;

// Stand-in: shows only its name. The player's teams. Without a battle they are edited for their own sake.
class TeamFormationView : public StandInView {
public:
    static TeamFormationView* create(BattleInformationModel* battle) {
        return engine::make<TeamFormationView>();
    }
    std::string getViewId() const override { return "TeamFormationView"; }

protected:
    bool endsTutorial() const override { return true; }
};
