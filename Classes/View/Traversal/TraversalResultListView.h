/*
 * Declares a list screen that receives the keeper's answers and feeds its own table. The two roles
 * meet in rows: the successful answer fills it, and the count and the cells are read from it. It
 * is no table delegate, so it has no handler for tapped rows.
 */
#pragma once

#include "Classes/Keeper/Traversal/TraversalKeeper.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/widget/TableView.h"

#include <memory>
#include <vector>

class ResponsiveTableView;
namespace Drelm::Framework::UI {
class UILayer;
}

// With whom the cells of the controller's board were cleared, and which of them are still to come.
class TraversalResultListView : public Quorvane::ViewBase,
                                public TraversalKeeper::Delegate,
                                public engine::TableViewDataSource {
public:
    using LineType = TraversalAreaModel::TraversalLineType;

    static TraversalResultListView* create(TraversalKeeper* keeper, LineType line) {
        return engine::make<TraversalResultListView>(keeper, line);
    }
    bool init(TraversalKeeper* keeper, LineType line);
    std::string getViewId() const override { return "TraversalResultListView"; }
    void onEnter() override;

    void successInquireClearParty() override;
    void failInquireClearParty(int code) override;

    Size cellSizeForTable(engine::TableView*) override { return Size(600, 150); }
    // Zero until the answer has come, so the table can be built before there is anything to show.
    long numberOfCellsInTableView(engine::TableView*) override { return static_cast<long>(rows.size()); }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;

private:
    struct Row {
        // Keeps the stage alive for as long as the row refers to it.
        RefPtr<StageModel> stage;
        Vector<UnitModel*> party;  // empty: nobody has cleared it yet
    };
    static void showMember(Drelm::Framework::UI::UILayer* row, const std::string& place, UnitModel* unit,
                           bool isLeader);

    RefPtr<TraversalKeeper> keeper;
    // Only a starting value: init replaces it with the line type given to create.
    LineType line = LineType::Three;
    ResponsiveTableView* table = nullptr;
    std::vector<Row> rows;
    // The void pointer hides what is held; resetting it is all that's needed to let go.
    std::shared_ptr<void> loading;
};
