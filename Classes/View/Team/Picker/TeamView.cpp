/*
 * Draws one team with the chosen helper, and takes the taps that change or rename it. The picker
 * hands the team over through set; updateView then fills four places from the team and the helper,
 * marks those who may not fight, and adds up health and event points. It runs again whenever the
 * page enters the stage. Changing and renaming first go through the picker's saveTeamAndDoAction,
 * so a team that was filled by itself is saved before anything else happens to it. The page holds
 * a bare pointer to the picker and must not outlive it.
 */
#include "Classes/View/Team/Picker/TeamView.h"

#include "Classes/View/Team/Formation/QuickTeamSelectLayer.h"
#include "Classes/View/Team/Formation/TeamNameDialog.h"
#include "Classes/View/Team/Picker/PartyMemberItem.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using InvitationMode = BattleInformationModel::InvitationMode;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("TeamPickerView", key);
}

// Those with a button above the page, where the event's total has its place, too.
long countGimmicks(StageModel* stage) {
    // Without a stage the list is empty and the count 0.
    const Vector<GimmickModel*> all = stage ? stage->getGimmicks() : Vector<GimmickModel*>();
    return std::count_if(all.begin(), all.end(), [](const GimmickModel* gimmick) {
        return gimmick->getGimmickImportance() == GimmickModel::GimmickImportance::High;
    });
}

}  // namespace

TeamPickerView::TeamView* TeamPickerView::TeamView::create(TeamPickerView* owner) {
    return engine::make<TeamView>(owner);
}

bool TeamPickerView::TeamView::init(TeamPickerView* screen) {
    if (!screen || !Layer::init()) return false;
    // Set before anything else, as the lines below ask the picker for its area, mode and battle.
    owner = screen;
    AreaModel* area = owner->getKeeper()->getSelectedArea();
    // May still be null when no event is running. Then the page takes the ordinary layout, and
    // updateView leaves out the points, whose labels belong to the other one.
    if (area && area->isDefragEventTarget()) event = DefragEventModel::getAvailableDefragEvent();
    layout = CCBManager::getInstance()->readFile<UILayer>(event ? "View/Quest_PartySelect_defrag.ccbi"
                                                                : "View/Quest_PartySelect.ccbi");
    if (!layout) return false;
    addChild(layout);
    layout->AddInputDelegate("btn_ChangeParty", this);
    layout->AddInputDelegate("change_PartyName", this);
    // This tap goes to the picker, not to the page, and the button is there in solo play alone.
    layout->AddInputDelegate("btn_RecommendedMember", owner);
    layout->setShown("btn_RecommendedMember", owner->isSolo());
    const bool isInvitation = owner->battle()->getInvitationMode() == InvitationMode::Line;
    // Three cases for the frames: solo shows FrameStage; a room without a Line invitation shows
    // FrameStage and the blue frame; a room with one shows the green frame by itself.
    layout->setShown("bgi_BlueFrame_02", !owner->isSolo() && !isInvitation);
    layout->setShown("FrameStage", owner->isSolo() || !isInvitation);
    layout->setShown("FrameStage_Green", !owner->isSolo() && isInvitation);
    setContentSize(layout->getContentSize());
    // With three important gimmicks the total stays where the layout has it; from the fourth on it
    // moves by 110 to make room.
    if (event && countGimmicks(owner->getKeeper()->getSelectedStage()) > 3) {
        Node* total = layout->GetUIComponent("defrag_total");
        total->setPositionY(total->getPositionY() + 110);
    }
    return true;
}

void TeamPickerView::TeamView::onEnter() {
    Layer::onEnter();
    updateView();
}

void TeamPickerView::TeamView::set(TeamModel* model) {
    team = model;
    updateView();
}

void TeamPickerView::TeamView::updateView() {
    // The page can enter the stage before it was given a team; set draws it later.
    if (!team) return;
    TeamPickerKeeper* keeper = owner->getKeeper();
    FriendModel* chosen = keeper->getHelper();
    UnitModel* helper = chosen ? chosen->getHelper() : nullptr;
    layout->setText("partyname", team->getName());
    // Built anew each time, since another team may have its empty places elsewhere.
    filled.clear();

    long long health = 0;
    bool isHelperTwice = false;
    std::vector<UnitModel*> units;
    // Positions count from 0, the slots in the layout from 1. The helper isn't part of the team:
    // his place is filled from the keeper.
    for (int position = 0; position < 4; ++position) {
        auto* slot = layout->GetUIComponent<PartyMemberItem>("Slot_" + std::to_string(position + 1));
        const bool isHelper = position == PartyMemberItem::Helper;
        UnitModel* unit = isHelper ? helper : team->getUnit(position);
        // Units are compared by seq, so two of a kind with different seqs are allowed. The helper
        // is left out here, or he would match himself.
        const bool isTwice = unit && helper && unit->getSeq() == helper->getSeq() && !isHelper;
        units.push_back(unit);
        // Remembers a match for the helper's own slot, which therefore has to come after the
        // members. If the unit at position 1 is also the helper, Slot_2 is marked in its turn and
        // Slot_4 at the end.
        isHelperTwice = isHelperTwice || isTwice;
        slot->setOwner(owner);
        // An empty helper's place shows its own "none" picture and hides the unit. An empty
        // member's place keeps the unit part, without a thumbnail.
        slot->setSlotNoneVisible(isHelper && !unit);
        slot->setUnitVisible(unit || !isHelper);
        slot->setThumbnailVisible(unit != nullptr);
        slot->setEnabled(unit != nullptr);
        slot->setUnit(unit, position, owner->battle(), isHelper);
        showRestriction(slot, unit, isHelper ? isHelperTwice : isTwice);
        if (!unit) continue;
        filled.push_back(slot);
        health += unit->getHpTotal();
    }
    if (event) showEventPoints(units);
    AreaModel* area = keeper->getSelectedArea();
    StageModel* stage = keeper->getSelectedStage();
    // Such an area takes no helper in solo play, unless the stage brings one of its own. This
    // follows the loop so that it has the last word on the slot.
    if (area && area->isThreeMembers() && owner->isSolo() && (!stage || stage->getHelpUnitStatusId() <= 0))
        layout->GetUIComponent<PartyMemberItem>("Slot_4")->setDisabled(text("UNABLE_HELPER"));

    const Vector<TeamModel*>& teams = keeper->getTeams();
    layout->setText("lab_SumHP", Quorvane::Number::separate(health));
    layout->setText("lab_NowpartyNum", std::to_string(teams.getIndex(team) + 1));
    layout->setText("lab_MaxpartyNum", std::to_string(teams.size()));
}

// What each of them, and the stage, adds to what the battle brings for the event.
void TeamPickerView::TeamView::showEventPoints(const std::vector<UnitModel*>& units) {
    StageModel* stage = owner->getKeeper()->getSelectedStage();
    // The stage's own bonus is the start of the sum. With 100 for the stage and units worth 50,
    // none, 30 and 0, the total is 180, and the second and fourth marks are hidden.
    long long total = stage ? event->getBonusPoint(stage) : 0;
    for (std::size_t place = 0; place < units.size(); ++place) {
        const std::string number = std::to_string(place + 1);
        // Empty places are written as well, or the points of the team shown before would remain.
        // The caller has made sure that there is an event.
        const long long points = units[place] ? event->getBonusPoint(units[place]) : 0;
        layout->setText("defrag_slot" + number, Quorvane::Number::separate(points));
        layout->setShown("slot" + number, points > 0);
        total += points;
    }
    layout->setText("defrag_total_label", Quorvane::Number::separate(total));
}

// Nobody fights twice, and not everybody is let in.
void TeamPickerView::TeamView::showRestriction(PartyMemberItem* slot, UnitModel* unit, bool isTwice) const {
    StageModel* stage = owner->getKeeper()->getSelectedStage();
    // Without a stage nobody is refused.
    const bool isRefused = unit && stage && !stage->canEntry(unit);
    // Called for unmarked places, too, which clears an earlier mark. When both reasons hold, the
    // text is that of the double unit.
    slot->setRestricted(unit && (isTwice || isRefused), isTwice     ? text("SAMEUNIT_LOCK")
                                                        : isRefused ? text("CANNOT_ENTRY_LOCK")
                                                                    : "");
}

void TeamPickerView::TeamView::setEnabled(bool on) {
    for (PartyMemberItem* slot : filled) slot->setEnabled(on);
}

void TeamPickerView::TeamView::setPageVisible(bool on) {
    layout->setShown("partyNumbers", on);
}

void TeamPickerView::TeamView::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    // The empty question lets the picker word it by the kind of preset.
    if (name == "btn_ChangeParty")
        owner->saveTeamAndDoAction([this] { chooseTeam(); }, "");
    else if (name == "change_PartyName")
        owner->saveTeamAndDoAction([this] { rename(); }, "");
}

void TeamPickerView::TeamView::chooseTeam() {
    // The page doesn't take the chosen team itself; the ring turns to that team's page.
    QuickTeamSelectLayer::show(owner->getKeeper()->getTeams(), team->getSeq(), owner->battle(),
                               [this](int index) { owner->getRing()->moveTo(index); });
}

// ---- Its name ----

void TeamPickerView::TeamView::rename() {
    askForTeamName("TeamPickerView",
                   engine::whileAlive(this, [this](const std::string& name) { takeName(name); }));
}

// The picker's teams are copies of the player's.
void TeamPickerView::TeamView::takeName(const std::string& name) {
    team->setName(name);
    team->save();
    // The name is carried over to the player's own team with the same seq, so that screens reading
    // My::teams agree with this one.
    for (TeamModel* own : My::teams()) {
        if (own->getSeq() == team->getSeq()) own->setName(name);
    }
    layout->setText("partyname", team->getName());
    // Held by the picker, because the answer to the request goes to it and not to this page. The
    // request comes last, once the name and the loading layer are in place.
    owner->loading = LoadingLayer::hold(owner);
    owner->getKeeper()->changePartyName(team);
}
