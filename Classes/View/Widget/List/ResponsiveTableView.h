#pragma once

#include "Classes/View/Widget/List/ResponsiveTable.h"
#include "Classes/View/Widget/List/SearchableTable.h"

#include <functional>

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

    // Brings a row into sight and lets only that one be tapped, without scrolling, until the tap has been
    // told to the delegate, or somebody calls `endGuide`. For `GuidedTap`.
    void guideTo(long index, std::function<void()> tapped);
    void endGuide();

protected:
    engine::Vec2 rootPlace(engine::Size row) const override;
    // Beside a row that is narrower than the list nothing is pressed.
    engine::TableViewCell* cellAt(engine::Vec2 inContainer) override;
    bool isAllowed(const engine::TableViewCell* cell) const;
    virtual void bringIntoSight(long index) { scrollTo(index); }
    void ccTableViewTouchMoved(engine::Touch* touch, engine::Event* event) override;
    void ccTableViewTouchEnded(engine::Touch* touch, engine::Event* event) override;

private:
    long onlyIndex = -1;
    std::function<void()> onlyTapped;
};
