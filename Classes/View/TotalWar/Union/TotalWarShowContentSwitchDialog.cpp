#include "Classes/View/TotalWar/Union/TotalWarShowContentSwitchDialog.h"

#include "Classes/View/TotalWar/Union/InvalidMark.h"
#include "Classes/View/TotalWar/Union/SlotLook.h"
#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/NineSlice.h"

using Dialog = TotalWarShowContentSwitchDialog;
using Drelm::Framework::UI::UILayer;
using Slot = TotalWarUnionSlotType;

Dialog* Dialog::showDialog(TotalWarUnionUnitModel* unionUnit, Slot current, const Chosen& chosen) {
    auto* dialog = engine::make<Dialog>(unionUnit, current, chosen);
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::OneButton, Quorvane::Localized::textOf("DialogLayer", "BUTTON_CLOSE"),
                          "", "");
    dialog->show();
    return dialog;
}

bool Dialog::init(TotalWarUnionUnitModel* unionUnit, Slot current, const Chosen& chosen) {
    const Size kRoom(580, 790);
    const auto answered = [this, chosen](auto*, ButtonID button) {
        if (button == Button1 && chosen) chosen(selected);
    };
    if (!DialogLayer::init("", nullptr, nullptr, answered)) return false;
    auto* scroll = Quorvane::ScrollView::create(kRoom, createContents());
    scroll->setDirection(engine::ScrollDirection::vertical);
    scroll->setBounceable(false);
    scroll->setGLContentOffset(Vec2());
    Node* room = Node::create();
    room->setContentSize(kRoom);
    placeList(room, scroll)->setMargin(Vec2(-10, 0));
    setContent(room);
    setUp(unionUnit);

    auto* frame = engine::NineSlice::createWithSpriteFrameName("tw_main_top_window_outline.png");
    outline = frame;
    if (frame) frame->setContentSize(rows.begin()->second->getContentSize());
    setSelectedSlot(current == Slot::MAIN || current == Slot::ACCESSOR ? Slot::SKILL : current);
    return true;
}

Node* Dialog::createContents() {
    constexpr float kGap = 6, kLeft = 5, kScale = 0.9f;
    constexpr int kRows = static_cast<int>(Slot::ACCESSOR);
    Node* all = Node::create();
    float y = 0;
    for (int i = kRows - 1; i >= 0; --i) {
        auto* row = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
            "View/TotalWar/TotalWar_UnionUnit_SlotParts.ccbi");
        if (!row) continue;
        rows[static_cast<Slot>(i)] = row;
        row->setPosition(kLeft, y);
        all->addChild(row);
        const Size size = row->getContentSize();
        auto* button = ResponsiveUINodeButton::Create();
        button->SetName("button");
        button->AddDelegate(this);
        button->setSwallowsTouches(false);  // the list still scrolls
        button->setContentSize(size);
        row->addChild(button, 1, i);
        y += size.height + kGap;
        all->setContentSize(Size(size.width, y));
    }
    all->setScale(kScale);
    Node* scaled = Node::create();
    scaled->setContentSize(all->getContentSize() * kScale);
    scaled->addChild(all);
    return scaled;
}

void Dialog::setUp(TotalWarUnionUnitModel* unionUnit) {
    const int fault = unionUnit ? unionUnit->isValid() : 0;
    for (const auto& [slot, row] : rows) {
        UnitModel* unit = unionUnit ? unionUnit->getUnitFromSlotType(slot) : nullptr;
        showSlotRow(row, slot, unit);
        if (!unit && slot <= Slot::CSKILL) showInvalidMark(row->GetUIComponent("nodeThumbnail"), fault);
    }
}

void Dialog::setSelectedSlot(Slot slot) {
    selected = slot;
    const auto row = rows.find(slot);
    if (!outline || row == rows.end()) return;
    outline->removeFromParent();
    outline->setPosition(Vec2(row->second->getContentSize()) * 0.5f);
    row->second->addChild(outline);
}

void Dialog::OnTouchEnded(Touch* touch, Node* node) {
    if (Drelm::Framework::UI::Component::UIInputComponent::nameOf(node) == "button")
        return setSelectedSlot(static_cast<Slot>(node->getTag()));
    DialogLayer::OnTouchEnded(touch, node);
}
