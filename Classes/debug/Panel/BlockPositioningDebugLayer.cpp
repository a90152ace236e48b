/*
 * Edits one panel kind at a time and posts a message that asks the board to change one panel or
 * all of them. The chosen kind decides which numbers, attributes, options and unit thumbnails are
 * offered, and its index also selects what goes into the message, so the table of kinds and that
 * switch must keep the same order. Each of the two numbers lives in a text field and on a slider:
 * changes of the slider are written to the field, and the field is what gets sent. A tap on the
 * board supplies the position, while the button for all panels sends a zero position and an extra
 * flag. The layer stands raised above the board while it is open and is lowered again when it
 * closes.
 */
#include "Classes/debug/Panel/BlockPositioningDebugLayer.h"

#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/View/Party/UnitThumbnail.h"
#include "Classes/View/Dialog/SelectorDialogLayer.h"
#include "Classes/debug/DebugSetting.h"
#include "Classes/debug/Panel/PanelMessage.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/text/Label.h"
#include "platform/engine/widget/Menu.h"
#include "platform/engine/widget/Slider.h"

#include <cstdlib>

using Drelm::Framework::CCBI::CCBManager;
using engine::Label;
using engine::Slider;

namespace {

// Tags from 100 and from 200 carry an index: 102 is the third attribute button, 203 the fourth
// option. New single buttons have to stay below 100.
enum Tag {
    kBack = 17,
    kAll = 18,
    kPrevious = 19,
    kNext = 20,
    kMore1 = 21,
    kLess1 = 22,
    kMore2 = 23,
    kLess2 = 24,
    kMenu = 25,
    kAttributes = 100,
    kOptions = 200,
};

constexpr float kTextSize = 30;
// Marks attributes that aren't chosen and options that are off; white marks the others.
const engine::Color4B kGrey(100, 100, 100, 255);

// A maximum of 0 means the kind doesn't use this number: the caption is shown, but the slider gets
// no range. A range in use therefore needs a maximum other than 0.
struct Range {
    const char* caption = "特になし";
    float minimum = 0, maximum = 0, start = 0;
};
// The options are either empty or one caption for each option button, in the order of the bits
// they stand for.
struct Kind {
    const char* name;
    Range first, second;
    bool hasAttribute;
    std::vector<std::string> options = {};
};
// Built at the first call and kept for good, so references and name pointers taken from it stay
// valid. The index of a row is stored in menuIndex and chosen by number in changeTargetBlock(): a
// row inserted in the middle would shift the meaning of those behind it.
const std::vector<Kind>& kinds() {
    static const std::vector<Kind> kinds = {
        {"クラッシュパネル", {"大きさ(6-46)", 6, 46, 6}, {"ユニット(1-4)", 1, 4, 1}, false},
        {"ボム", {"大きさ", 6, 46, 12}, {}, true},
        {"カラーブレイクパネル", {}, {}, true},
        {"お邪魔パネル", {}, {}, false},
        {"時限式ダメージパネル", {"残りカウント", 1, 15, 3}, {"ダメージ割合%", 1, 127, 10}, true},
        {"固定時限式ダメージパネル", {"残りカウント", 1, 15, 3}, {"固定ダメージ設定値%", 1, 127, 5}, true},
        {"プロテクトパネル", {}, {}, false},
        {"ダメージパネル", {}, {"ダメージ割合%", 1, 127, 10}, true},
        {"マグネットパネル", {}, {"カウント", 1, 15, 3}, true, {"赤", "緑", "青", "黄", "癒", "逆", "生成"}},
        {"ペイントパネル", {}, {"範囲(0-3)", 0, 3, 2}, true, {"赤", "緑", "青", "黄", "癒", "Ｃ", "邪魔"}},
        {"カウントパネル", {"残りカウント", 1, 127, 5}, {}, true},
        {"ハッキングパネル", {}, {"タップ減少値(1-5)", 1, 5, 1}, true},
        {"ポイズンパネル", {"ダメージ量", 1, 100, 1}, {"ダメージ割合", 1, 15, 2}, true},
        {"ワームパネル", {"残りカウント", 1, 15, 3}, {"ダメージ設定値", 1, 100, 5}, true},
        {"ウイルスパネル", {"ON/OFF", 0, 1, 1}, {"ダメージ割合%", 1, 127, 10}, false},
        {"通常パネル", {}, {}, true}};
    return kinds;
}

// atoi reads leading digits and ignores the rest: "12a" gives 12, and an empty field or plain
// words give 0.
int numberIn(const engine::EditBox* box) {
    return std::atoi(box->getText().c_str());
}

}  // namespace

BlockPositioningDebugLayer::BlockPositioningDebugLayer() {
    // Serial ids are shown on the panels while the editor is open; close() turns the flag off.
    DebugSetting::getInstance()->saveDebugData("ShowSerialId", true);
}

// ---- Its widgets ----

void BlockPositioningDebugLayer::nodeSetting() {
    // The size comes first because the widgets below are placed from the middle of its width, here
    // 320.
    setContentSize({640, 500});
    const float middle = getContentSize().width / 2;
    // A scale of 0 leaves anchor and size as setLabelButton() made them. Otherwise the anchor
    // moves to the centre, so the button grows evenly around its place. The cast relies on
    // setLabelButton() returning a label item.
    auto button = [&](const std::string& text, float x, float y, int tag, float scale = 0) {
        auto* item = static_cast<engine::MenuItemLabel*>(setLabelButton(text, {middle + x, y}, tag));
        if (scale > 0) {
            item->setAnchorPoint({0.5f, 0.5f});
            item->setScale(scale);
        }
        return item;
    };
    button("<<", -250, 400, kPrevious, 1.5f);
    menuButton = button(kinds().front().name, 0, 400, kMenu, 1);
    button(">>", 250, 400, kNext, 1.5f);

    setLabel("属性", kTextSize, {middle - 280, 340});
    const char* attributes[] = {"赤", "緑", "青", "黄", "癒"};
    // The tag is the base plus the index, while attributes themselves count from 1.
    for (std::size_t i = 0; i < attributeButtons.size(); ++i) {
        attributeButtons[i] =
            button(attributes[i], -260 + 60 * static_cast<float>(i), 288, kAttributes + static_cast<int>(i));
    }
    // Colours the buttons to match the attribute already selected, so it has to wait until they
    // exist.
    chooseAttribute(selectedAttribute);
    setLabel("オプション", kTextSize, {middle - 280, 250});
    for (std::size_t i = 0; i < optionButtons.size(); ++i) {
        // A blank caption for now; the chosen kind fills it in or hides the button.
        optionButtons[i] =
            button(" ", -260 + 60 * static_cast<float>(i), 198, kOptions + static_cast<int>(i));
    }
    using Self = BlockPositioningDebugLayer;
    // Each number needs a handler of its own, as the handlers don't look at which slider has sent
    // the event.
    addNumber(subOption1, -120, "大きさ", static_cast<engine::ControlHandler>(&Self::slider1Changed));
    addNumber(subOption2, 190, "ユニット(1-4)", static_cast<engine::ControlHandler>(&Self::slider2Changed));
    button("▲", -20, 145, kMore1, 0.9f);
    button("▼", -20, 100, kLess1, 0.9f);
    button("▲", 290, 145, kMore2, 0.9f);
    button("▼", 290, 100, kLess2, 0.9f);
    button("もどる", -175, 20, kBack);
    button("全パネル変更", 0, 20, kAll);
    // Comes last: it writes to the labels, sliders and buttons created above.
    menuChanger(menuIndex);
}

// Creates the label, field and slider of one number and stores them in it. With x at -120 the
// place is 200: the label ends there, the field begins at 210 and the slider ends at 260.
void BlockPositioningDebugLayer::addNumber(Number& number, float x, const std::string& caption,
                                           engine::ControlHandler changed) {
    const float place = getContentSize().width / 2 + x;
    number.label = setLabel(caption, kTextSize, {place, 130});
    number.label->setAnchorPoint({1, 0});
    number.label->setScale(0.9f);
    number.box = engine::EditBox::create(Size(60, 40), engine::NineSlice::create("Battle/textField.png"));
    number.box->setAnchorPoint(Vec2());
    number.box->setPosition(place + 10, 130);
    number.box->setFont("", 24);
    number.box->setFontColor(engine::Color3B::white);
    number.box->setMaxLength(100);
    number.box->setReturnType(engine::EditBoxReturnType::done);
    // The end of typing is reported to editBoxEditingDidEnd(), which carries the text over to the
    // slider.
    number.box->setDelegate(this);
    addChild(number.box);
    number.slider = Slider::create("extensions/sliderTrack.png", "extensions/sliderProgress.png",
                                   "extensions/sliderThumb.png");
    number.slider->setAnchorPoint({1, 0.5f});
    number.slider->setScale(0.4f, 0.5f);
    number.slider->setPosition(place + 60, 105);
    // The other direction: a moved slider writes its value to the field.
    number.slider->addTarget(this, changed, ControlEvent::valueChanged);
    addChild(number.slider);
}

// Resets what the previous kind left behind, then sets up the new one. An index outside the table
// stops after the reset.
void BlockPositioningDebugLayer::menuChanger(int index) {
    // Seven bits set, so each of the seven options starts switched on.
    optionFlags = 127;
    setOptionLabels({});
    // A number that the new kind doesn't use keeps this empty range.
    for (Number* number : {&subOption1, &subOption2}) setSliderRange(number->slider, 0, 0);
    removeUnitThumbnails();
    if (index < 0 || index >= static_cast<int>(kinds().size())) return;
    const Kind& kind = kinds()[static_cast<std::size_t>(index)];
    auto show = [this](Number& number, const Range& range) {
        number.label->setString(range.caption);
        // Range before value, so that the start already lies within the limits when it is set.
        if (range.maximum == 0) return;
        setSliderRange(number.slider, range.minimum, range.maximum);
        number.slider->setValue(range.start);
    };
    show(subOption1, kind.first);
    show(subOption2, kind.second);
    setVisibleAttribute(kind.hasAttribute);
    if (!kind.options.empty()) setOptionLabels(kind.options);
    // Only the first kind belongs to a unit. This must follow show(), because choosing the first
    // unit also sets the second number.
    if (index == 0) setUnitThumbnails();
}

// An empty list hides the buttons. Otherwise there must be at least as many captions as buttons,
// since they are read by index without a check. White agrees with the flags, which menuChanger()
// has just set to on.
void BlockPositioningDebugLayer::setOptionLabels(const std::vector<std::string>& labels) {
    for (std::size_t i = 0; i < optionButtons.size(); ++i) {
        optionButtons[i]->setVisible(!labels.empty());
        if (labels.empty()) continue;
        optionButtons[i]->setString(labels[i]);
        optionButtons[i]->getLabel()->setTextColor(engine::Color4B::white);
    }
}

void BlockPositioningDebugLayer::setVisibleAttribute(bool visible) {
    for (engine::MenuItemLabel* button : attributeButtons) button->setVisible(visible);
}

void BlockPositioningDebugLayer::chooseAttribute(int attribute) {
    selectedAttribute = attribute;
    for (std::size_t i = 0; i < attributeButtons.size(); ++i) {
        // Attributes count from 1 and buttons from 0, so button 2 lights up for attribute 3.
        const bool isChosen = static_cast<int>(i) + 1 == attribute;
        attributeButtons[i]->getLabel()->setTextColor(isChosen ? engine::Color4B::white : kGrey);
    }
}

// ---- Two numbers, each in a field and on a slider ----

void BlockPositioningDebugLayer::setSliderRange(Slider* slider, float minimum, float maximum) {
    slider->setMinimumValue(minimum);
    slider->setMaximumValue(maximum);
}

void BlockPositioningDebugLayer::slider1Changed(Ref*, ControlEvent) {
    // The cast cuts off the fraction: a slider at 7.9 puts 7 in the field.
    subOption1.box->setText(std::to_string(static_cast<int>(subOption1.slider->getValue())));
}

void BlockPositioningDebugLayer::slider2Changed(Ref*, ControlEvent) {
    subOption2.box->setText(std::to_string(static_cast<int>(subOption2.slider->getValue())));
}

void BlockPositioningDebugLayer::editBoxEditingDidEnd(engine::EditBox* box) {
    // The first two fields are the only ones with this delegate, so whatever isn't the first is
    // the second.
    Number& number = box == subOption1.box ? subOption1 : subOption2;
    number.slider->setValue(static_cast<float>(std::atof(box->getText().c_str())));
}

// Counts from the number in the field and sets the slider; the field follows through the slider's
// change handler. With 12 in the field, a step of -1 asks the slider for 11.
void BlockPositioningDebugLayer::step(Number& number, int by) {
    number.slider->setValue(static_cast<float>(numberIn(number.box) + by));
}

// ---- Taps ----

// The board below gets none: a tap there says where.
bool BlockPositioningDebugLayer::onTouchBegan(Touch* touch, Event*) {
    // Compares in screen coordinates, where the board lies at or below kAboveBoard. Returning true
    // claims the touch in either case, also when it is above the board and asks for nothing.
    if (touch->getLocation().y <= kAboveBoard) changeTargetBlock(CHANGE_TARGET::Point, touch->getLocation());
    return true;
}

void BlockPositioningDebugLayer::didTapButtonCallBack(Ref*, int tag) {
    const int last = static_cast<int>(kinds().size()) - 1;
    // The highest range is tested first, since an option's tag would pass the test for attributes
    // as well.
    if (tag >= kOptions) {
        const int bit = tag - kOptions;
        // Flips a single bit: tag 203 is bit 3, so 127 becomes 119, and a second tap brings 127
        // back. Seven bits fit a signed char without touching its sign.
        optionFlags = static_cast<signed char>(optionFlags ^ (1 << bit));
        const bool on = optionFlags & (1 << bit);
        optionButtons[static_cast<std::size_t>(bit)]->getLabel()->setTextColor(on ? engine::Color4B::white
                                                                                  : kGrey);
        return;
    }
    if (tag >= kAttributes) return chooseAttribute(tag - kAttributes + 1);
    switch (tag) {
        case kBack:
            return close();
        case kAll:
            return changeTargetBlock(CHANGE_TARGET::AllPanels, Vec2());
        case kPrevious:
            // Both directions wrap around: before the first kind comes the last, and after the
            // last the first.
            return choose(menuIndex > 0 ? menuIndex - 1 : last);
        case kNext:
            return choose(menuIndex < last ? menuIndex + 1 : 0);
        case kMore1:
            return step(subOption1, 1);
        case kLess1:
            return step(subOption1, -1);
        case kMore2:
            return step(subOption2, 1);
        case kLess2:
            return step(subOption2, -1);
        case kMenu:
            return openSelector();
        default:
            return;
    }
}

// The index must be valid here, as the name is read before menuChanger() checks it.
void BlockPositioningDebugLayer::choose(int index) {
    menuIndex = index;
    menuButton->setString(kinds()[static_cast<std::size_t>(index)].name);
    menuChanger(index);
}

void BlockPositioningDebugLayer::openSelector() {
    std::vector<std::string> names;
    for (const Kind& kind : kinds()) names.push_back(kind.name);
    // The dialog answers with a name, which has to be turned back into an index. The first equal
    // name wins, so names in the table must be unique; an unknown one leaves the choice as it is.
    SelectorDialogLayer::showOkCancelDialog(names, engine::whileAlive(this, [this](const std::string& name) {
                                                for (std::size_t i = 0; i < kinds().size(); ++i) {
                                                    if (kinds()[i].name == name)
                                                        return choose(static_cast<int>(i));
                                                }
                                            }));
}

void BlockPositioningDebugLayer::close() {
    // Takes back the lift that openPositioning() added, before the main debug layer returns.
    setPosition(getPosition() - Vec2(0, kAboveBoard));
    DebugSetting::getInstance()->saveDebugData("ShowSerialId", false);
    returnMainDebugLayer();
}

// ---- Whose crash panel it is ----

void BlockPositioningDebugLayer::setUnitThumbnails() {
    unitThumbnailMenu = engine::Menu::create();
    unitThumbnailMenu->setPosition(Vec2());
    addChild(unitThumbnailMenu);
    for (Battle::UnitNode* unit : Battle::PartyNode::ofBattle()->getUnitList()) {
        auto* thumbnail = CCBManager::getInstance()->readFile<UILayer>("View/Thumbnail.ccbi");
        if (!thumbnail) return;
        // Taken before the thumbnail is added, so it is the position it will have in the list. The
        // lambda keeps a copy.
        const std::size_t index = unitThumbnails.size();
        Battle::showUnitThumbnail(thumbnail, unit);
        auto* item = engine::MenuItem::create([this, index](Ref*) { chooseUnit(index); });
        item->setContentSize(thumbnail->getContentSize());
        item->addChild(thumbnail);
        // Eighty apart from 240 left of the middle: on a width of 640 the first four stand at 80,
        // 160, 240 and 320.
        item->setPosition(getContentSize().width / 2 - 240 + 80 * static_cast<float>(index), 220);
        item->setScale(0.65f);
        unitThumbnailMenu->addChild(item);
        unitThumbnails.push_back(thumbnail);
    }
    // A unit is chosen from the start, unless the party is empty.
    if (!unitThumbnails.empty()) chooseUnit(0);
}

// The thumbnails hang below the menu's items, so taking the menu away takes them along. List and
// pointer are reset too, or a later call would reach for widgets that are gone. Calling it without
// a menu does no harm.
void BlockPositioningDebugLayer::removeUnitThumbnails() {
    unitThumbnails.clear();
    if (unitThumbnailMenu) unitThumbnailMenu->removeFromParent();
    unitThumbnailMenu = nullptr;
}

// Greys out the others and puts the unit's number, counted from 1, in the second number: index 2
// gives 3. That number is what the message later sends as "unit".
void BlockPositioningDebugLayer::chooseUnit(std::size_t index) {
    for (std::size_t i = 0; i < unitThumbnails.size(); ++i)
        unitThumbnails[i]->setShown("grayout", i != index);
    subOption2.slider->setValue(static_cast<float>(index + 1));
}

// ---- What is asked for ----

void BlockPositioningDebugLayer::changeTargetBlock(CHANGE_TARGET target, Vec2 position) {
    Battle::Message& message = *PanelMessage::create();
    // Read from the fields, not the sliders, and read for each kind, though some leave one or both
    // unused.
    const int first = numberIn(subOption1.box), second = numberIn(subOption2.box);
    auto type = [&](BlockType value) { message.SetValue("block_type", value); };
    auto place = [&] { message.SetValue("position", position); };
    auto attribute = [&] { message.SetValue("attribute", selectedAttribute); };
    // The same number can be passed as an int or as a short, and the name alone doesn't tell
    // which: "count" is an int for a crash panel but a short for the timed ones. Whoever reads the
    // message has to expect the type used here.
    auto whole = [&](const char* name, int value) { message.SetValue(name, value); };
    auto brief = [&](const char* name, int value) { message.SetValue(name, static_cast<short>(value)); };
    auto bomb = [&](BlockType value) {
        type(value);
        place();
        attribute();
        brief("count", first);
        brief("damage", second);
    };
    // The position is still added below for each kind; with this flag it is the zero vector from
    // the button.
    if (target == CHANGE_TARGET::AllPanels) whole("change_all", 1);
    switch (menuIndex) {
        case 0:
            type(BlockType::Bomb), place(), whole("count", first), whole("unit", second);
            break;
        case 1:
            type(BlockType::CrackBomb), whole("count", first), place(), attribute();
            break;
        case 2:
            type(BlockType::ColorBreak), place(), attribute();
            break;
        case 3:
            type(BlockType::Jammer), place();
            break;
        case 4:
            bomb(BlockType::TimeBomb);
            break;
        case 5:
            bomb(BlockType::FixTimeBomb);
            break;
        case 6:
            // Protection, like the virus further down, is a state and not a type: the message has
            // no "block_type".
            whole("frozen_setting", 1), place();
            break;
        case 7:
            type(BlockType::Damage), place(), attribute(), brief("val", second);
            break;
        case 8:
            // The options travel as bits in "val": with just the first and third switched on it is
            // 1 + 4 = 5. The second number goes along as "count".
            type(BlockType::Magnet), place(), brief("val", optionFlags), attribute(), whole("count", second);
            break;
        case 9:
            type(BlockType::Paint), brief("val", optionFlags), place(), attribute(), whole("count", second);
            break;
        case 10:
            type(BlockType::Durable), place(), brief("val", first), attribute();
            break;
        case 11:
            type(BlockType::Hacking), brief("val", second), place(), attribute();
            break;
        case 12:
            type(BlockType::Poison), brief("valList01", first), brief("valList02", second), place(),
                attribute();
            break;
        case 13:
            bomb(BlockType::Worm);
            break;
        case 14:
            whole("virus_setting", 1), place(), whole("enable", first);
            // The field holds a percentage and the message a fraction, so 10 is sent as 0.1. This
            // one is a float, unlike "val" elsewhere.
            message.SetValue("val", static_cast<float>(std::atof(subOption2.box->getText().c_str())) * 0.01f);
            break;
        // The last row of the table, the normal panel, ends up here.
        default:
            type(BlockType::Normal), place(), attribute();
            break;
    }
    PanelMessage::post(&message);
}
