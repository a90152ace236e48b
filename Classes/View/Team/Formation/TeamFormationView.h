#pragma once

#include "Classes/Keeper/Team/TeamFormationKeeper.h"
#include "Classes/View/Profile/SavingExit.h"
#include "Classes/View/Widget/List/PageRing.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"

#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}

// The player's teams, one a page. Each change is kept on the device at once; the server hears of all of them
// when the screen is left for good, and only then does it leave.
//
// The files: TeamFormationView.cpp the screen, TeamView.cpp a page with its places, UnitPanel.cpp who stands
// there, UnitListView.cpp who may take his place, ReshuffleListView.cpp all three at once,
// FormationLessons.cpp the forms for lessons.
class TeamFormationView : public Quorvane::ViewBase,
                          public TeamFormationKeeper::Delegate,
                          public Quorvane::HierarchicalScene::Delegate,
                          protected PageRing::Screen {
public:
    class TeamView;  // these four have headers of their own
    class UnitPanel;
    class UnitListView;
    class ReshuffleListView;
    // What all unit panels show, as the player chose it.
    enum PartySlotContents { Status, UnitTags, Weapons };

    // Without a battle the teams are edited for their own sake. While a lesson runs: its form.
    static TeamFormationView* create(BattleInformationModel* battle);
    TeamFormationView();
    ~TeamFormationView() override;
    virtual bool init(BattleInformationModel* battle);

    std::string getViewId() const override { return "TeamFormationView"; }
    void onEnter() override;
    void transitEnter(Node* from, Node* to, engine::Action* done) override;
    void removeFromStack(Node* removed, Node* next, engine::Action* go, engine::Action* stay) override;

    void successGetTeams() override;
    void successSetLeaveUnit() override;
    void successSetReshuffleTeam() override;
    void successReshuffle() override;
    void failReshuffle(int code) override;
    void successSaveToServer() override;
    void failSaveToServer(int code) override;

    TeamFormationKeeper* getKeeper() const { return keeper; }
    const Vector<TeamModel*>& getTeams() const { return teams; }
    TeamModel* getShownTeam() const;  // null without any
    void moveTo(long index);          // a place among the teams
    void restPages();                 // while a member is being dragged

    static PartySlotContents getContents();
    static PartySlotContents getNextContents();

protected:
    using UILayer = Drelm::Framework::UI::UILayer;

    Node* createPage() override;
    void fillPage(Node* page, long index) override;
    void onPageChanged() override;
    TeamView* getShownPage() const;
    virtual void showCaption();  // with what stands beside it

    UILayer* baseLayer = nullptr;
    RefPtr<TeamFormationKeeper> keeper;
    Vector<TeamModel*> teams;   // the player's own
    PageRing* pages = nullptr;  // null in forms with one team only

private:
    void recommendMembers();
    void changeContents();
    void openHelpers();
    void saveInBackground();  // not in a lesson, nor in a room, where the teams may be put back

    SavingExit saving;
    RefPtr<engine::Listener> background;
};
