#pragma once

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Unit/Awakening/UnitAwakeningView.h"
#include "platform/engine/widget/TableView.h"

class AreaModel;

// Where a material is found, in words: it drops nowhere.
class UnitAwakeningView::HabitatsDialog : public DialogLayer {
public:
    static HabitatsDialog* showDialog(UnitModel* unit, int bugs, int owned);
    bool init(UnitModel* unit, int bugs, int owned);
};

// The stages where a material drops. A tap leads there.
class UnitAwakeningView::HabitatsListDialog : public DialogLayer,
                                              engine::TableViewDataSource,
                                              engine::TableViewDelegate {
public:
    static HabitatsListDialog* showDialog(UnitModel* unit, int bugs, int owned);
    bool init(UnitModel* unit, int bugs, int owned);

private:
    Size cellSizeForTable(engine::TableView*) override { return Size(500, 140); }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    long numberOfCellsInTableView(engine::TableView*) override;
    void tableCellTouched(engine::TableView*, engine::TableViewCell* cell) override;
    void showSchedule(AreaModel* quest);

    RefPtr<UnitModel> unit;
    int owned = 0;
};
