/*
 * Draws the four places of a party and lets the player change who stands in them. The TeamModel
 * given to set is the source: resetStatus rebuilds the panels from it, so it must be there before
 * anything is drawn or tapped. A tap goes through an entry check to the list of units, while a
 * swap writes to the team, saves it through the owning screen and draws again. A panel is built
 * for one unit and one place, and takes the stage so that it can mark a unit the stage refuses.
 */
#include "Classes/View/Traversal/TraversalTeamView.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Team/Picker/EntryRestriction.h"
#include "Classes/View/Traversal/TraversalLists.h"
#include "Classes/View/Widget/Thumbnail/BugIcon.h"
#include "Classes/View/Widget/Thumbnail/PotentialIcon.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/Skill/PotentialAbilityModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"

using Places = TraversalTeamFormationView::TraversalTeamView;
using Panel = TraversalTeamFormationView::TraversalUnitPanel;

Places* Places::create(TraversalTeamFormationView* owner) {
    return engine::make<TraversalTeamView>(owner);
}

bool Places::init(TeamFormationView* given) {
    if (!Layer::init()) return false;
    // screen() casts this pointer down without a check, so it has to be a
    // TraversalTeamFormationView; the parameter type of create sees to that.
    owner = given;
    if (!readLayout("View/Quest_PartySelect_Traversal.ccbi", kPlaces)) return false;
    layout->whenTapped("btn_RecommendedMember", [this] { screen()->recommendMembers(); });
    setContentSize(layout->getContentSize());
    return true;
}

void Places::set(TeamModel* party) {
    team = party;
    resetStatus();
}

// Builds a new panel for every place, empty ones too, and adds up the health as it goes. An empty
// place adds nothing, so a party without units shows 0.
void Places::resetStatus() {
    long long health = 0;
    for (int slot = 0; slot < kPlaces; ++slot) {
        Node* button = clearSlot(slot);
        UnitModel* unit = team->getUnit(slot);
        auto* panel = TraversalUnitPanel::create(unit, slot, screen()->getStage());
        panel->setPosition(Vec2(button->getContentSize()) * 0.5f);
        panel->setTarget<Places>(this, nullptr, &Places::thumbPressed);
        button->addChild(panel, 0, "panel");
        if (unit) health += unit->getHpTotal();
    }
    layout->setText("lab_SumHP", std::to_string(health));
}

void Places::refresh() {
    for (int slot = 0; slot < kPlaces; ++slot) {
        // The unit is made again from its seq, so that the panels and the sum of health don't go
        // on showing the old object's values. Empty places stay empty.
        if (const UnitModel* unit = team->getUnit(slot))
            team->setUnit(slot, UnitModel::createFromSeq(unit->getSeq()));
    }
    resetStatus();
}

// ---- Taps ----

void Places::thumbTapped(int slot) {
    // The list may be opened later, from the restriction dialog, so the call is bound to the life
    // of this view.
    auto choose = engine::whileAlive(this, [this, slot] {
        DefaultTransition::pushTo(TraversalUnitListView::create(screen(), slot), true);
    });
    UnitModel* unit = team->getUnit(slot);
    StageModel* stage = screen()->getStage();
    // A refused unit is explained first, and choose is handed over for the dialog to go on with.
    // An empty place or a missing stage goes straight to the list.
    if (unit && stage && !stage->canEntry(unit)) return showEntryRestriction({unit}, stage, choose);
    choose();
}

void Places::swap(int from, int to) {
    // Holds the unit while its place is overwritten; otherwise the team could drop the last
    // reference before the unit is put in its new place.
    const RefPtr<UnitModel> moved = team->getUnit(from);
    team->setUnit(from, team->getUnit(to));
    team->setUnit(to, moved);
    // Saving comes before drawing because it may move units up into an empty place, and the panels
    // have to show that final order.
    screen()->saveParty();
    resetStatus();
}

// ---- A place ----

Panel* Panel::create(UnitModel* unit, int position, StageModel* stage) {
    return engine::make<TraversalUnitPanel>(unit, position, stage);
}

bool Panel::init(UnitModel* shown, int position, StageModel* stage) {
    constexpr const char* kNames[] = {"Leader", "Second", "Third", "Fourth"};
    if (!Layer::init() || !readLayout("View/Quest_PartyMemberItem.ccbi")) return false;
    unit = shown;
    // A position outside 0 to 3 gets an empty label instead of reading past the end of kNames.
    const bool isKnown = position >= 0 && position < kPlaces;
    slotLayer->setText("lab_Position", isKnown ? kNames[position] : "");
    for (const char* part : {"unitThumb", "bug", "PotentialAbility", "PartyMemberCell"})
        slotLayer->setShown(part, unit);
    for (const char* part : {"PartyMemberCell_Empty", "PleaseSelect"}) slotLayer->setShown(part, !unit);
    const bool isRefused = unit && stage && !stage->canEntry(unit);
    for (const char* part : {"SameUnitLock", "SameUnitLock_2"}) slotLayer->setShown(part, isRefused);
    slotLayer->setText("txt_SameUnitLock",
                       isRefused ? Quorvane::Localized::textOf("TeamPickerView", "CANNOT_ENTRY_LOCK") : "");
    if (unit) showMember(position);
    return true;
}

void Panel::showMember(int position) {
    auto* model = ThumbnailViewModel::create(unit);
    model->setAbilityIconPosition(ThumbnailViewModel::AbilityIconPosition::Left);
    // With four places these are 0 and 3: the leader and the one who goes as helper.
    model->setLeaderSkillIconVisible(position == 0 || position == kPlaces - 1);
    model->setMultiSkillIconVisible(true);
    thumbnail = slotLayer->GetUIComponent<Thumbnail>("unitThumb");
    thumbnail->setAbilityIconAlwaysVisible(true);
    thumbnail->setTag(position);
    thumbnail->set(model);
    auto* bugs = slotLayer->GetUIComponent<BugIcon>("bug");
    position == 0 ? bugs->show(unit) : bugs->showGray(unit);
    slotLayer->GetUIComponent<PotentialIcon>("PotentialAbility")->show(unit);
    slotLayer->setShown("PotentialAbility", !unit->getValidPotentials().empty());
}
