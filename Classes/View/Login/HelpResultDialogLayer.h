#pragma once

#include "Classes/View/Dialog/LayoutDialog.h"
#include "platform/engine/base/Vector.h"
#include "platform/engine/widget/TableView.h"

class FriendModel;

// Tells after a login who has borrowed the player's unit, and what that was worth.
class HelpResultDialogLayer : public LayoutDialog, engine::TableViewDataSource {
public:
    using Completion = std::function<void()>;

    // Null when there is no dialog; nobody is called then.
    static HelpResultDialogLayer* showDialog(const Vector<FriendModel*>& helpers, const Completion& done);
    bool init(const Vector<FriendModel*>& helpers, const Completion& done);

private:
    Size cellSizeForTable(engine::TableView* table) override;
    long numberOfCellsInTableView(engine::TableView* table) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void addList();
    void backPressed() override { leave(completion); }

    Vector<FriendModel*> helpers;  // one for each time
    Completion completion;
};
