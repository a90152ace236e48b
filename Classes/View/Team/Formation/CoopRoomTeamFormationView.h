#pragma once

#include "Classes/View/Team/Formation/TeamFormationView.h"

class CoopRoomKeeperBase;

// The team for a common battle, changed in its room. Who leaves takes the team on display there, if the
// stage lets it in and the host agrees; else all teams are as they were before.
class CoopRoomTeamFormationView : public TeamFormationView {
public:
    class CoopRoomUnitListView;  // these two lock the footer's tabs, too
    class CoopRoomReshuffleListView;

    static CoopRoomTeamFormationView* create(CoopRoomKeeperBase* room);
    CoopRoomTeamFormationView();
    ~CoopRoomTeamFormationView() override;
    bool init(CoopRoomKeeperBase* room);

    void onEnter() override;
    void onExit() override;
    void removeFromStack(Node* removed, Node* next, engine::Action* go, engine::Action* stay) override;
    bool overrideBack() override;

    void successSetLeaveUnit() override;
    void successSetReshuffleTeam() override;
    void successSaveToServer() override;

    void tryUnitChange();  // and leaves with it
    // Both tell the player why not; a room whose battle begins says nothing.
    bool canStart();
    bool canUnitChange();

protected:
    void showCaption() override;

private:
    void apply();
    void unitChangeAnswered(bool isTaken);
    void putTeamsBack() const;

    RefPtr<CoopRoomKeeperBase> roomKeeper;
    bool restoreOnExit = true;
    int teamSeqAtEntry = 0;
    Vector<TeamModel*> savedTeams;  // as they were then
};
