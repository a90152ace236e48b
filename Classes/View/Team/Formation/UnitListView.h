#pragma once

#include "Classes/View/Team/Formation/TeamFormationView.h"
#include "Classes/View/Unit/List/UnitGrid.h"

#include <set>
#include <string>

class HeadingCell;

// Who takes a place in the team. Those whom the stage of the battle rewards stand first, under a heading.
class TeamFormationView::UnitListView : public Quorvane::ViewBase,
                                        public UnitGrid::Screen,
                                        public TeamFormationKeeper::Delegate {
public:
    // The controller knows the battle, the team and the place. While a lesson runs: its form.
    static UnitListView* create(TeamFormationKeeper* keeper);
    UnitListView();
    ~UnitListView() override;
    virtual bool init(TeamFormationKeeper* keeper);

    std::string getViewId() const override { return "TeamFormationView::UnitListView"; }
    UnitGrid* getGrid() const { return grid; }
    void onEnter() override;
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* entry) override;
    void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail* entry) override;

    void successSetEnterUnit() override;
    void successCommitChanges() override;
    void failCommitChanges(int code) override;

protected:
    using Entries = UnitGrid::Entries;

    Entries makeEntries() override;
    void sort(Entries& shown, SortOrder order, bool ascending) override;
    // What the layout has beside the units, before these are made.
    virtual void initComponents();
    virtual UnitGrid::Settings getSettings() const { return {}; }
    // Marks who can't be chosen, and adds cells of its own.
    virtual void initUnits(Entries& entries);

    bool isBonusUnit(const UnitModel* unit) const;  // the stage rewards it
    virtual TeamModel* getSelectedTeam() const;     // null when it is gone

    RefPtr<TeamFormationKeeper> keeper;
    UILayer* tilingLayer = nullptr;
    UnitGrid* grid = nullptr;  // null until the first units are made

private:
    void addHeadings(Entries& entries);
    int groupOf(Quorvane::ISimpleThumbnail* entry) const;

    std::set<int> bonusUnits;  // lines that the stage rewards
    RefPtr<HeadingCell> bonusHeading, otherHeading;
};
