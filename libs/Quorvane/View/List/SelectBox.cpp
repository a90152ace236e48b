/*
 * Stacks text buttons in a column and keeps one of them black, the others gray. A tap goes through
 * selected, which recolours the column with show and then passes the text to the callback. The row
 * order and the chosen button are settled once, in init.
 */
#include "libs/Quorvane/View/List/SelectBox.h"

#include "libs/Quorvane/View/Button.h"
#include "platform/engine/base/Make.h"

#include <algorithm>
#include <cstdlib>

namespace Quorvane {

namespace {

constexpr float kRowHeight = 45, kTextSize = 36;
const engine::Color3B kGray(166, 166, 166), kBlack(0, 0, 0);

}  // namespace

SelectBox* SelectBox::create(const std::vector<std::string>& items,
                             std::function<void(std::string)> callback) {
    return engine::make<SelectBox>(items, std::move(callback));
}

SelectBox::SelectBox() = default;
SelectBox::~SelectBox() = default;

bool SelectBox::init() {
    std::abort();
}

bool SelectBox::init(const std::vector<std::string>& items, std::function<void(std::string)> call) {
    if (!Node::init()) return false;
    callback = std::move(call);
    Size size;
    float y = kRowHeight / 2;
    // Since y grows upward, the rows are built from the last item to the first, and each goes to
    // the front of the list. Three items get y 112.5, 67.5 and 22.5 from the top, and buttons ends
    // up in the order of items.
    for (auto item = items.rbegin(); item != items.rend(); ++item, y += kRowHeight) {
        Button* button = Button::create();
        button->setText(*item, kTextSize);
        button->setPosition(0, y);
        button->setTarget(this, static_cast<Button::Handler>(&SelectBox::selected));
        button->setSwallowsTouches(false);
        addChild(button);
        buttons.insert(0, button);
        size.width = std::max(size.width, button->getContentSize().width);
        size.height += std::max(kRowHeight, button->getContentSize().height);
    }
    // Centring waits until here because the widest button is known only after the loop.
    for (Button* button : buttons) button->setPositionX(size.width / 2);
    // The first row is chosen through show, so the callback stays silent during setup.
    if (!buttons.empty()) show(buttons.front());
    setContentSize(size);
    setAnchorPoint(Vec2(0.5f, 0.5f));
    return true;
}

void SelectBox::show(Button* button) {
    chosen = button;
    for (Button* each : buttons) each->setTextColor(each == button ? kBlack : kGray);
}

void SelectBox::selected(Ref* sender) {
    // The choice changes before the callback runs, so getSelectedItem already gives the new text
    // there.
    show(static_cast<Button*>(sender));
    if (callback) callback(chosen->getText());
}

void SelectBox::selectByText(const std::string& text) {
    for (Button* button : buttons) button->setTextColor(kGray);
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        if (buttons[i]->getText() != text) continue;
        chosen = buttons[i];
        chosen->setTextColor(kBlack);
        if (callback) callback(text);
    }
}

std::string SelectBox::getSelectedItem() const {
    return chosen ? chosen->getText() : "";
}

}  // namespace Quorvane
