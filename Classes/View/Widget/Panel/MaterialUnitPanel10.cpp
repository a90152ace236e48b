#include "Classes/View/Widget/Panel/MaterialUnitPanel10.h"

#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Widget/Badge.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

#include <utility>

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using engine::TableViewCell;

namespace {

constexpr long kColumns = 5;
constexpr float kColumnWidth = 110, kRowHeight = 98;
constexpr int kSlotsTag = 100;  // in a row's root; its children are the slots

std::string text(const char* key) {
    return Quorvane::Localized::textOf("UnitEnhanceView", key);
}

bool isGuided() {
    switch (TutorialModel::getRunningFunction()) {
        case TutorialModel::Function::Enhance:
        case TutorialModel::Function::SkillLevel:
        case TutorialModel::Function::LimitBreak:
        case TutorialModel::Function::BugUp:
            return true;
        default:
            return false;
    }
}

}  // namespace

MaterialUnitPanel10::MaterialToggleButton* MaterialUnitPanel10::MaterialToggleButton::create(
    const std::string& text, const Size& size, float fontSize) {
    auto* toggle = engine::make<MaterialToggleButton>();
    toggle->setText(text, fontSize + 1);
    toggle->setContentSize(size);
    return toggle;
}

MaterialUnitPanel10* MaterialUnitPanel10::create() {
    return engine::make<MaterialUnitPanel10>();
}

bool MaterialUnitPanel10::init() {
    if (!readLayout("View/Unit_StrengtheningMaterialUnit.ccbi")) return false;
    onlyFirst = isGuided();
    for (const auto& [name, caption, key] : {std::tuple("SelectFull", "text_full", "CAPTION_FULL"),
                                             {"SelectHalf", "text_half", "CAPTION_HALF"},
                                             {"SelectBug", "text_bug", "CAPTION_BUG"}}) {
        layout->AddInputDelegate(name, this);
        layout->setText(caption, text(key));
        setSwitchEnabled(name, true);
    }
    makeGrid();
    attack = addToggle("menu_Attack", "CAPTION_ATTACK", SelectMaterialType::Attack);
    hp = addToggle("menu_Defense", "CAPTION_HP", SelectMaterialType::Hp);
    heal = addToggle("menu_Recovery", "CAPTION_HEAL", SelectMaterialType::Heal);
    skill = addToggle("menu_Skill", "CAPTION_SKILL", SelectMaterialType::Skill);
    rainbow = addToggle("menu_Transcend", "CAPTION_RAINBOW", SelectMaterialType::Rainbow);
    updateButtons();
    return true;
}

// ---- The places ----

void MaterialUnitPanel10::makeGrid() {
    constexpr float kBarScale = 0.85f, kBottom = 30;
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    grid = ResponsiveTableView::create(this, place->getContentSize(), nullptr, 0, kBottom);
    grid->setDelegate(this);
    scrollBar = Quorvane::ScrollBar::create(grid);
    scrollBar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    scrollBar->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
    scrollBar->setMargin(Vec2(20, 35));
    scrollBar->setBarScaleY(kBarScale);
    place->addChild(scrollBar);
}

Size MaterialUnitPanel10::cellSizeForTable(engine::TableView*) {
    return Size(kColumnWidth * kColumns, kRowHeight);
}

// A row keeps its slots when it is used again.
TableViewCell* MaterialUnitPanel10::tableCellAtIndex(engine::TableView* table, long row) {
    auto* rows = dynamic_cast<ResponsiveRows*>(table);
    TableViewCell* cell = table->dequeueCell();
    if (!cell) cell = TableViewCell::create();
    ResponsiveRootNode* root = rows->updateResponsiveRoot(cell, row);
    if (!root) {
        root = rows->createResponsiveRoot(cell, row);
        Node* slots = Node::create();
        root->addChild(slots, 0, kSlotsTag);
        for (long i = 0; i < kColumns; ++i) {
            auto* slot = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
                "View/Unit_StrengtheningMaterialUnit_item.ccbi");
            slot->setPosition(kColumnWidth * (static_cast<float>(i) + 0.5f), kRowHeight / 2);
            slot->AddInputDelegate("Material", this);
            slot->GetUIComponent<UIInputComponent>("Material")->setSwallowsTouches(false);
            slots->addChild(slot);
        }
    }
    root->setEnabled(false);
    long place = row * kColumns;
    for (Node* child : root->getChildByTag(kSlotsTag)->getChildren()) {
        auto* slot = static_cast<UILayer*>(child);
        Node* button = slot->GetUIComponent("Material");
        button->setTag(static_cast<int>(place));
        const auto index = static_cast<std::size_t>(place++);
        fillSlot(button, slot->GetUIComponent("Empty"), slot->GetUIComponent<Thumbnail>("Thumb"),
                 index < units.size() ? units[index] : nullptr, true);
    }
    return cell;
}

void MaterialUnitPanel10::setUnits(const Units& list, bool) {
    units = list;
    grid->updateAllUsedCells();
}

UILayer* MaterialUnitPanel10::slotAt(long row, long column) const {
    TableViewCell* cell = grid->cellAtIndex(row);
    if (!cell) return nullptr;
    Node* slots = cell->getChildByTag(ResponsiveRootNode::kTag)->getChildByTag(kSlotsTag);
    return static_cast<UILayer*>(slots->getChildren()[static_cast<std::size_t>(column)]);
}

// ---- The switches ----

MaterialUnitPanel10::MaterialToggleButton* MaterialUnitPanel10::addToggle(const char* anchor,
                                                                          const char* caption,
                                                                          SelectMaterialType type) {
    auto* toggle = MaterialToggleButton::create(text(caption), Size(112, 60), 20);
    toggle->setCallback([this, type](ToggleLabelButton* tapped) {
        toggled(static_cast<MaterialToggleButton*>(tapped), type);
    });
    layout->GetUIComponent(anchor)->addChild(toggle);
    return toggle;
}

// Of attack, HP and healing at most one is on.
void MaterialUnitPanel10::toggled(MaterialToggleButton* toggle, SelectMaterialType type) {
    if (toggle == attack) runContinuation();
    const bool isExclusive = toggle == attack || toggle == hp || toggle == heal;
    if (isExclusive && toggle->isOn()) {
        for (MaterialToggleButton* other : {attack, hp, heal}) other->setOn(other == toggle);
    }
    report(toggle->isOn() ? type : SelectMaterialType::None);
}

void MaterialUnitPanel10::report(SelectMaterialType type) {
    const AutoSelect callback = autoSelect;
    if (callback)
        callback(full, half, attack->isOn(), hp->isOn(), heal->isOn(), skill->isOn(), rainbow->isOn(), bug,
                 type);
}

void MaterialUnitPanel10::setCheckButtons(bool fullOn, bool halfOn, bool attackOn, bool hpOn, bool healOn,
                                          bool skillOn, bool rainbowOn, bool bugOn) {
    full = fullOn;
    half = halfOn;
    bug = bugOn;
    attack->setOn(attackOn);
    hp->setOn(hpOn);
    heal->setOn(healOn);
    skill->setOn(skillOn);
    rainbow->setOn(rainbowOn);
    updateButtons();
}

void MaterialUnitPanel10::updateButtons() {
    constexpr engine::Color3B kInk(65, 66, 88);
    for (const auto& [name, caption, isOn] : {std::tuple("SelectFull_active", "text_full", full),
                                              {"SelectHalf_active", "text_half", half},
                                              {"SelectBug_active", "text_bug", bug}}) {
        layout->setShown(name, isOn);
        if (Node* label = layout->GetUIComponent(caption))
            label->setColor(isOn ? engine::Color3B::white : kInk);
    }
}

void MaterialUnitPanel10::setSwitchEnabled(const std::string& name, bool on) {
    if (auto* button = layout->GetUIComponent<UIInputComponent>(name)) button->setTouchEnabled(on);
    layout->setShown(name + "_disabled", !on);
}

void MaterialUnitPanel10::setUsable(const std::set<SelectMaterialType>& kinds) {
    using Type = SelectMaterialType;
    for (const auto& [name, kind] :
         {std::pair("SelectFull", Type::Full), {"SelectHalf", Type::Half}, {"SelectBug", Type::Bug}})
        setSwitchEnabled(name, kinds.count(kind) > 0);
    for (const auto& [toggle, kind] : {std::pair(attack, Type::Attack),
                                       {hp, Type::Hp},
                                       {heal, Type::Heal},
                                       {skill, Type::Skill},
                                       {rainbow, Type::Rainbow}})
        toggle->setEnabled(kinds.count(kind) > 0);
}

void MaterialUnitPanel10::setSkillBadgeVisible(bool on) {
    constexpr float kScale = 0.7f;
    on = on && skill->isEnabled();
    if (!skillBadge && on) {
        skillBadge = Badge::create();
        skillBadge->showExclamation();
        skillBadge->setScale(kScale);
        const Size size = skill->getContentSize();
        skillBadge->setPosition(size.width * 0.9f, size.height * 0.8f);
        skill->addChild(skillBadge, 100);
    }
    if (skillBadge) skillBadge->setVisible(on);
}

// ---- Touches ----

void MaterialUnitPanel10::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "Material") {
        const int place = node->getTag();
        if (onlyFirst && place != 0) return;
        runContinuation();
        return tell(tapped, place);
    }
    if (onlyFirst) return;
    SelectMaterialType type = SelectMaterialType::None;
    if (name == "SelectFull") {
        full = !full;
        half = half && !full;
        if (full) type = SelectMaterialType::Full;
    } else if (name == "SelectHalf") {
        half = !half;
        full = full && !half;
        if (half) type = SelectMaterialType::Half;
    } else if (name == "SelectBug") {
        bug = !bug;
        if (bug) type = SelectMaterialType::Bug;
    } else {
        return;
    }
    updateButtons();
    report(type);
}

void MaterialUnitPanel10::OnPressed(Touch*, Node* node, int) {
    if (UIInputComponent::nameOf(node) == "Material") tell(pressed, node->getTag());
}

// ---- Tutorials ----

void MaterialUnitPanel10::runContinuation() {
    if (const auto function = std::exchange(continuation, nullptr)) function();
}

void MaterialUnitPanel10::showTutorial(std::function<void()> function) {
    continuation = std::move(function);
    grid->setGLContentOffset(Vec2());
    UILayer* first = slotAt(0, 0);
    if (!first || !GuidedTap::button(this, first, "Material")) runContinuation();
}

void MaterialUnitPanel10::showTutorial2(std::function<void()> function) {
    continuation = std::move(function);
    if (!GuidedTap::button(this, attack->getButton())) runContinuation();
}
