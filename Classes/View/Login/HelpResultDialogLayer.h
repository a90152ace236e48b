#pragma once

#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/Names.h"
#include "platform/engine/base/Vector.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/widget/TableView.h"

#include <functional>

class FriendModel;
namespace Drelm::Framework::UI {
class UILayer;
}

// Tells after a login who has borrowed the player's unit, and what that was worth.
class HelpResultDialogLayer : public engine::ColorLayer,
                              public Drelm::Framework::UI::IUIInputDelegate,
                              engine::TableViewDataSource {
public:
    using Completion = std::function<void()>;

    // Null when there is no dialog; nobody is called then.
    static HelpResultDialogLayer* showDialog(const Vector<FriendModel*>& helpers, const Completion& done);
    bool init(const Vector<FriendModel*>& helpers, const Completion& done);
    void onEnter() override;
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    Size cellSizeForTable(engine::TableView* table) override;
    long numberOfCellsInTableView(engine::TableView* table) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void addList();

    Vector<FriendModel*> helpers;  // one for each time
    Drelm::Framework::UI::UILayer* layout = nullptr;
    Completion completion;
};
