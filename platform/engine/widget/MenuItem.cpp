/*
 * Gives menu items their callback and their look. A state change goes to the base class first and
 * then to the look: the label variant changes opacity, the image variant picks one of up to three
 * child nodes. The label variant also copies its label's size whenever its own is asked for,
 * because touches are tested against the item's size.
 */
#include "platform/engine/widget/MenuItem.h"

#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

namespace engine {

namespace {

// Takes the concrete type, so each create gets its own class back without a cast.
template <class T>
T* start(T* item, MenuItem::Callback callback) {
    item->initWithCallback(std::move(callback));
    item->autorelease();
    return item;
}

}  // namespace

MenuItem* MenuItem::create(Callback callback) {
    return start(new MenuItem(), std::move(callback));
}

MenuItem::MenuItem() = default;

bool MenuItem::initWithCallback(Callback value) {
    callback = std::move(value);
    setAnchorPoint(Vec2(0.5f, 0.5f));
    return init();
}

void MenuItem::activate() {
    if (!enabled) return;
    // The callback may remove the item or replace its callback, so both the item and a copy of the
    // callback are kept until the call returns.
    RefPtr<MenuItem> keep = this;
    Callback call = callback;
    if (call) call(this);
}

MenuItemLabel* MenuItemLabel::create(Label* label, Callback callback) {
    MenuItemLabel* item = start(new MenuItemLabel(), std::move(callback));
    item->label = label;
    if (!label) return item;
    label->setAnchorPoint(Vec2());
    label->setPosition(Vec2());
    item->addChild(label);
    // Called for its side effect: it stores the label's size in the item.
    item->getContentSize();
    return item;
}

void MenuItemLabel::setString(const std::string& text) {
    if (label) label->setString(text);
    getContentSize();
}

// Also where the anchor lies depends on the size, so the item's own one follows the label's.
Size MenuItemLabel::getContentSize() const {
    Size size = label ? label->getContentSize() : Size();
    // The qualified call reads the stored size; an unqualified one would call this method again
    // without end. Storing happens only on a difference.
    if (size != Node::getContentSize()) const_cast<MenuItemLabel*>(this)->setContentSize(size);
    return size;
}

void MenuItemLabel::selected() {
    MenuItem::selected();
    if (label) label->setOpacity(160);
}

void MenuItemLabel::unselected() {
    MenuItem::unselected();
    // An item disabled while pressed must return to 100, not to full opacity.
    if (label) label->setOpacity(enabled ? 255 : 100);
}

void MenuItemLabel::setEnabled(bool on) {
    MenuItem::setEnabled(on);
    if (label) label->setOpacity(on ? 255 : 100);
}

void MenuItemLabel::visit() {
    // The label may have been changed directly, so the size is matched again before drawing.
    getContentSize();
    MenuItem::visit();
}

MenuItemImage* MenuItemImage::create() {
    return start(new MenuItemImage(), nullptr);
}

MenuItemImage* MenuItemImage::create(const std::string& normal, const std::string& selected,
                                     const std::string& disabled, Callback callback) {
    MenuItemImage* item = start(new MenuItemImage(), std::move(callback));
    if (!normal.empty()) item->setNormalImage(Sprite::create(normal));
    if (!selected.empty()) item->setSelectedImage(Sprite::create(selected));
    if (!disabled.empty()) item->setDisabledImage(Sprite::create(disabled));
    return item;
}

void MenuItemImage::replace(Node*& image, Node* node) {
    // Setting the same node again must stop here, or it would be removed with cleanup, and perhaps
    // freed, before being added back.
    if (node == image) return;
    if (image) removeChild(image, true);
    // The reference is to the member itself, so showCurrent below already sees the new node; null
    // just empties the slot.
    image = node;
    if (node) {
        node->setAnchorPoint(Vec2());
        node->setPosition(Vec2());
        addChild(node);
    }
    showCurrent();
}

void MenuItemImage::setNormalImage(Node* node) {
    // Only the normal image sets the item's size, and with it the touch area. Null leaves the old
    // size.
    if (node) setContentSize(node->getContentSize());
    replace(normalImage, node);
}

void MenuItemImage::setSelectedImage(Node* node) {
    replace(selectedImage, node);
}

void MenuItemImage::setDisabledImage(Node* node) {
    replace(disabledImage, node);
}

void MenuItemImage::showCurrent() {
    // A missing image falls through to the next choice: a disabled item without a disabled image
    // shows the selected one if it is selected, otherwise the normal one.
    Node* shown = !enabled && disabledImage        ? disabledImage
                  : isSelectedNow && selectedImage ? selectedImage
                                                   : normalImage;
    for (Node* image : {normalImage, selectedImage, disabledImage}) {
        if (image) image->setVisible(image == shown);
    }
}

void MenuItemImage::selected() {
    MenuItem::selected();
    showCurrent();
}

void MenuItemImage::unselected() {
    MenuItem::unselected();
    showCurrent();
}

void MenuItemImage::setEnabled(bool on) {
    MenuItem::setEnabled(on);
    showCurrent();
}

}  // namespace engine
