/*
 * Shows a unit beside what it would become with the chosen materials, and lets the player choose
 * them. The keeper holds the choice: taps change it there, then updateThumbnails reads it back and
 * redraws the figures, the icons and the panel. Materials come from the list pushed over this
 * view, from the panel's automatic choice or from the player's stored setting. lastSelection
 * remembers the last automatic choice, so that a shortage is told only on a repeat.
 */
#include "Classes/View/Unit/Enhance/EnhanceDetailView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Unit/Enhance/CustomSettingDialogLayer.h"
#include "Classes/View/Unit/Enhance/SelectMaterialView.h"
#include "Classes/View/Widget/Panel/MaterialUnitPanel10.h"
#include "Classes/View/Widget/PopInTiles.h"
#include "Classes/View/Widget/Thumbnail/PotentialIcon.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Unit/Skill/PotentialAbilityModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/Colors.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::Localized;

namespace {

constexpr const char* kToast = "toast";

std::string text(const char* key) {
    return Localized::textOf("UnitEnhanceView", key);
}

void openDetail(UnitModel* unit) {
    UnitDetailView* detail = UnitDetailView::create(unit);
    // Enhancing is turned off there, as the player already comes from the view for it.
    if (detail) detail->setEnhanceEnabled(false);
    DefaultTransition::pushTo(detail, true);
}

}  // namespace

UnitEnhanceView::EnhanceDetailView* UnitEnhanceView::EnhanceDetailView::create(UnitEnhanceKeeper* keeper) {
    return engine::make<EnhanceDetailView>(keeper);
}

bool UnitEnhanceView::EnhanceDetailView::init(UnitEnhanceKeeper* given) {
    constexpr float kNameWidth = 200;
    // The base unit is used without further checks in the rest of this class, so a keeper without
    // one is turned away here.
    if (!given || !given->getBaseUnit() || !ViewBase::init()) return false;
    keeper = given;
    keeper->setDelegate(this);
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Unit_Strengthening.ccbi");
    if (!layout) return false;
    addChild(layout);
    figures.setLayout(layout);
    auto* base = layout->GetUIComponent<Thumbnail>("BaseThumb");
    // Given twice, for a tap and a long press alike: both open the unit's detail.
    base->setTarget(this, &EnhanceDetailView::baseThumbTapped, &EnhanceDetailView::baseThumbTapped);
    layout->setText("Unit_Name", keeper->getBaseUnit()->getName());
    // Comes after setText, as it is the finished name that has to fit the width.
    ViewHelper::unitLabelShorten(layout->GetUIComponent<engine::Label>("Unit_Name"), kNameWidth);
    if (auto* picture = layout->getOptionalComponent<engine::Sprite>("picture"))
        keeper->getBaseUnit()->applyImage(picture, false);

    panel = layout->GetUIComponent<MaterialUnitPanel10>("materials");
    if (!panel) return false;
    // A tap opens the list of materials, a long press the detail of the one pressed.
    panel->setTarget(this, &EnhanceDetailView::materialThumbTapped, &EnhanceDetailView::materialThumbPressed);
    // Passes the panel's arguments on as they come, so their order has to match the parameters of
    // selectMaterials.
    panel->setAutoSelectCallback([this](auto... wishes) { selectMaterials(wishes...); });
    layout->whenTapped("btn_enhance", [this] { askToEnhance(); });
    layout->whenTapped("btn_custom_enhance", [this] { selectAsUsual(); });
    layout->whenTapped("btn_reset", [this] {
        // The keeper, the check buttons and the memory of the last choice are cleared together
        // before the redraw; otherwise the buttons would still claim a choice that is gone.
        keeper->resetMaterials();
        resetChoices();
        updateThumbnails();
    });
    return true;
}

void UnitEnhanceView::EnhanceDetailView::onEnter() {
    ViewBase::onEnter();
    keeper->setDelegate(this);  // the choice of materials has taken it
    layout->playTimeline("Default Timeline");
    // While isShowing holds, the materials and figures are left as they are. Otherwise the taken
    // materials are dropped first, so that cost and preview are worked out without them.
    if (!isShowing()) {
        dropTakenMaterials();
        updateThumbnails();
    }
    Bars{Footer::Unit, "ENHANCE_UNIT", text("DETAIL_CAPTION")}.show();
    auto* custom = CCBManager::getInstance()->readFile<UILayer>("View/Unit_StrengtheningItem3.ccbi");
    // The button for the custom setting sits in the caption bar, so it is added only when both the
    // bar and its layout are there.
    if (CaptionBar* bar = CaptionBar::getInstance(); bar && custom) {
        custom->whenTapped("custom", [] { CustomSettingDialogLayer::showDialog(nullptr); });
        bar->setCustomView(custom);
    }
}

void UnitEnhanceView::EnhanceDetailView::onExit() {
    // A toast still playing would otherwise be there again on the way back.
    removeChildByName(kToast);
    ViewBase::onExit();
}

void UnitEnhanceView::EnhanceDetailView::nodeActivated(bool returned) {
    EnhanceResultView::nodeActivated(returned);
    // Told only on arrival, not each time the player returns from a view pushed on top.
    if (!returned && isFullyGrown(keeper->getBaseUnit()))
        DialogLayer::showOneButtonDialog(text("CANNOT_ENHANCE_ANYMORE"), text("CAPTION_OK"), nullptr);
}

void UnitEnhanceView::EnhanceDetailView::transitEnter(Node*, Node*, engine::Action* done) {
    setScale(1);
    // The view itself stays at full size while the named parts pop in one by one; done is handed
    // on with them.
    popInTiles(this, layout,
               {"Target", "AfterInfo", "materials", "btn_reset", "btn_enhance", "btn_custom_enhance"}, 0,
               done);
}

// Somebody who was chosen may have become a favourite since, joined a team or been lent out.
void UnitEnhanceView::EnhanceDetailView::dropTakenMaterials() {
    // Worked out before the reset, which empties the very list it reads from. The rest is then
    // added again in the same order.
    const UnitEnhanceKeeper::Units kept = SelectMaterialView::withoutTaken(keeper->getMaterials());
    keeper->resetMaterials();
    for (UnitModel* unit : kept) keeper->addMaterial(unit);
}

// ---- What it shows ----

void UnitEnhanceView::EnhanceDetailView::updateThumbnails() {
    updateThumbnails(keeper->getBaseUnit(), keeper->getEnhanced());
}

void UnitEnhanceView::EnhanceDetailView::updateThumbnails(UnitModel* now, UnitModel* after) {
    // Without a preview nothing is redrawn, and the display stays as it was.
    if (!now || !after) return;
    layout->GetUIComponent<Thumbnail>("BaseThumb")->set(ThumbnailViewModel::create(now));
    figures.show(now, after, keeper->getGainExperience());
    // The only level text here that a layout may lack.
    if (layout->getOptionalComponent("NowLV")) layout->setText("NowLV", std::to_string(now->getLevel()));
    layout->setText("AfterLV", std::to_string(after->getLevel()));

    const SkillModel* skill = after->getSkill();
    // Judged by the unit after the enhancement. A skill at 4 of 10 shows "4" with "10" beside it;
    // at its limit it shows a yellow "MAX" and the limit is hidden. Without a skill both texts are
    // empty.
    const bool isFull = GrowthFigures::isSkillFull(after);
    layout->setText("AfterSkillLV", !skill ? "" : isFull ? "MAX" : std::to_string(skill->getLevel()));
    layout->GetUIComponent("AfterSkillLV")
        ->setColor(isFull ? Quorvane::Colors::yellow() : Quorvane::Colors::white());
    layout->setText("SkillLvMax", skill ? std::to_string(skill->getLevelMax()) : "");
    for (const char* name : {"SkillLvMax", "SkillLvMaxSprite"}) layout->setShown(name, !isFull);
    showIcons(now, after);
    showMaterials(now);
}

void UnitEnhanceView::EnhanceDetailView::updateExperience(float experience, int needed) {
    figures.showExperience(experience, needed, 0);
}

// Those that mean something stand one above the other.
void UnitEnhanceView::EnhanceDetailView::showIcons(UnitModel* now, UnitModel* after) {
    constexpr float kLowest = 62.9f, kStep = 30;
    auto* potential = layout->GetUIComponent<PotentialIcon>("PotentialAbility");
    // Shines with the new state when the materials would add potential points, and otherwise shows
    // the present one.
    after->getPotentialPoint() > now->getPotentialPoint() ? potential->showShine(after)
                                                          : potential->show(now);
    float y = kLowest;
    // A hidden icon takes up no step. With all three shown they stand at 62.9, 92.9 and 122.9;
    // without the apple the bug moves down to 92.9. "bug" is always shown, so it ends up on top.
    for (const auto& [name, isShown] : {std::pair("PotentialAbility", !after->getValidPotentials().empty()),
                                        {"apple", after->getPlusLimit() > 99},
                                        {"bug", true}}) {
        layout->setShown(name, isShown);
        if (!isShown) continue;
        layout->GetUIComponent(name)->setPositionY(y);
        y += kStep;
    }
}

void UnitEnhanceView::EnhanceDetailView::showMaterials(UnitModel* now) {
    MaterialUnitPanel::Units units;
    for (UnitModel* unit : keeper->getMaterials()) {
        ThumbnailViewModel* material = ThumbnailViewModel::create(unit);
        material->setAutoEnhanceIconVisible(true);
        units.pushBack(material);
    }
    panel->setUnits(units, true);
    panel->setCost(keeper->getEnhanceCost());
    // Goes by the unit as it is now, unlike the "MAX" above, which goes by the preview.
    panel->setSkillBadgeVisible(!GrowthFigures::isSkillFull(now));
    // Each button has a "_disabled" twin in the layout, and exactly one of the two is shown.
    for (const char* button : {"btn_enhance", "btn_reset"}) {
        layout->setShown(button, !units.empty());
        layout->setShown(std::string(button) + "_disabled", units.empty());
    }
}

// ---- Taps ----

void UnitEnhanceView::EnhanceDetailView::baseThumbTapped(int) {
    openDetail(keeper->getBaseUnit());
}

Node* UnitEnhanceView::EnhanceDetailView::createMaterialList() {
    return SelectMaterialView::create(keeper);
}

void UnitEnhanceView::EnhanceDetailView::materialThumbTapped(int) {
    // The place tapped doesn't matter: any of them opens the same list.
    DefaultTransition::pushTo(createMaterialList(), true);
}

void UnitEnhanceView::EnhanceDetailView::materialThumbPressed(int place) {
    const auto& materials = keeper->getMaterials();
    // A press on an empty place does nothing: with 3 materials, places 0 to 2 open a detail and 3
    // is ignored.
    if (place < static_cast<int>(materials.size())) openDetail(materials[static_cast<std::size_t>(place)]);
}

// ---- Materials that are chosen for the player ----

void UnitEnhanceView::EnhanceDetailView::selectMaterials(bool full, bool half, bool attack, bool hp,
                                                         bool heal, bool skill, bool rainbow, bool bug,
                                                         SelectMaterialType type) {
    // The keeper chooses the materials and returns a code for each type; a code of 0 brings no
    // toast.
    const auto results = keeper->selectMaterialsToMax(full, half, attack, hp, heal, skill, rainbow, bug);
    const auto result = results.find(type);
    // Only who asks for the same once more wonders why there aren't more.
    const bool isRepeated =
        std::exchange(lastSelection, type == SelectMaterialType::None ? lastSelection : type) == type;
    // Half twice in a row can bring a toast the second time; half, full, half can't. A type of
    // None leaves lastSelection alone, so half, None, half still counts as a repeat.
    if (isRepeated && result != results.end() && result->second != 0) showToast(result->second, type);
    updateThumbnails();
}

void UnitEnhanceView::EnhanceDetailView::showToast(int code, SelectMaterialType type) {
    constexpr int kBitsLacking = 1005;
    constexpr float kBelow = 0.15f;
    // Replaces a toast that is still playing, so that quick taps don't pile them up.
    removeChildByName(kToast);
    auto* toast = CCBManager::getInstance()->readFile<UILayer>("View/Unit_StrengtheningMaterialU_toast.ccbi");
    if (!toast) return;
    std::string key = code == kBitsLacking ? "TOAST_COST_SHORTAGE" : "TOAST_MATERIAL_SHORTAGE";
    // Code 1005 with Half gives "TOAST_COST_SHORTAGE", with any other type
    // "TOAST_COST_SHORTAGE_MAX". Other codes take the material texts in the same way.
    if (type != SelectMaterialType::Half) key += "_MAX";
    toast->setText("toast", text(key.c_str()));
    // The panel's position counts in its parent's space, so it goes through the world into this
    // view's. The toast sits lower by 0.15 of the panel's height: 30 for a panel of 200.
    toast->setPosition(convertToNodeSpace(panel->getParent()->convertToWorldSpace(
        panel->getPosition() - Vec2(0, kBelow * panel->getContentSize().height))));
    // Added under a name, by which onExit and the next toast find it.
    addChild(toast, 0, kToast);
    // Bound to the toast and not to this view, as the toast may be removed before its timeline
    // ends.
    Drelm::Framework::UI::playTimelineThen(toast, "Default Timeline",
                                           engine::whileAlive(toast, [toast] { toast->removeFromParent(); }));
}

void UnitEnhanceView::EnhanceDetailView::resetChoices() {
    panel->resetCheckButtons();
    // The next automatic choice then counts as a first one and stays without a toast.
    lastSelection = SelectMaterialType::None;
}

// As the player has set it for good.
void UnitEnhanceView::EnhanceDetailView::selectAsUsual() {
    resetChoices();
    const CustomSettingDialogLayer::Choice choice = CustomSettingDialogLayer::getStored();
    if (choice.isEmpty()) return showCustomEnhanceHint();
    // full comes before half here, though Choice declares them the other way round. All are bools,
    // so the compiler won't notice a swap.
    panel->setCheckButtons(choice.full, choice.half, choice.attack, choice.hp, choice.heal, choice.skill,
                           choice.rainbow, false);
    // Calls the keeper directly and not through selectMaterials, so no toast appears and
    // lastSelection stays None. The closing false is for bug, which has no flag in Choice.
    keeper->selectMaterialsToMax(choice.full, choice.half, choice.attack, choice.hp, choice.heal,
                                 choice.skill, choice.rainbow, false);
    updateThumbnails();
}

// What "my way" means, and where it is set.
void UnitEnhanceView::EnhanceDetailView::showCustomEnhanceHint() {
    constexpr engine::Color3B kInk(65, 66, 88);
    constexpr float kWidth = 480, kMargin = 25;
    auto* sample = engine::Sprite::create("06_Unit/custom_sample.png");
    engine::Label* words = Quorvane::LabelFactory::create(text("CUSTOM_ENHANCE_ATENTTION"), 24);
    words->setColor(kInk);
    // A height of 0 lets the label grow with its wrapped text, so this has to come before its
    // height is read.
    words->setDimensions(kWidth, 0);
    const float picture = sample->getContentSize().height, height = words->getContentSize().height;
    Node* content = Node::create();
    // The picture lies at the bottom, the words above it, with a margin between and one on top. A
    // picture of 200 and words of 60 make 310, with their centres at 100 and 255.
    content->setContentSize(Size(kWidth, picture + height + 2 * kMargin));
    sample->setPosition(kWidth / 2, picture / 2);
    words->setPosition(kWidth / 2, picture + kMargin + height / 2);
    content->addChild(sample);
    content->addChild(words);
    DialogLayer* dialog =
        DialogLayer::showOneButtonDialog("", Localized::textOf("MissionView", "DETAIL_CLOSE"), nullptr);
    // The content is attached only if the dialog has really opened.
    if (dialog) dialog->setContent(content);
}
