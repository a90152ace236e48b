/*
 * Shows a small window with a level box, two step buttons and OK. Steps and typed text both end in
 * set, which stores the level, rewrites the box and reports through onChangeLv. The range is
 * checked before that, by each caller in its own way: a step beyond the ends is ignored, a typed
 * number is clamped. The layer knows nothing of what a level means, and its opener sets the
 * callbacks after create.
 */
#include "Classes/debug/Character/LvSettingLayer.h"

#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/text/Label.h"
#include "platform/engine/widget/Menu.h"

#include <algorithm>
#include <cstdlib>

using engine::Label;

namespace Battle {

bool LvSettingLayer::init(int level, int most) {
    constexpr float kWidth = 500, kHeight = 125, kMiddle = kHeight / 2 + 20;
    constexpr int kLongest = 30;
    if (!initWithColor({255, 255, 255, 210}, kWidth, kHeight)) return false;
    currentLevel = level;
    maxLevel = most;
    auto* menu = engine::Menu::create();
    menu->setPosition(Vec2());
    addChild(menu);
    using Tapped = void (LvSettingLayer::*)(Ref * sender);
    // The step travels as the item's tag, so one handler serves both directions. OK leaves it at 0
    // and doesn't read it.
    auto addButton = [this, menu](const std::string& text, Vec2 place, Tapped tapped, int step = 0) {
        auto* label = Label::createWithSystemFont(text, "arial", 40);
        label->setColor(engine::Color3B::black);
        auto* item =
            engine::MenuItemLabel::create(label, [this, tapped](Ref* sender) { (this->*tapped)(sender); });
        item->setTag(step);
        item->setPosition(place);
        menu->addChild(item);
    };
    addButton("1 <<", {kWidth * 0.25f, kMiddle}, &LvSettingLayer::didTapChengeButton, -1);
    addButton(">> " + std::to_string(maxLevel), {kWidth * 0.75f, kMiddle},
              &LvSettingLayer::didTapChengeButton, 1);
    addButton("OK", {kWidth / 2, 20}, &LvSettingLayer::didTapOkButton);
    auto* title = Label::createWithSystemFont("レベル設定", "arial", 20);
    title->setColor(engine::Color3B::black);
    title->setAnchorPoint(Vec2(0, 1));
    title->setPosition(0, kHeight);
    addChild(title);
    levelEditBox = engine::EditBox::create(Size(100, 42), engine::NineSlice::create("Battle/textField.png"));
    // Without the delegate, typed text would never reach editBoxReturn and so wouldn't count.
    levelEditBox->setDelegate(this);
    levelEditBox->setPosition(kWidth / 2, kMiddle);
    levelEditBox->setFontColor(engine::Color3B::white);
    levelEditBox->setMaxLength(kLongest);
    levelEditBox->setReturnType(engine::EditBoxReturnType::done);
    levelEditBox->setInputMode(engine::EditBoxInputMode::numeric);
    // Set directly and not through set, so opening the window reports no change and leaves the
    // opener's values alone.
    levelEditBox->setText(std::to_string(currentLevel));
    addChild(levelEditBox);
    return true;
}

void LvSettingLayer::didTapChengeButton(Ref* sender) {
    // The labels name the ends of the range, but a tap moves by one: from level 5 the left button
    // leads to 4, the right one to 6.
    const int level = currentLevel + static_cast<Node*>(sender)->getTag();
    if (level >= 1 && level <= maxLevel) set(level);
}

// With 99 levels, "250" becomes 99, while "0" or text without a leading number becomes 1. The
// lower bound is applied last, so a maximum of 0 still gives 1, and the receiver has to cope with
// a level that has no data.
void LvSettingLayer::editBoxReturn(engine::EditBox* box) {
    set(std::max(std::min(std::atoi(box->getText().c_str()), maxLevel), 1));
}

void LvSettingLayer::set(int level) {
    currentLevel = level;
    levelEditBox->setText(std::to_string(level));
    if (onChangeLv) onChangeLv(level);
}

void LvSettingLayer::didTapOkButton(Ref*) {
    // The opener is told first, since the layer may be destroyed once it leaves its parent.
    // Nothing may use its members after that.
    if (onClose) onClose();
    removeFromParent();
}

}  // namespace Battle
