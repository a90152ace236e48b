/*
 * Turns touches on a table into taps on its rows. A touch that begins on a row presses it, and
 * moving, ending or cancelling the touch lets it go. onTap is called only when the touch ends on
 * the row that is still pressed.
 */
#include "Classes/debug/TapTable.h"

#include "platform/engine/event/Touch.h"

bool TapTable::onTouchBegan(Touch* touch, Event* event) {
    if (!TableView::onTouchBegan(touch, event)) return false;
    pressed = rowAt(touch);
    if (pressed) pressed->setPressed(true);
    return true;
}

void TapTable::onTouchMoved(Touch* touch, Event* event) {
    TableView::onTouchMoved(touch, event);
    if (isTouchMoved()) letGo();
}

void TapTable::onTouchEnded(Touch* touch, Event* event) {
    // Taken before letGo clears the member; it also keeps the row alive while the table handles
    // the end of the touch.
    RefPtr<TapTableCell> row = pressed;
    letGo();
    TableView::onTouchEnded(touch, event);
    if (row && row == rowAt(touch) && onTap) onTap(row->getIndex());
}

void TapTable::onTouchCancelled(Touch* touch, Event* event) {
    letGo();
    TableView::onTouchCancelled(touch, event);
}

TapTableCell* TapTable::rowAt(Touch* touch) {
    // The cast is unchecked, so the data source must hand out TapTableCell rows only.
    return static_cast<TapTableCell*>(
        cellAtIndex(indexFromOffset(getContainer()->convertToNodeSpace(touch->getLocation()))));
}

void TapTable::letGo() {
    if (pressed) pressed->setPressed(false);
    pressed = nullptr;
}
