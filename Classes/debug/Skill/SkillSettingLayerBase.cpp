/*
 * Gives the skill panels their common frame: a white layer with "OK" and "Cancel", helpers that
 * make its widgets, and a skill text shown as rows of key and value. showSkillText() splits a text
 * into rows with an edit box each, and getEditedText() joins what the boxes hold into a text
 * again. paramRows links the two and points at boxes inside the current scroll view, so both are
 * replaced together.
 */
#include "Classes/debug/Skill/SkillSettingLayerBase.h"

#include "Classes/Battle/Common/Skill/SkillNodeBase.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/View/Widget/Button/ToggleButton.h"
#include "Classes/debug/Skill/SkillTextRows.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/text/Label.h"
#include "platform/engine/widget/EditBox.h"
#include "platform/engine/widget/Menu.h"

#include <utility>

using engine::EditBox;
using engine::Label;

namespace Battle {
namespace {

const Vec2 kLeftMiddle(0, 0.5f);

}  // namespace

bool SkillSettingLayerBase::init(SkillNodeBase* skill) {
    constexpr float kButtonY = 50, kAside = 100, kFontSize = 30;
    // Keeps the two buttons above whatever a derived panel adds with a lower order.
    constexpr int kOnTop = 500;
    if (!initWithColor(engine::Color4B::white, kWidth, kHeight)) return false;
    skillNode = skill;
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    addChild(makeLabelMenu(makeLabel("OK", {}, kFontSize), {kWidth / 2 + kAside, kButtonY}, [this] { ok(); }),
             kOnTop);
    addChild(makeLabelMenu(makeLabel("Cancel", {}, kFontSize), {kWidth / 2 - kAside, kButtonY},
                           [this] { cancel(); }),
             kOnTop);
    return true;
}

void SkillSettingLayerBase::close() {
    // Called while the panel still exists: removal may free it, and closeCallBack with it.
    if (closeCallBack) closeCallBack();
    removeFromParent();
}

// The panel holds a bare pointer, and the skill may leave the battle while the panel is open. So
// the battle is asked each time; the result is null if there is no battle or it no longer has the
// node. Callers must be ready for null.
SkillNodeBase* SkillSettingLayerBase::getSkill() const {
    auto* battle = BattleManager::getInstance();
    return battle && battle->ContainsNode(skillNode) ? skillNode : nullptr;
}

Label* SkillSettingLayerBase::makeLabel(const std::string& text, Vec2 place, float fontSize) {
    auto* label = Label::createWithSystemFont(text, "arial", fontSize);
    label->setColor(engine::Color3B::black);
    // Labels, edit boxes and toggle buttons share this anchor, so a place means the left edge at
    // half height, and things given the same y line up.
    label->setAnchorPoint(kLeftMiddle);
    label->setPosition(place);
    return label;
}

EditBox* SkillSettingLayerBase::makeEditBox(const std::string& text, Vec2 place, Size size) {
    auto* box = EditBox::create(size, engine::NineSlice::create("Battle/textField.png"));
    box->setAnchorPoint(kLeftMiddle);
    box->setPosition(place);
    // The font follows the box: a height of 35 gives 21.
    box->setFont("", size.height * 0.6f);
    box->setFontColor(engine::Color3B::white);
    box->setInputMode(engine::EditBoxInputMode::singleLine);
    box->setReturnType(engine::EditBoxReturnType::done);
    box->setText(text);
    return box;
}

engine::Menu* SkillSettingLayerBase::makeLabelMenu(Label* label, Vec2 place, std::function<void()> tapped) {
    auto* item = engine::MenuItemLabel::create(label, [tapped = std::move(tapped)](Ref*) { tapped(); });
    auto* menu = engine::Menu::create({item});
    menu->setPosition(place);
    return menu;
}

ToggleButton* SkillSettingLayerBase::makeToggleButton(bool on, Vec2 place, engine::ControlHandler handler,
                                                      int tag, float scale) {
    auto* button = ToggleButton::create();
    if (!button) return nullptr;
    button->setAnchorPoint(kLeftMiddle);
    // Set before the handler is added, so the starting state can't be reported as a change by the
    // user.
    button->setOn(on);
    button->setPosition(place);
    button->setScale(scale);
    // One handler can serve many buttons; the tag tells it which one was switched.
    button->setTag(tag);
    button->addTarget(this, handler, engine::ControlEvent::valueChanged);
    return button;
}

// ---- The text in rows ----

void SkillSettingLayerBase::showSkillText(const std::string& text, float viewHeight) {
    constexpr float kRow = 45;
    if (paramScrollView) paramScrollView->removeFromParent();
    paramScrollView = nullptr;
    // The boxes go with the old view, so their pointers must go too, even when the new text has no
    // rows and the method ends early.
    paramRows.clear();
    const SkillTextRows rows = splitSkillText(text);
    if (rows.empty()) return;
    const float height = kRow * static_cast<float>(rows.size());
    auto* content = Node::create();
    content->setContentSize(Size(kWidth, height));
    // The first row lies at the top and each y is the middle of a row: four rows are 180 high,
    // with y at 157.5, 112.5, 67.5 and 22.5.
    float y = height - kRow / 2;
    for (const auto& [key, value] : rows) {
        content->addChild(makeLabel(key, {kWidth * 0.05f, y}, 30));
        auto* box = makeEditBox(value, {kWidth * 0.35f, y}, {275, 35});
        content->addChild(box);
        paramRows.emplace_back(key, box);
        y -= kRow;
    }
    auto* view = Quorvane::ScrollView::create(Size(kWidth, viewHeight), content);
    view->setDirection(engine::ScrollDirection::vertical);
    view->setBounceable(false);
    view->setPosition(0, 80);
    // Starts at the first row. In a view 330 high, four rows give an offset of 150 and ten rows,
    // 450 high, give -120.
    view->setContentOffset(Vec2(0, viewHeight - height));
    addChild(view);
    paramScrollView = view;
}

std::string SkillSettingLayerBase::getEditedText() const {
    SkillTextRows rows;
    // Reads the boxes as they stand now, in the order shown. The keys come from the split text and
    // can't be edited; without rows, an empty set is joined.
    for (const auto& [key, box] : paramRows) rows.emplace_back(key, box->getText());
    return joinSkillText(rows);
}

}  // namespace Battle
