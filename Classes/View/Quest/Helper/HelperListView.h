#pragma once

#include "Classes/Keeper/Quest/HelperListKeeper.h"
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
// The files: HelperListView.cpp the screen, HelperCells.cpp its rows and the choice.
//
// Stand-in: there is no search and no sort dialog, and the tutorials' forms aren't here yet.
class HelperListView : public Quorvane::ViewBase,
                       public LockedContents,
                       public HelperListKeeper::Delegate,
                       engine::TableViewDataSource,
                       engine::TableViewDelegate,
                       public Drelm::Framework::UI::IUIInputDelegate,
                       public Quorvane::HierarchicalScene::Delegate {
public:
    class Separator;  // the heading of a group

    static HelperListView* create(HelperListKeeper* keeper) { return engine::make<HelperListView>(keeper); }
    bool init(HelperListKeeper* keeper);

    std::string getViewId() const override { return "HelperListView"; }
    UnlockContentsModel::Function getUnlockCriteria() const override;
    void onEnter() override;
    void nodeActivated(bool returned) override;
    void nodeDeactivated(bool pushedOver) override;

    void showOnInit() override;
    void helperCandidatesUpdated() override;
    void failRetrieveHelperCandidates(int code) override;
    void successUpdateHelperOfMyself() override;
    void failUpdateHelperOfMyself(int code) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    void updateButtons();
    void updateContents();
    void refresh();
    void showNotice(bool isEmpty);
    static bool isOwn(const FriendModel* candidate);

    // ---- HelperCells.cpp ----
    Size cellSizeForTable(engine::TableView* table) override;
    Size tableCellSizeForIndex(engine::TableView* table, long index) override;
    long numberOfCellsInTableView(engine::TableView* table) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;
    void fillHelper(Drelm::Framework::UI::UILayer* row, FriendModel* candidate, long index);
    void fillRental(Drelm::Framework::UI::UILayer* row, FriendModel* candidate, UnitModel* unit) const;
    void thumbnailLongTapped(int index);

    static UnitColor selectedColor;  // kept for the next visit

    RefPtr<HelperListKeeper> keeper;
    Drelm::Framework::UI::UILayer *layoutLayer = nullptr, *headerView = nullptr;
    ResponsiveTableView* tableView = nullptr;
    Quorvane::ScrollBar* scrollBar = nullptr;
    Vector<FriendModel*> rows;
    bool isShown = false, isTransiting = false;
    std::shared_ptr<void> loading;
};

class HelperListView::Separator : public FriendModel {
public:
    enum Kind { Own, Rentals, Others };
    static Separator* create(Kind kind, int count);

    Kind kind = Own;
    int count = 0;
};
