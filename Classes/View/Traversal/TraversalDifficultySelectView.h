/*
 * Lists the difficulties of an event in a table and serves as that table's data source and
 * delegate in one, so row count, cell size, cells and taps all come to this object. The keeper
 * passed to create goes on to init. The forward declarations are enough here because the header
 * uses those classes only through pointers.
 */
#pragma once

#include "Classes/Keeper/Traversal/TraversalKeeper.h"
#include "Classes/View/Router/LockedContents.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/widget/TableView.h"

class ResponsiveTableView;
namespace Drelm::Framework::UI {
class UILayer;
}

// The difficulties of an event with boards. Some open with quests.
class TraversalDifficultySelectView : public Quorvane::ViewBase,
                                      public LockedContents,
                                      public engine::TableViewDataSource,
                                      public engine::TableViewDelegate {
public:
    static TraversalDifficultySelectView* create(TraversalKeeper* keeper) {
        return engine::make<TraversalDifficultySelectView>(keeper);
    }
    bool init(TraversalKeeper* keeper);
    std::string getViewId() const override { return "TraversalDifficultySelectView"; }
    UnlockContentsModel::Function getUnlockCriteria() const override;
    void onEnter() override;

    // What opens it; None: nothing has to.
    static UnlockContentsModel::Function toFunction(const TraversalDifficultyModel* difficulty);

    // Each row gets the same size, since the table passes no index to ask about.
    Size cellSizeForTable(engine::TableView*) override { return Size(580, 150); }
    long numberOfCellsInTableView(engine::TableView*) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    void fillHeader(UILayer* layout);
    void showLock(UILayer* row, UnlockContentsModel::Function feature, long index);
    TraversalDifficultyModel* difficultyAt(long index) const;

    // The RefPtr keeps the keeper alive as long as this screen; the table below is a plain pointer
    // and keeps nothing alive.
    RefPtr<TraversalKeeper> keeper;
    ResponsiveTableView* table = nullptr;
    // Starts at -1, which can't be mistaken for a row, as 0 is already a valid index.
    long pendingRow = -1;  // whose lock opens now
};
