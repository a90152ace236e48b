#pragma once

#include "Classes/models/Unit/BugmaxEffectModel.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/widget/TableView.h"

namespace Drelm::Framework::UI {
class UILayer;
}
class ResponsiveTableView;

// The effects that units with all their bugs bring: each at the level that the player has reached, below the
// count that has brought it there.
class BugmaxEffectView : public Quorvane::ViewBase, public engine::TableViewDataSource {
public:
    class ListDialog;  // BugmaxEffectDialog.h

    static BugmaxEffectView* create();  // while its lesson is due: the lesson
    bool init() override;
    std::string getViewId() const override { return "BugmaxEffectView"; }
    void onEnter() override;

    Size tableCellSizeForIndex(engine::TableView* table, long index) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    long numberOfCellsInTableView(engine::TableView* table) override;

protected:
    virtual void openList();

    Drelm::Framework::UI::UILayer* layout = nullptr;
    ResponsiveTableView* table = nullptr;

private:
    Vector<BugmaxEffectModel*> effects;  // from the second row on
    int count = 0;                       // of units with all their bugs
};
