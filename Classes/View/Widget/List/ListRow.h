#pragma once

#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}

namespace engine {
class TableView;
class TableViewCell;
}  // namespace engine

class ResponsiveRootNode;

// A row for a data source to fill and to give back.
struct ListRow {
    engine::TableViewCell* cell;
    Drelm::Framework::UI::UILayer* content;  // an empty one when the layout is missing
    ResponsiveRootNode* root;                // `setEnabled(false)` for a row that isn't to respond
};

// For rows of a responsive table:
//
//     engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override {
//         auto row = listRow(table, index, "View/Gift_BonusListItem.ccbi");
//         row.content->setText("title", gifts[index]->getTitle());
//         return row.cell;
//     }
//
// The layout is read anew each time, so no row shows what another left. Its (0, 0) is the row's middle.
ListRow listRow(engine::TableView* table, long index, const std::string& layout);
// A row's content; null when it isn't on show.
Drelm::Framework::UI::UILayer* contentOf(const engine::TableView* list, long index);
// For a row that is no layout: `content` is null, and what shows goes into the root.
ListRow emptyRow(engine::TableView* table, long index);
