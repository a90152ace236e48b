#pragma once

#include "Classes/View/Widget/List/ResponsiveTableView.h"

// A list on a wheel: the row in the middle is shown at full size, those further away shrink and close up, and
// a fling ends with a row in its place. Its delegate may hear which row that is.
class RevolverScrollView : public ResponsiveTableView {
public:
    struct RevolverScrollViewDalegate : engine::TableViewDelegate {
        virtual void onCenterCellChanged(int index) {}
    };

    // The margins let the first and the last row reach the middle.
    static RevolverScrollView* create(engine::TableViewDataSource* source, engine::Size view,
                                      engine::Node* container, float topMargin, float bottomMargin);

    // Brings a row into its place.
    void setIndex(long index, bool animated);
    // Off: an ordinary list, which still tells of its middle row.
    void setIsRevolver(bool on);
    void updateCellToRevolver();
    // Of a row about its middle, when its picture is lower than the row: what a finger can hit.
    void setDrawnHeight(float height) { drawnHeight = height; }
    // After a fling, which moved so fast at last: to the nearest row, in its direction.
    void stopCenterCell(float speed);

    void reloadData() override;
    void onEnter() override;
    void onExit() override;
    void scrollViewDidScroll(engine::ScrollView* view) override;

protected:
    void decelerate(float seconds) override;
    void ccTableViewTouchMoved(engine::Touch* touch, engine::Event* event) override;
    void ccTableViewTouchEnded(engine::Touch* touch, engine::Event* event) override;
    engine::TableViewCell* cellAt(engine::Vec2 inContainer) override;
    void bringIntoSight(long index) override { setIndex(index, false); }
    std::pair<long, long> cellsInView() override;
    void placeCell(long index, engine::TableViewCell* cell) override;

private:
    bool placeOnWheel(engine::TableViewCell* cell);
    void reportCenter(long index);
    long lastIndex() { return cellCount() - 1; }

    long centerIndex = -1;
    long selectedIndex = -1;  // tapped, and not left since
    float drawnHeight = 0;
    bool isRevolver = true;
};
