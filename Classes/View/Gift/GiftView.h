#pragma once

#include "Classes/Keeper/Gift/GiftKeeper.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/widget/TableView.h"

#include <memory>

class ResponsiveTableView;

// The gift box: a tap on a gift receives it.
// Stand-in: titles alone, without the reward, the dates and a button for all.
class GiftView : public Quorvane::ViewBase,
                 public GiftKeeper::Delegate,
                 engine::TableViewDataSource,
                 engine::TableViewDelegate {
public:
    static GiftView* create(GiftKeeper* keeper) {
        return engine::make<GiftView>(keeper ? keeper : engine::make<GiftKeeper>());
    }
    bool init(GiftKeeper* server);
    std::string getViewId() const override { return "GiftView"; }
    void onEnter() override;

private:
    void giftsChanged() override;
    void failed(int code) override;
    Size cellSizeForTable(engine::TableView*) override { return Size(600, 140); }
    long numberOfCellsInTableView(engine::TableView*) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView*, engine::TableViewCell* cell) override;

    RefPtr<GiftKeeper> keeper;
    ResponsiveTableView* list = nullptr;
    std::shared_ptr<void> loading;
};
