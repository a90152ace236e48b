#pragma once

#include "Classes/View/Dialog/LayoutDialog.h"

class BattleInformationModel;
class TeamModel;

// All the player's teams at once, to choose one. A tap beside them closes it.
class QuickTeamSelectLayer : public LayoutDialog {
public:
    using Selected = std::function<void(int index)>;

    // `currentSeq`: the deck number of the team in use. For a battle, which may be null, it marks who isn't
    // let in there. `selected` gets the team's place in the list; it doesn't run when none is chosen.
    static QuickTeamSelectLayer* show(const Vector<TeamModel*>& teams, int currentSeq,
                                      BattleInformationModel* battle, const Selected& selected);

    QuickTeamSelectLayer();
    ~QuickTeamSelectLayer() override;
    virtual bool init(const Vector<TeamModel*>& teams, int currentSeq, BattleInformationModel* battle,
                      const Selected& selected);
    void onTouchEnded(Touch* touch, Event* event) override { answer(-1); }

protected:
    static constexpr int kMostTeams = 10;

    UILayer* createCell(TeamModel* team) const;
    virtual void answer(int index);  // -1: none
    void backPressed() override { answer(-1); }

    Vector<TeamModel*> teams;
    int currentSeq = 0;
    RefPtr<BattleInformationModel> battle;
    Selected selected;

private:
    void fillMember(UILayer* cell, TeamModel* team, int place) const;
};
