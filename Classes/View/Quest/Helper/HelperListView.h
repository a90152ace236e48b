#pragma once

#include "Classes/Keeper/Quest/HelperListKeeper.h"
#include "Classes/View/Friend/FriendFilter.h"
#include "Classes/View/Router/LockedContents.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/widget/TableView.h"

#include <memory>

class ResponsiveTableView;
namespace Drelm::Framework::UI {
class UILayer;
}
namespace Quorvane {
class ScrollBar;
}

// Whose unit helps in the battle: units on loan, the player's own, and those of others, with a tab for each
// colour. A tap on one leads to the team picker.
//
// The files: HelperListView.cpp the screen, HelperCells.cpp its rows and the choice,
// TutorialHelperListView.cpp the lessons.
class HelperListView : public Quorvane::ViewBase,
                       public LockedContents,
                       public HelperListKeeper::Delegate,
                       FriendFilter::Screen,
                       engine::TableViewDataSource,
                       engine::TableViewDelegate,
                       public Drelm::Framework::UI::IUIInputDelegate,
                       public Quorvane::HierarchicalScene::Delegate {
public:
    class Separator;  // the heading of a group

    // While a lesson runs, the form that leads to a helper.
    static HelperListView* create(HelperListKeeper* keeper);
    bool init(HelperListKeeper* keeper);

    std::string getViewId() const override { return "HelperListView"; }
    UnlockContentsModel::Function getUnlockCriteria() const override;
    void onEnter() override;
    void nodeActivated(bool returned) override;

    void showOnInit() override;
    void helperCandidatesUpdated() override;
    void failRetrieveHelperCandidates(int code) override;
    void successUpdateHelperOfMyself() override;
    void failUpdateHelperOfMyself(int code) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

protected:
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;
    virtual bool usesFilter() const { return true; }
    static bool isOwn(const FriendModel* candidate);

    ResponsiveTableView* tableView = nullptr;
    Drelm::Framework::UI::UILayer* layoutLayer = nullptr;
    RefPtr<HelperListKeeper> keeper;
    Vector<FriendModel*> rows;
    std::shared_ptr<void> loading;

private:
    void updateButtons();
    void updateContents() override;
    Vector<FriendModel*> filtered(const FilterInfo& filter) const override;
    void adjustFilter(FilterInfo& filter) const override;
    void showNotice(bool isEmpty);

    // ---- HelperCells.cpp ----
    Size cellSizeForTable(engine::TableView* table) override;
    Size tableCellSizeForIndex(engine::TableView* table, long index) override;
    long numberOfCellsInTableView(engine::TableView* table) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void fillHelper(Drelm::Framework::UI::UILayer* row, FriendModel* candidate, long index);
    void fillRental(Drelm::Framework::UI::UILayer* row, FriendModel* candidate, UnitModel* unit) const;
    void thumbnailLongTapped(int index);

    static UnitColor selectedColor;  // kept for the next visit

    FriendFilter* friendFilter = nullptr;
    Quorvane::ScrollBar* scrollBar = nullptr;
    bool isShown = false, isTransiting = false;
};

class HelperListView::Separator : public FriendModel {
public:
    enum Kind { Own, Rentals, Others };
    static Separator* create(Kind kind, int count);

    Kind kind = Own;
    int count = 0;
};

// Points at the player's own helper, the fourth row of the first lesson.
class TutorialHelperListView : public HelperListView {
public:
    static TutorialHelperListView* create(HelperListKeeper* keeper) {
        return engine::make<TutorialHelperListView>(keeper);
    }
    void helperCandidatesUpdated() override;
    void failRetrieveHelperCandidates(int code) override;

private:
    void lead();
};

// Only somebody else's help will do.
class TutorialLockQuestHelperListView : public TutorialHelperListView {
public:
    static TutorialLockQuestHelperListView* create(HelperListKeeper* keeper) {
        return engine::make<TutorialLockQuestHelperListView>(keeper);
    }
    void helperCandidatesUpdated() override;

protected:
    bool usesFilter() const override { return false; }
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;
};
