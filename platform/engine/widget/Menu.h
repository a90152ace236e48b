#pragma once

#include "platform/engine/node/Layer.h"
#include "platform/engine/widget/MenuItem.h"

namespace engine {

// Stands where it is put. Claims and swallows a touch on an enabled, visible item, later items first.
class Menu : public Layer {
public:
    static Menu* create();
    static Menu* create(const Vector<MenuItem*>& items);
    Menu();
    ~Menu() override;
    bool init() override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;
    void onExit() override;

private:
    MenuItem* itemAt(Touch* touch) const;

    RefPtr<MenuItem> pressedItem;
};

}  // namespace engine
