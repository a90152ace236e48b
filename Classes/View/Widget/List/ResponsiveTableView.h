#pragma once

#include "Classes/View/Widget/List/ResponsiveTable.h"
#include "Classes/View/Widget/List/SearchableTable.h"

// The game's list. `listRow` makes its rows.
class ResponsiveTableView : public SearchableTable<ResponsiveTable<Quorvane::TableView>> {
public:
    // The margins are the space before the first row and after the last one.
    static ResponsiveTableView* create(engine::TableViewDataSource* source, engine::Size view,
                                       engine::Node* container = nullptr, float topMargin = 0,
                                       float bottomMargin = 0);
    static ResponsiveTableView* createWithSearch(engine::TableViewDataSource* source, engine::Size view,
                                                 engine::Node* container = nullptr, float topMargin = 0,
                                                 float bottomMargin = 0);

protected:
    engine::Vec2 rootPlace(engine::Size row) const override;
    // Beside a row that is narrower than the list nothing is pressed.
    engine::TableViewCell* cellAt(engine::Vec2 inContainer) override;
};
