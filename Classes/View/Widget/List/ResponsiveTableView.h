#pragma once

#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "libs/Quorvane/View/List/TableView.h"

// The game's list: its first row stands at the top, and `listRow` makes its rows.
class ResponsiveTableView : public Quorvane::TableView, public ResponsiveTable {
public:
    using ResponsiveRootNode = ::ResponsiveRootNode;

    // The margins are the space before the first row and after the last one.
    static ResponsiveTableView* create(engine::TableViewDataSource* source, Size view,
                                       Node* container = nullptr, float topMargin = 0,
                                       float bottomMargin = 0);

    ResponsiveRootNode* createResponsiveRoot(engine::TableViewCell* cell, long index) override;
    ResponsiveRootNode* updateResponsiveRoot(engine::TableViewCell* cell, long index) override;

private:
    void placeRoot(ResponsiveRootNode* root, long index);
};
