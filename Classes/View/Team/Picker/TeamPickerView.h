#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class TeamPickerKeeper;

// Stand-in: shows only its name. Chooses the team for a quest, and begins the battle.
class TeamPickerView : public StandInView {
public:
    // One member of the team.
    class PartyMemberItem : public engine::Layer {
    public:
        static PartyMemberItem* create() { return engine::make<PartyMemberItem>(); }
    };

    static TeamPickerView* create(TeamPickerKeeper* keeper) { return engine::make<TeamPickerView>(); }
    std::string getViewId() const override { return "TeamPickerView"; }
};
