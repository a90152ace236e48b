#pragma once

#include "libs/Quorvane/View/FixedPriorityListener.h"
#include "platform/engine/Names.h"
#include "platform/engine/widget/TableView.h"

#include <functional>

namespace Quorvane {

// The screens' list. A finger that lifts within ten points of where it came down taps the row; one that
// scrolls doesn't. Offsets count from the top.
class TableView : public engine::TableView {
public:
    // The margins are the space before the first cell and after the last one.
    static TableView* create(engine::TableViewDataSource* source, Size view, Node* container = nullptr,
                             float topMargin = 0, float bottomMargin = 0);

    TableView();
    ~TableView() override;
    using engine::TableView::init;
    bool init(engine::TableViewDataSource* source, Size view, Node* container, float topMargin,
              float bottomMargin);

    // Takes touches there too, without swallowing them; 0 removes it.
    void setFixedPriority(int priority);

    void setScrolledCallback(std::function<void()> callback) { scrolled = std::move(callback); }
    // The finger loses hold of the content, which glides on and settles.
    void cancelScrolling();
    // The content stops where it is.
    void cancelInertia();

    // 0 shows the top; y grows on the way down. Kept within the content.
    Vec2 getGLContentOffset() const;
    virtual void setGLContentOffset(Vec2 offset, bool animated = false);
    void scrollTo(long index);

    // Back at its start; a press under way ends.
    void reloadData() override;
    // The same, staying where it is.
    void updateContents();
    // The same, keeping its distance from the top: a list that grows while its top is on show stays there.
    void updateContentsFromTop();
    // Asks for the cells on show again, in place. A press under way goes on.
    void updateAllUsedCells();

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;
    void onExit() override;
    void scrollViewDidScroll(engine::ScrollView* view) override;
    void _updateContentSize() override;

protected:
    // Press feedback: before the delegate hears of it. `cancelled`: the touch was no tap.
    virtual void _beforeTableCellHighlight(TableView* table, engine::TableViewCell* cell) {}
    virtual void _beforeTableCellUnhighlight(TableView* table, engine::TableViewCell* cell, bool cancelled) {}

    // What a finger there presses, or null.
    virtual engine::TableViewCell* cellAt(Vec2 inContainer);
    virtual bool ccTableViewTouchBegan(Touch* touch, Event* event);
    virtual void ccTableViewTouchMoved(Touch* touch, Event* event);
    virtual void ccTableViewTouchEnded(Touch* touch, Event* event);
    virtual void ccTableViewTouchCancelled(Touch* touch, Event* event);

    void _updateCellPositions() override;
    void beginPress(engine::TableViewCell* cell);
    void endPress(bool cancelled);
    // A cell out of sight may soon show another row.
    void endPressOutOfSight();

    float topMargin = 0;
    float headerOffset = 0;  // more space before the first cell, for a search box
    float bottomMargin = 0;

private:
    RefPtr<Touch> pendingTouch;
    FixedPriorityListener ahead;
    std::function<void()> scrolled;
};

}  // namespace Quorvane
