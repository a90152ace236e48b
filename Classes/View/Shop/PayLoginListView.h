#pragma once

#include "Classes/View/Shop/StoreVisit.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/widget/TableView.h"

class ResponsiveTableView;

// The packs that give something each day, the cheapest first.
class PayLoginListView : public Quorvane::ViewBase,
                         public StoreVisit,
                         engine::TableViewDataSource,
                         engine::TableViewDelegate {
public:
    static PayLoginListView* create();
    bool init() override;
    std::string getViewId() const override { return "PayLoginListView"; }
    void onEnter() override;

private:
    void productsArrived() override;

    Size cellSizeForTable(engine::TableView*) override { return Size(582, 282); }
    long numberOfCellsInTableView(engine::TableView*) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView*, engine::TableViewCell* cell) override;

    ResponsiveTableView* table = nullptr;
};
