#pragma once

#include "Classes/View/Team/Formation/TeamView.h"
#include "Classes/View/Team/Formation/UnitPanel.h"
#include "Classes/View/Traversal/TraversalTeamFormationView.h"

// The party's four places. A tap changes who stands there; who is held is lifted, and when he isn't moved
// then, shown from near.
class TraversalTeamFormationView::TraversalTeamView : public TeamFormationView::TeamView {
public:
    static TraversalTeamView* create(TraversalTeamFormationView* owner);
    bool init(TeamFormationView* owner) override;
    void set(TeamModel* party) override;
    void resetStatus() override;
    void thumbTapped(int slot) override;

protected:
    void swap(int from, int to) override;
    bool ownsTouch() const override { return false; }  // the picture waits for a longer one
    void refresh() override;

private:
    TraversalTeamFormationView* screen() const { return static_cast<TraversalTeamFormationView*>(owner); }
};

// Who stands in a place.
class TraversalTeamFormationView::TraversalUnitPanel : public TeamFormationView::UnitPanel {
public:
    // Without a unit: an empty place. The stage may be null.
    static TraversalUnitPanel* create(UnitModel* unit, int position, StageModel* stage);
    bool init(UnitModel* unit, int position, StageModel* stage);
    void updateSkillContents() override {}
    bool contains(const Vec2& point) const override { return isUnder(point); }

private:
    void showMember(int position);
};
