#pragma once

#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "libs/Quorvane/View/List/SimpleThumbnailTableView.h"

#include <functional>

namespace engine {
class CustomEventListener;
}

// What data sources ask of every responsive table. `listRow` does it for them.
class ResponsiveRows {
public:
    virtual ~ResponsiveRows() = default;

    // For a new cell.
    virtual ResponsiveRootNode* createResponsiveRoot(engine::TableViewCell* cell, long index) = 0;
    // For one that is used again: its root at rest, scale 1, in its place, nothing running on it. For another
    // row it is enabled again. Null when the cell has none.
    virtual ResponsiveRootNode* updateResponsiveRoot(engine::TableViewCell* cell, long index) = 0;

    // For `GuidedTap`: brings a row into sight and lets only that one be tapped, without scrolling, until the
    // tap has been told to the delegate, or somebody calls `endGuide`. -1: any row, and the list scrolls. A
    // long press is a tap meanwhile.
    virtual void guideTo(long index, std::function<void()> tapped) = 0;
    virtual void endGuide() = 0;
};

// A table whose rows glow under the finger and sound when they are tapped; scrolling sounds, too. The back
// key, a swipe and a change of screens end a press. Its first row stands at the top.
template <class Table>
class ResponsiveTable : public Table, public ResponsiveRows {
public:
    using ResponsiveRootNode = ::ResponsiveRootNode;

    ResponsiveTable();
    ~ResponsiveTable() override;

    ResponsiveRootNode* createResponsiveRoot(engine::TableViewCell* cell, long index) override;
    ResponsiveRootNode* updateResponsiveRoot(engine::TableViewCell* cell, long index) override;

    void guideTo(long index, std::function<void()> tapped) override;
    void endGuide() override;

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(engine::Touch* touch, engine::Event* event) override;
    void onTouchEnded(engine::Touch* touch, engine::Event* event) override;
    void scrollViewDidScroll(engine::ScrollView* view) override;

protected:
    static ResponsiveRootNode* rootOf(engine::TableViewCell* cell);  // null when the cell has none
    // The middle of the root in its cell.
    virtual engine::Vec2 rootPlace(engine::Size row) const { return engine::Vec2(row) * 0.5f; }
    void _beforeTableCellHighlight(Quorvane::TableView* table, engine::TableViewCell* cell) override;
    void _beforeTableCellUnhighlight(Quorvane::TableView* table, engine::TableViewCell* cell,
                                     bool cancelled) override;
    engine::TableViewCell* cellAt(engine::Vec2 inContainer) override;
    void ccTableViewTouchMoved(engine::Touch* touch, engine::Event* event) override;
    bool isAllowed(const engine::TableViewCell* cell) const;
    virtual void bringIntoSight(long index) { this->scrollTo(index); }

private:
    void placeRoot(ResponsiveRootNode* root, long index);

    int scrollCount = 0;  // since the finger came down
    long onlyIndex = -1;
    std::function<void()> onlyTapped;
    engine::RefPtr<engine::CustomEventListener> cancelListener, transitionListener;
};

extern template class ResponsiveTable<Quorvane::TableView>;
extern template class ResponsiveTable<Quorvane::CCMultiColumnTableView>;
extern template class ResponsiveTable<Quorvane::SimpleThumbnailTableView>;
