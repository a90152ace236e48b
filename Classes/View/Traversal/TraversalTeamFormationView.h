#pragma once

#include "Classes/Keeper/Team/TeamPickerKeeper.h"
#include "Classes/Keeper/Traversal/TraversalKeeper.h"
#include "Classes/View/Router/LockedContents.h"
#include "Classes/View/Team/Formation/TeamFormationView.h"
#include "Classes/models/Team/TraversalTeamModel.h"

#include <memory>

// The party for a cell of a board: four units of the player's own, who can't come again once they have won.
// It is kept on the device until then. From here the battle begins.
class TraversalTeamFormationView : public TeamFormationView,
                                   public TeamPickerKeeper::Delegate,
                                   public LockedContents {
public:
    static constexpr int kPlaces = 4;  // the last one goes as the player's own helper

    class TraversalTeamView;  // these two: TraversalTeamView.h
    class TraversalUnitPanel;
    class TraversalUnitListView;  // these two: TraversalLists.h
    class TraversalReshuffleListView;

    static TraversalTeamFormationView* create(BattleInformationModel* battle, TraversalKeeper* keeper);
    bool init(BattleInformationModel* battle, TraversalKeeper* keeper);
    std::string getViewId() const override { return "TraversalTeamFormationView"; }
    UnlockContentsModel::Function getUnlockCriteria() const override;
    void onEnter() override;
    void removeFromStack(Node* removed, Node* next, engine::Action* go, engine::Action* stay) override;

    TraversalTeamModel* getParty() const { return party; }
    TraversalKeeper* getTraversalKeeper() const { return traversalKeeper; }
    StageModel* getStage() const { return picker->getSelectedStage(); }
    TraversalAreaModel* getBoard() const;
    // On the device; whoever stands behind an empty place moves up.
    void saveParty();
    void recommendMembers();

    void successSetLeaveUnit() override {}
    void approvedBattle() override;
    void battleAborted(int code) override;

private:
    void showCaption() override;
    void showStage();
    void loadLastSelectedMembers();
    bool canStart();
    bool downloadResourceRequired();
    void startBattle();
    void requestBattle();

    RefPtr<TraversalTeamModel> party;
    RefPtr<TeamPickerKeeper> picker;  // knows the battle
    RefPtr<TraversalKeeper> traversalKeeper;
    TraversalTeamView* page = nullptr;
    std::shared_ptr<void> loading, touches;
};
