/*
 * Lists stores in a table with one row of fixed size for each entry of stores. The view is data
 * source and delegate of that table and also the delegate of its keeper, so taps on rows and the
 * keeper's answers both come back to this one object.
 */
#pragma once

#include "Classes/Keeper/ItemStore/ItemStoreKeeper.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/widget/TableView.h"

#include <memory>

class ResponsiveTableView;

// The stores that exchange what the player has found. Some are left out while he has nothing for them.
class ItemStoreListView : public Quorvane::ViewBase,
                          public ItemStoreKeeper::Delegate,
                          public Quorvane::HierarchicalScene::Delegate,
                          engine::TableViewDataSource,
                          engine::TableViewDelegate {
public:
    static ItemStoreListView* create() { return engine::make<ItemStoreListView>(); }
    bool init() override;

    std::string getViewId() const override { return "ItemStoreListView"; }
    void onEnter() override;
    void onExit() override;
    void nodeActivated(bool returned) override;

private:
    void successInquire() override;
    void failInquire(int code) override;
    void makeTable();

    Size cellSizeForTable(engine::TableView*) override { return Size(605, 172); }
    // Read from stores whenever the table asks, so a change to stores has to be followed by a
    // reload before old indices are used again.
    long numberOfCellsInTableView(engine::TableView*) override { return static_cast<long>(stores.size()); }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;

    RefPtr<ItemStoreKeeper> keeper;
    engine::Vector<ItemStoreModel*> stores;
    ResponsiveTableView* table = nullptr;
    // Held without a type: this view can keep it or let go of it, nothing more.
    std::shared_ptr<void> loading;
};
