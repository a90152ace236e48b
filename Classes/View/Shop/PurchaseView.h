#pragma once

#include "Classes/View/Shop/StoreVisit.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/widget/TableView.h"

class ResponsiveTableView;

// The store for the paid currency: offers first, the smallest before the larger ones.
class PurchaseView : public Quorvane::ViewBase,
                     public StoreVisit,
                     engine::TableViewDataSource,
                     engine::TableViewDelegate {
public:
    static PurchaseView* create(PurchaseKeeper* keeper);
    bool init(PurchaseKeeper* keeper);
    std::string getViewId() const override { return "PurchaseView"; }
    void onEnter() override;

protected:
    virtual const char* getLayoutFile() const { return "View/ScrollViewAnchor.ccbi"; }
    virtual engine::Color3B getNoticeColor() const { return {79, 78, 121}; }
    virtual void showCampaignBanner();

private:
    void productsArrived() override;
    void bought() override;
    void dropUsedUp();

    Size cellSizeForTable(engine::TableView*) override { return Size(605, 130); }
    long numberOfCellsInTableView(engine::TableView*) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView*, engine::TableViewCell* cell) override;

    ResponsiveTableView* table = nullptr;  // null while nothing is sold
};
