#pragma once

#include "libs/Quorvane/View/List/TableView.h"

namespace Quorvane {

class CCMultiColumnTableView;

struct CCMultiColumnTableViewDelegate : engine::TableViewDelegate {
    virtual void tableCellTapped(CCMultiColumnTableView* table, engine::TableViewCell* cell) = 0;
    // Held for half a second; letting go then says nothing more.
    virtual void tableCellLongTapped(CCMultiColumnTableView* table, engine::TableViewCell* cell) = 0;
};

// A grid: cells of any size flow from left to right into rows. A horizontal table fills columns downwards.
class CCMultiColumnTableView : public TableView {
public:
    static CCMultiColumnTableView* create(engine::TableViewDataSource* source, Size view,
                                          Node* container = nullptr, float topMargin = 0,
                                          float bottomMargin = 0);

    using engine::TableView::init;
    bool init(engine::TableViewDataSource* source, Size view, Node* container, float topMargin,
              float bottomMargin);

    void setColCount(unsigned count) { colCount = count; }  // the layout doesn't need it

    // Off, a cell that is held and let go was tapped.
    void setLongPressEnabled(bool on) { longPressEnabled = on; }

    // The last cell that begins before this point of the container; -1 for none.
    long endIndexForOffset(Vec2 point);  // nobody calls it yet

    // A reload stays where it is, within the new content.
    void _updateContentSize() override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;
    void scrollViewDidScroll(engine::ScrollView* view) override;

protected:
    void _updateCellPositions() override;  // one a row: its start
    long searchIndex(Vec2 distance) override;
    Vec2 offsetOfIndex(long index) override;
    std::pair<long, long> cellsInView() override;

    bool centerRows = false;
    bool knowsLongPress = true;  // without, `tableCellTouched` tells of every tap

private:
    long cellsBefore(float distance) const;
    void tapTouchedCell(Touch* touch);
    void longPressed(float delay);
    void stopLongPress();

    float longPressDelay = 0.5f;
    bool longPressPending = false, longPressEnabled = true;
    unsigned colCount = 1;
    std::vector<Rect> cellRects;  // distances from the start edges
};

}  // namespace Quorvane
