// The page's panel: one list of all that the unit is and can do. Its switch opens it over the picture.
#include "Classes/View/Unit/Detail/UnitDetailLayer.h"
#include "Classes/View/Widget/Panel/UnitTagLayer.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Quorvane::ScrollBarVisibility;
using Quorvane::Internal::DeviceWrapper;
using Layer = UnitDetailView::UnitDetailLayer;

namespace {

constexpr float kWidth = 600;

std::string text(const char* key) {
    return Quorvane::Localized::textOf("UnitDetailView", key);
}

}  // namespace

void Layer::createStatusLayer() {
    if (!statusScrollView) {
        statusContainer = Node::create();
        statusScrollView = Quorvane::ScrollView::create(Size(kWidth, 1), statusContainer);
        statusScrollView->setDirection(engine::ScrollDirection::vertical);
        statusScrollBar = Quorvane::ScrollBar::create(statusScrollView);
        statusScrollBar->setVerticalScrollBarVisibility(ScrollBarVisibility::Auto);
        statusScrollBar->setHorizontalScrollBarVisibility(ScrollBarVisibility::Never);
        statusScrollBar->setBarScaleY(0.8f);
        layout->GetUIComponentAtAll("anchor")->addChild(statusScrollBar, -1);  // behind the switch
    }
    statusContainer->removeAllChildren();
    statusContents.clear();
    const bool hasSeveralSkills = unit->getMultipleSkill().size() > 1;
    for (Node* content : {createBaseStatusContent(), createTagContents(), createLeaderSkillContent(),
                          hasSeveralSkills ? createSkillCSkillContentMultiple() : createSkillCSkillContent(),
                          createAbilitiesContent(), createWeaponAbilitiesContent()}) {
        content->ignoreAnchorPointForPosition(false);
        content->setAnchorPoint(Vec2(0.5f, 0.5f));
        statusContainer->addChild(content);
        statusContents.pushBack(content);
    }
    showPanelFrame();
    resetStatusLayerLayout();
}

void Layer::showPanelFrame() {
    constexpr const char* kElements[] = {nullptr, "Fire", "Wood", "Aqua", "Elec"};
    const auto color = static_cast<std::size_t>(unit->getColor());
    if (color == 0 || color >= std::size(kElements)) return;
    const std::string name = std::string(kElements[color]) + ".png";
    layout->setPicture("frame_top", "bgi_SkillDetailStage_flame_Up_" + name);
    layout->setPicture("frame_bottom", "bgi_SkillDetailStage_flame_Lo_" + name);
    layout->setPicture("attribute_logo", "06_Unit/bgi_UnitDetailStage_Mark_" + name);
}

// ---- Its height ----

void Layer::resetStatusLayerLayout() {
    constexpr float kBelow = 20, kOtherParts = 55, kMostOfWindow = 0.7f;
    float height = kBelow;
    for (std::size_t i = statusContents.size(); i-- > 0;) {
        const float own = statusContents[i]->getContentSize().height;
        statusContents[i]->setPosition(kWidth / 2, height + own / 2);
        height += own;
    }
    statusContainer->setContentSize(Size(kWidth, height));

    UILayer* base = layout->GetChildLayer("unit_detail_base");
    const float bottom = DeviceWrapper::getMarginBottom() + 45;
    const float closed =
        base->getParent()->getContentSize().height - DeviceWrapper::getMarginBottom() - kOtherParts;
    const float window = engine::Director::getInstance()->getWinSize().height;
    const bool canOpen = height > closed, isStatusOpen = view->isStatusOpen();
    float shown = canOpen && isStatusOpen ? std::min(height, kMostOfWindow * window) : closed;
    shown = std::min(shown, topLimit() - base->getParent()->getPositionY() - bottom - 10);

    statusScrollView->setViewSize(Size(kWidth, shown));
    statusScrollView->setGLContentOffset({});
    statusScrollBar->setMargin(Vec2(10, shown * 0.1f));
    statusScrollBar->resetPosition();
    statusScrollBar->setPosition(-kWidth / 2, -shown);

    const Size size(base->getContentSize().width, shown + 10);
    base->setPositionY(bottom);
    base->setContentSize(size);
    Node* background = base->GetUIComponent("background");
    background->setContentSize(Size(background->getContentSize().width, size.height));
    background->setPositionY(size.height / 2);
    base->GetUIComponent("anchor")->setPositionY(size.height - 5);
    base->setShown("open_switch", canOpen);
    base->setShown("arrow_up", canOpen && !isStatusOpen);
    base->setShown("arrow_down", canOpen && isStatusOpen);
    // What it covers goes, or an edge of it would look out above.
    const float top = base->getParent()->getPositionY() + bottom + size.height;
    for (const char* name : {"family_place", "transform_place", "figures_place"})
        layout->setShown(name, !isStatusOpen || layout->GetUIComponent(name)->getPositionY() >= top);
}

Node* Layer::getPanel() const {
    return layout->GetChildLayer("unit_detail_base")->GetUIComponent("background");
}

// How high the panel may reach within the layout: up to the lower one of the buttons beside the picture.
// Scales of the whole page, as while it comes in, don't count.
float Layer::topLimit() const {
    constexpr float kBelowMiddle = 55, kGap = 10;  // their words stand below them
    const bool hasBoth = layout->GetUIComponent("voice")->isVisible() &&
                         layout->GetChildLayer("unit_skin_switch")->isVisible();
    const Node* lowest =
        hasBoth ? layout->GetChildLayer("unit_skin_switch") : layout->GetUIComponent("voice");
    Vec2 place = lowest->getPosition();
    for (const Node* above = lowest->getParent(); above && above != layout; above = above->getParent())
        place = above->getNodeToParentTransform().transform(place);
    return place.y - kBelowMiddle - kGap;
}

void Layer::scrollTo(float fromTop, bool animated) {
    const float most = statusContainer->getContentSize().height - statusScrollView->getViewSize().height;
    statusScrollView->setGLContentOffset(Vec2(0, std::clamp(fromTop, 0.0f, std::max(0.0f, most))), animated);
}

// ---- Figures ----

Node* Layer::createBaseStatusContent() {
    baseStatusLayer = CCBManager::getInstance()->readFile<UILayer>("View/Unit_Detail_Base_Status.ccbi");
    auto show = [this](const char* label, long long value) {
        baseStatusLayer->setText(label, std::to_string(value));
    };
    show("lab_HP", unit->getHpTotal());
    show("lab_HP_Plus", unit->getHpPlusCount());
    show("lab_Attack", unit->getAttackTotal());
    show("lab_Attack_Plus", unit->getAttackPlusCount());
    show("lab_Heal", unit->getHealTotal());
    show("lab_Heal_Plus", unit->getHealPlusCount());
    show("lab_Defense", unit->getDefenseTotal());
    show("Level", unit->getLevel());
    show("Max_Level", unit->getLevelMax());
    showExperience();
    std::string tribe = unit->getTribeName();
    if (unit->getSubTribe() != "none") tribe += text("TRIBE_DELIMITER") + unit->getSubTribeName();
    baseStatusLayer->setText("lab_Tribe", tribe);
    baseStatusLayer->setText("lab_Type", unit->getTypeName());

    weaponPanel = baseStatusLayer->GetChildLayer("weapon_slot");
    updateWeaponIcons();
    const auto& slots = unit->getWeaponSlots();
    const bool canCarry = std::any_of(slots.begin(), slots.end(), [](const UnitModel::WeaponSlot* slot) {
        return slot->getType() != UnitModel::WeaponSlotType::Invalid;
    });
    weaponPanel->AddInputDelegate("weapon_switch_button", this);
    for (const char* name : {"weapon_switch_button", "base_set", "set_text"})
        weaponPanel->setShown(name, canCarry);
    weaponPanel->setShown("base", !canCarry);
    if (statusMax) setStatusMaxUI();
    if (rental) setRentalUI();
    return baseStatusLayer;
}

void Layer::showExperience() {
    const UnitModel* next = unit->getNextLevel();
    const int needed = next ? next->getNeedExperience() : 0;
    baseStatusLayer->setText("Next_EXP", std::to_string(next ? needed - unit->getExperience() : 0));
    auto* gauge = baseStatusLayer->GetUIComponent<engine::NineSlice>("EXP_Gage");
    const Size full = gauge->getContentSize();
    const float share =
        needed > 0 ? static_cast<float>(unit->getExperience()) / static_cast<float>(needed) : 0;
    const float width = std::clamp(share, 0.0f, 1.0f) * full.width;
    if (width < gauge->getInsetLeft() + gauge->getInsetRight()) {
        gauge->setInsetLeft(width / 2);
        gauge->setInsetRight(width / 2);
    }
    gauge->setContentSize(Size(width, full.height));
}

// Nobody's unit has no level of its own: a sentence stands there.
void Layer::setStatusMaxUI() {
    for (const char* name : {"EXP_Gage", "EXP_GageStage", "Next_EXP_Label", "Next_EXP", "Level_Label",
                             "Level", "Max_Level_Label", "Max_Level_Label_Back", "Max_Level"})
        baseStatusLayer->setShown(name, false);
    baseStatusLayer->setShown("description", true);
}

void Layer::setRentalUI() {
    setStatusMaxUI();
    baseStatusLayer->setText("description", text("RENTAL_UNIT"));
}

// ---- Tags ----

Node* Layer::createTagContents() {
    constexpr std::size_t kInRow = 4;
    const Size cell(148, 42);
    const auto tags = unit->getUnitTags();
    const auto rows = static_cast<float>((tags.size() + kInRow - 1) / kInRow);
    tagContainer = Node::create();
    tagContainer->setContentSize(Size(cell.width * kInRow, rows * cell.height));
    for (std::size_t i = 0; i < tags.size(); ++i) {
        auto* tag = UnitTagLayer::create(tags[i], false);
        if (!tag) continue;
        const auto column = static_cast<float>(i % kInRow), row = static_cast<float>(i / kInRow);
        tag->setPosition((column + 0.5f) * cell.width, (rows - row - 0.5f) * cell.height);
        tagContainer->addChild(tag);
    }
    return tagContainer;
}
