#pragma once

#include "Classes/View/Team/Formation/TeamFormationView.h"
#include "Classes/View/Team/Formation/UnitListView.h"

// The team screens while a lesson runs. Which one, the screens' `create` asks here.
bool isFirstTeamLesson();  // a newcomer's
bool isWeaponLesson();

// A newcomer takes his new friend into his only team.
class TutorialTeamFormationView : public TeamFormationView {
public:
    class TutorialUnitListView;

    void nodeActivated(bool returned) override;

protected:
    bool canTurn() override { return false; }

private:
    void showComplete();
    void timelineEnded();

    UILayer* completeLayer = nullptr;  // while it plays
    std::shared_ptr<void> touches;
};

class TutorialTeamFormationView::TutorialUnitListView : public TeamFormationView::UnitListView,
                                                        public Quorvane::HierarchicalScene::Delegate {
public:
    void nodeActivated(bool returned) override;
    void thumbnailLongTapped(int, Quorvane::ISimpleThumbnail*) override {}
};

// About weapons: somebody leads who has room for one.
class TutorialWeaponTeamFormationView : public TeamFormationView {
public:
    class TutorialUnitListView;

    void nodeActivated(bool returned) override;

protected:
    bool canTurn() override { return false; }
};

class TutorialWeaponTeamFormationView::TutorialUnitListView : public TeamFormationView::UnitListView,
                                                              public Quorvane::HierarchicalScene::Delegate {
public:
    bool init(TeamFormationKeeper* keeper) override;
    void onExit() override;
    void nodeActivated(bool returned) override;
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* entry) override;
    void thumbnailLongTapped(int, Quorvane::ISimpleThumbnail*) override {}

protected:
    Entries filterByTab(const Entries& all, int tab) override;
    UnitGrid::Settings getSettings() const override;

private:
    void guide();
};
