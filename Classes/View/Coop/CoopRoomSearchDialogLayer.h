#pragma once

#include "Classes/View/Dialog/DialogLayer.h"
#include "platform/engine/widget/TableView.h"

class AreaModel;
class EventAreaModel;

// The quests for which somebody may have opened a room, most important first.
class CoopRoomSearchDialogLayer : public DialogLayer, engine::TableViewDataSource, engine::TableViewDelegate {
public:
    using Chosen = std::function<void(AreaModel* area)>;

    // Closed without a choice it says nothing.
    static CoopRoomSearchDialogLayer* showDialog(Chosen chosen);
    bool init(Chosen chosen);

    static Vector<EventAreaModel*> getAreas();

private:
    Size cellSizeForTable(engine::TableView*) override { return Size(570, 160); }
    long numberOfCellsInTableView(engine::TableView*) override { return static_cast<long>(areas.size()); }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView*, engine::TableViewCell* cell) override;

    Vector<EventAreaModel*> areas;
    Chosen whenChosen;
};
