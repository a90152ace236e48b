#pragma once

#include "Classes/View/Dialog/LayoutDialog.h"
#include "Classes/View/Unit/Folder/BugmaxEffectView.h"

// All levels of all effects, by the number of units that they take, and the next one above them.
class BugmaxEffectView::ListDialog : public LayoutDialog, public engine::TableViewDataSource {
public:
    static ListDialog* showDialog();  // during the lesson: its form
    bool init() override;

    Size cellSizeForTable(engine::TableView*) override { return Size(500, 86); }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    long numberOfCellsInTableView(engine::TableView*) override { return static_cast<long>(levels.size()); }

protected:
    void backPressed() override { buttonTapped(); }
    virtual void buttonTapped() { leave(); }

private:
    void showNext();

    Vector<BugmaxEffectModel*> levels;
};
