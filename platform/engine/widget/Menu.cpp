/*
 * Follows one touch at a time over a menu's items. The item found at the start is held in
 * pressedItem, looks selected while the finger is over it, and is activated only if the finger is
 * lifted there. Cancelling or leaving the scene lets it go without activation.
 */
#include "platform/engine/widget/Menu.h"

#include "platform/engine/event/Touch.h"
#include "platform/engine/widget/MenuItem.h"
#include "platform/engine/widget/Sight.h"

namespace engine {

Menu* Menu::create() {
    return create(Vector<MenuItem*>());
}

Menu* Menu::create(const Vector<MenuItem*>& items) {
    auto* menu = new Menu();
    menu->init();
    menu->autorelease();
    for (MenuItem* item : items) menu->addChild(item);
    return menu;
}

Menu::Menu() = default;
Menu::~Menu() = default;

bool Menu::init() {
    if (!Layer::init()) return false;
    setTouchMode(TouchMode::oneByOne);
    setTouchEnabled(true);
    return true;
}

MenuItem* Menu::itemAt(Touch* touch) const {
    if (!touch || !isVisibleToRoot(this) || !isInSight(this, touch->getLocation())) return nullptr;
    const Vector<Node*>& children = getChildren();
    // Counts down to 1 and reads i - 1, since an unsigned index can't go below 0; an empty menu
    // skips the loop.
    for (std::size_t i = children.size(); i > 0; --i) {
        auto* item = dynamic_cast<MenuItem*>(children[i - 1]);
        if (!item || !item->isEnabled() || !item->isVisible()) continue;
        Rect area({}, item->getContentSize());
        if (area.containsPoint(item->convertToNodeSpace(touch->getLocation()))) return item;
    }
    return nullptr;
}

bool Menu::onTouchBegan(Touch* touch, Event*) {
    // A second finger is refused while an item is pressed.
    if (pressedItem) return false;
    pressedItem = itemAt(touch);
    if (pressedItem) pressedItem->selected();
    return pressedItem;
}

void Menu::onTouchMoved(Touch* touch, Event*) {
    if (!pressedItem) return;
    bool over = itemAt(touch) == pressedItem;
    if (over && !pressedItem->isSelected()) pressedItem->selected();
    if (!over && pressedItem->isSelected()) pressedItem->unselected();
}

void Menu::onTouchEnded(Touch* touch, Event*) {
    // Cleared before the callback runs, so an onExit caused by it finds nothing pressed; the local
    // reference keeps the item alive.
    RefPtr<MenuItem> item = std::exchange(pressedItem, nullptr);
    if (!item) return;
    bool over = itemAt(touch) == item;
    // The item goes back to its normal look before its callback runs.
    if (item->isSelected()) item->unselected();
    if (over) item->activate();
}

void Menu::onTouchCancelled(Touch*, Event*) {
    RefPtr<MenuItem> item = std::exchange(pressedItem, nullptr);
    if (item && item->isSelected()) item->unselected();
}

void Menu::onExit() {
    onTouchCancelled(nullptr, nullptr);
    Layer::onExit();
}

}  // namespace engine
