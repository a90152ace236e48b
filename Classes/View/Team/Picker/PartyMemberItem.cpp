/*
 * Shows one member of a party and decides where a tap on it leads. setUnit() keeps the unit, its
 * place and the battle, and fills the thumbnail and icons; the small setters switch parts of the
 * layout on and off. The thumbnail sends its touches back here, where the kept values choose
 * between the unit's details, the reason why it is refused, and the choice of another helper.
 * Since setUnit() also resets some of those parts, setThumbnailVisible() belongs before it and
 * setDisabled() after it.
 */
#include "Classes/View/Team/Picker/PartyMemberItem.h"

#include "Classes/Keeper/Friend/HelperSelectKeeper.h"
#include "Classes/Keeper/Quest/HelperListKeeper.h"
#include "Classes/View/Friend/HelperSelectView.h"
#include "Classes/View/Quest/Helper/HelperListView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Team/Picker/EntryRestriction.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/Thumbnail/BugIcon.h"
#include "Classes/View/Widget/Thumbnail/PotentialIcon.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/Skill/PotentialAbilityModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/text/Label.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

TeamPickerView::PartyMemberItem* TeamPickerView::PartyMemberItem::create() {
    return engine::make<PartyMemberItem>();
}

// If the layout can't be read, init() fails; the other methods use `layout` without asking.
bool TeamPickerView::PartyMemberItem::init() {
    constexpr Vec2 kMiddle(65, 65);
    if (!Layer::init()) return false;
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Quest_PartyMemberItem.ccbi");
    if (!layout) return false;
    layout->setPosition(kMiddle);
    addChild(layout);
    return true;
}

void TeamPickerView::PartyMemberItem::setUnit(UnitModel* shown, int place, BattleInformationModel* battle,
                                              bool chosen) {
    constexpr const char* kNames[] = {"LEADER", "SECOND", "THIRD", "HELPER"};
    // The check keeps `place` inside the table of names. It stands before the test for a unit, so
    // that empty places are named too.
    if (place >= Leader && place <= Helper)
        layout->setText("lab_Position", Quorvane::Localized::textOf("TeamModel", kNames[place]));
    // Leaves the former unit, battle and position in place, and taps would still use them. Whoever
    // empties an item should switch it off with setEnabled(false), as the copy dialog does.
    if (!shown) return;
    battleInfo = battle;
    unit = shown;
    position = place;

    auto* model = ThumbnailViewModel::create(unit);
    // Marks the leader's skill at the leader and the helper, not at second and third.
    if (place == Leader || place == Helper) model->setLeaderSkillIconVisible(true);
    model->setMultiSkillIconVisible(true);
    auto* thumbnail = layout->GetUIComponent<Thumbnail>("unitThumb");
    thumbnail->set(model);
    thumbnail->setTarget(this, &PartyMemberItem::onTapped, &PartyMemberItem::onPressed);
    // Lets touches also reach what lies beneath the thumbnail.
    thumbnail->setSwallowsTouches(false);
    thumbnail->setAblitiyIconPosition(ThumbnailViewModel::AbilityIconPosition::Left);
    thumbnail->playAbilityIconAnimation();

    auto* bugs = layout->GetUIComponent<BugIcon>("bug");
    place == Leader ? bugs->show(unit) : bugs->showGray(unit);
    layout->GetUIComponent<PotentialIcon>("PotentialAbility")->show(unit);
    // Overrides what setThumbnailVisible(true) switched on: a unit without valid potentials shows
    // no icon.
    layout->setShown("PotentialAbility", !unit->getValidPotentials().empty());
    layout->setShown("PartyMemberSelectCell", chosen);
    // Takes back an earlier setDisabled(). The lock of setRestricted() isn't touched here and has
    // to be reset by its own call.
    layout->setShown("Disable", false);
}

void TeamPickerView::PartyMemberItem::setFixedPriority(int priority) {
    layout->GetUIComponent<Thumbnail>("unitThumb")->setFixedPriority(priority);
}

void TeamPickerView::PartyMemberItem::setUnitVisible(bool on) {
    layout->setShown("UnitData", on);
}

void TeamPickerView::PartyMemberItem::setSlotNoneVisible(bool on) {
    layout->setShown("PatyMember_none", on);
}

void TeamPickerView::PartyMemberItem::setThumbnailVisible(bool on) {
    for (const char* part :
         {"unitThumb", "bug", "PotentialAbility", "PartyMemberSelectCell", "PartyMemberCell"}) {
        layout->setShown(part, on);
    }
    layout->setShown("PartyMemberCell_Empty", !on);
}

// Changes only the look. Whether taps are answered is up to setEnabled().
void TeamPickerView::PartyMemberItem::setDisabled(const std::string& reason) {
    layout->setShown("Disable", true);
    layout->setText("Disable_Description", reason);
}

void TeamPickerView::PartyMemberItem::setRestricted(bool on, const std::string& reason) {
    layout->setShown("SameUnitLock", on);
    layout->setShown("SameUnitLock_2", on);
    layout->setText("txt_SameUnitLock", reason);
}

// ---- Taps ----

void TeamPickerView::PartyMemberItem::onPressed(int) {
    if (!enabled) return;
    // Only the helper's place can hold a lent unit, and only the battle knows of it. Without a
    // battle the unit is shown like any other.
    FriendModel* helper = position == Helper && battleInfo ? battleInfo->getHelper() : nullptr;
    const bool isLent = helper && helper->getType() == HelperType::Rental;
    DefaultTransition::pushTo(
        isLent ? UnitDetailView::createRental(unit) : UnitDetailView::create(unit, position != Helper), true);
}

// The order decides. A refused unit is explained first, whatever its place. Then members open
// their details. A helper's tap does nothing where the stage has a help unit of its own, opens the
// details outside of the picker, and otherwise leads to the choice of a helper.
void TeamPickerView::PartyMemberItem::onTapped(int tag) {
    if (!enabled) return;
    StageModel* stage = battleInfo ? battleInfo->getStage() : nullptr;
    if (stage && unit && !stage->canEntry(unit)) return tellWhyNot(stage);
    if (position != Helper) return onPressed(tag);
    if (stage && stage->getHelpUnitStatusId() > 0) return;
    if (!owner) return onPressed(tag);
    owner->saveTeamAndDoAction([this] { chooseHelper(); }, "");
}

void TeamPickerView::PartyMemberItem::tellWhyNot(StageModel* stage) {
    const bool isHelper = position == Helper;
    // Captures the flag and not `this`, so the item needn't exist any more when the dialog is
    // answered. After a refused helper the player goes back to the helpers; after a member he
    // stays.
    showEntryRestriction({unit}, stage, [isHelper] {
        if (isHelper) TeamPickerView::goBackToHelpers(nullptr);
    });
}

// Needs an owner; onTapped() has checked that before. Listening starts before the other screen
// opens, so that no change made there is missed.
void TeamPickerView::PartyMemberItem::chooseHelper() {
    owner->listenForTeamChanges();
    if (TeamPickerView::comesFromHelpers()) {
        auto* keeper = engine::pooled(RefPtr<HelperListKeeper>::adopt(new HelperListKeeper(battleInfo)));
        DefaultTransition::pushTo(HelperListView::create(keeper), true);
    } else {
        DefaultTransition::pushTo(
            HelperSelectView::create(HelperSelectKeeper::create(nullptr), UnitColor::Colorless), true);
    }
}
