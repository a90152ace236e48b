#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/base/Ref.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/widget/TableView.h"

#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}

namespace Battle {

// A row of small icons over an enemy's gauge. Where they don't all fit, each place shows several in turn.
class IconRow : public engine::Ref, private engine::TableViewDataSource {
public:
    using UILayer = Drelm::Framework::UI::UILayer;
    struct Look {
        const char* layout;  // with a part "icon"
        engine::Size place;
        float scale;
    };

    IconRow(engine::Node* anchor, const Look& look);  // the row's place; null: there is no row
    ~IconRow() override;

protected:
    virtual long countIcons() const = 0;
    virtual void showIcon(UILayer* layer, long icon) const = 0;
    virtual std::string timelineOf(long icon, bool takesTurns) const = 0;
    bool hasPlace() const { return anchor != nullptr; }
    void reload() { tableView->reloadData(); }

private:
    engine::Size cellSizeForTable(engine::TableView*) override { return look.place; }
    long numberOfCellsInTableView(engine::TableView* table) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void showNext(UILayer* layer, long place);

    engine::Node* const anchor;
    const Look look;
    engine::RefPtr<engine::TableView> tableView;
};

}  // namespace Battle
