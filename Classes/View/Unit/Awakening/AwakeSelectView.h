/*
 * Declares the list of forms, a view that acts as data source and delegate of its own table. Those
 * two interfaces are inherited privately, so code outside the class can't treat the view as either
 * of them; init passes itself on from within.
 */
#pragma once

#include "Classes/View/Unit/Awakening/UnitAwakeningView.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/widget/TableView.h"

namespace Drelm::Framework::UI {
class UILayer;
}

// The forms that a unit can take, to choose from: who it becomes, and who goes for it.
class UnitAwakeningView::AwakeSelectView : public Quorvane::ViewBase,
                                           public LockedContents,
                                           engine::TableViewDataSource,
                                           engine::TableViewDelegate {
public:
    static AwakeSelectView* create(UnitAwakeningKeeper* keeper) {
        return engine::make<AwakeSelectView>(keeper);
    }
    bool init(UnitAwakeningKeeper* keeper);

    std::string getViewId() const override { return "UnitAwakeningView::AwakeSelectView"; }
    UnlockContentsModel::Function getUnlockCriteria() const override;
    void onEnter() override;

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    void showBase(UILayer* layout);
    void showMaterials(UILayer* row, const Vector<UnitModel::Material*>& materials);

    // The same for each row whatever its content, so three forms make a list 540 high.
    Size cellSizeForTable(engine::TableView*) override { return Size(610, 180); }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    long numberOfCellsInTableView(engine::TableView*) override;
    void tableCellTouched(engine::TableView*, engine::TableViewCell* cell) override;

    // Set in init and kept by count, because the table callbacks read the unit through it as long
    // as the view lives.
    RefPtr<UnitAwakeningKeeper> keeper;
};
