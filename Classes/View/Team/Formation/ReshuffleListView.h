#pragma once

#include "Classes/View/Team/Formation/UnitListView.h"

#include <string>
#include <vector>

class Thumbnail;

// All members of a team at once: a tap chooses somebody for the next place, another one drops him. The team
// itself changes with "OK".
class TeamFormationView::ReshuffleListView : public UnitListView {
public:
    static ReshuffleListView* create(TeamFormationKeeper* keeper);
    ReshuffleListView();
    ~ReshuffleListView() override;
    bool init(TeamFormationKeeper* keeper) override;

    std::string getViewId() const override { return "TeamFormationView::ReshuffleListView"; }
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* entry) override;

    void successReshuffle() override;
    void failReshuffle(int code) override;

protected:
    void initComponents() override;
    UnitGrid::Settings getSettings() const override;
    void initUnits(Entries& entries) override;
    virtual int getPlaces() const { return 3; }
    virtual void markUnits(const Entries& entries);
    virtual void commit();
    void setChosen(const Vector<UnitModel*>& units);  // and shows them

    Vector<UnitModel*> chosen;                 // the leader first, without gaps
    std::vector<Thumbnail*> memberThumbnails;  // a place each; they belong to the layout

private:
    void showChosen();

    bool hasBegun = false;  // with the team's members
};
