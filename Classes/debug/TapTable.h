#pragma once

#include "platform/engine/widget/TableView.h"

#include <functional>

class TapTableCell : public engine::TableViewCell {
public:
    virtual void setPressed(bool on) {}
};

// The engine's plain table knows no taps: this one hands them on, for debug scenes.
class TapTable : public engine::TableView {
public:
    std::function<void(long)> onTap;

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;

private:
    TapTableCell* rowAt(Touch* touch);
    void letGo();

    RefPtr<TapTableCell> pressed;
};
