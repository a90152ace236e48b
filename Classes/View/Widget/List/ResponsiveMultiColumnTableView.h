#pragma once

#include "Classes/View/Widget/List/ResponsiveTable.h"

// A grid whose rows stand in the middle of the view. It knows no long press.
class ResponsiveMultiColumnTableView : public ResponsiveTable<Quorvane::CCMultiColumnTableView> {
public:
    static ResponsiveMultiColumnTableView* create(engine::TableViewDataSource* source, engine::Size view,
                                                  engine::Node* container = nullptr, float topMargin = 0,
                                                  float bottomMargin = 0);
    ResponsiveMultiColumnTableView() {
        centerRows = true;
        knowsLongPress = false;
    }
};
