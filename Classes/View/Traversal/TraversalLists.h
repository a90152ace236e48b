#pragma once

#include "Classes/View/Team/Formation/ReshuffleListView.h"
#include "Classes/View/Traversal/CellReset.h"
#include "Classes/View/Traversal/TraversalTeamFormationView.h"

// Who takes a place in a board's party. Whoever has fought on the board can't come, but a tap offers to clear
// his stage anew.
class TraversalTeamFormationView::TraversalUnitListView : public TeamFormationView::UnitListView {
public:
    static TraversalUnitListView* create(TraversalTeamFormationView* owner, int slot);
    bool init(TraversalTeamFormationView* owner, int slot);
    std::string getViewId() const override { return "TraversalTeamFormationView::TraversalUnitListView"; }
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* entry) override;

protected:
    void initUnits(Entries& entries) override;
    void sort(Entries& shown, SortOrder order, bool ascending) override;
    ThumbnailViewModel::IndicateStatuses statusOf(SortOrder order) override;

private:
    TraversalTeamFormationView* owner = nullptr;  // below this screen
    int slot = 0;
    CellReset* cellReset = nullptr;
};

// All four at once.
class TraversalTeamFormationView::TraversalReshuffleListView : public TeamFormationView::ReshuffleListView {
public:
    static TraversalReshuffleListView* create(TraversalTeamFormationView* owner);
    bool init(TraversalTeamFormationView* owner);
    std::string getViewId() const override {
        return "TraversalTeamFormationView::TraversalReshuffleListView";
    }
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* entry) override;

protected:
    void initComponents() override;
    TeamModel* getSelectedTeam() const override { return owner->getParty(); }
    int getPlaces() const override { return kPlaces; }
    void markUnits(const Entries& entries) override;
    void commit() override;

private:
    TraversalTeamFormationView* owner = nullptr;  // below this screen
    CellReset* cellReset = nullptr;
};
