/*
 * Draws one team as a page and turns touches on its places into requests to the keeper. readLayout
 * finds the buttons that the rest relies on; set then supplies the team, and resetStatus rebuilds
 * the places and sums from it. A tap asks the keeper to replace somebody, and a drag recognised by
 * SlotDrag ends in swap. Changes made while another screen is open are picked up in onEnter, not
 * drawn at once.
 */
#include "Classes/View/Team/Formation/TeamView.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Team/Formation/QuickTeamSelectLayer.h"
#include "Classes/View/Team/Formation/TeamNameDialog.h"
#include "Classes/View/Team/Formation/UnitPanel.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"

#include <utility>

using Drelm::Framework::CCBI::CCBManager;

namespace {

constexpr int kPlaces = 3, kBelowButtons = -1;
// Given to the content of a place that has a unit, and not to the empty picture. That is how
// getUnitPanel tells the two apart.
constexpr const char* kPanel = "panel";

}  // namespace

TeamFormationView::TeamView* TeamFormationView::TeamView::create(TeamFormationView* owner) {
    return engine::make<TeamView>(owner);
}

TeamFormationView::TeamView::TeamView() = default;

// The listener has a fixed priority and isn't tied to this node, while its function holds this. It
// is null if readLayout failed before making it.
TeamFormationView::TeamView::~TeamView() {
    if (statusListener) getEventDispatcher()->removeListener(statusListener);
}

bool TeamFormationView::TeamView::init(TeamFormationView* screen) {
    if (!Layer::init()) return false;
    owner = screen;
    if (!readLayout("View/Unit_Formation.ccbi", kPlaces)) return false;
    layout->whenTapped("ChangePartyName", [this] { rename(); });
    layout->whenTapped("ChangeParty", [this] { chooseTeam(); });
    return true;
}

// A touch on a place may also turn the page, or drag the unit.
bool TeamFormationView::TeamView::readLayout(const std::string& file, int slots) {
    layout = CCBManager::getInstance()->readFile<UILayer>(file);
    if (!layout) return false;
    addChild(layout);
    // Places count from 0 and the layout's names from 1: slot 0 is "Slot_1". One missing button
    // fails the whole page, since later code indexes slotButtons without checks.
    for (int slot = 0; slot < slots; ++slot) {
        const std::string name = "Slot_" + std::to_string(slot + 1);
        auto* button = layout->GetUIComponent<ResponsiveUINodeButton>(name);
        if (!button) return false;
        button->setSwallowsTouches(false);
        layout->whenTapped(name, [this, slot] { thumbTapped(slot); });
        slotButtons.push_back(button);
    }
    // Made after the loop, when slotButtons is complete.
    addChild(SlotDrag::create(this, slotButtons), kBelowButtons);
    // The event just leaves a mark; the rebuilding waits for onEnter, so many changes in a row
    // cost one redraw.
    statusListener = engine::CustomEventListener::create("UNIT_STATUS_CHANGED_EVENT",
                                                         [this](auto*) { statusChanged = true; });
    getEventDispatcher()->addListener(statusListener, -1);
    return true;
}

void TeamFormationView::TeamView::onEnter() {
    Layer::onEnter();
    if (!team) return;
    // The mark is read and cleared in one step. If it was set, the keeper isn't asked; if not, a
    // team the keeper reports as changed is still redrawn.
    if (std::exchange(statusChanged, false) || owner->getKeeper()->isChanged(team->getSeq())) refresh();
}

void TeamFormationView::TeamView::refresh() {
    // Cleared before the redraw, so that resetStatus doesn't work with values cached before the
    // change.
    team->clearCache();
    resetStatus();
}

// ---- What it shows ----

void TeamFormationView::TeamView::set(TeamModel* model) {
    team = model;
    const Vector<TeamModel*>& teams = owner->getTeams();
    layout->setText("lab_NowPartyNum", std::to_string(teams.getIndex(team) + 1));
    layout->setText("lab_MaxPartyNum", std::to_string(teams.size()));
    layout->setText("party_name", team->getName());
    resetStatus();
}

Node* TeamFormationView::TeamView::clearSlot(int slot) {
    ResponsiveUINodeButton* button = slotButtons[static_cast<std::size_t>(slot)];
    button->cancelAction();
    button->clearHighlightCache();
    // A panel left behind would keep its name, and getUnitPanel could find it instead of the new
    // one.
    button->removeAllChildren();
    return button;
}

// Rebuilds the three places from nothing and adds up the units' totals on the way; an empty place
// adds nothing. The cost isn't added up here but comes from the team.
void TeamFormationView::TeamView::resetStatus() {
    long long health = 0, attack = 0, defense = 0, heal = 0;
    for (int slot = 0; slot < kPlaces; ++slot) {
        Node* button = clearSlot(slot);
        UnitModel* unit = team->getUnit(slot);
        Node* content = nullptr;
        if (unit) {
            UnitPanel* panel = UnitPanel::create(unit, slot);
            // The panel reports to the same handler as the button beneath. Both handlers are
            // virtual, so a derived page gets its own versions called.
            panel->setTarget(this, &TeamView::thumbTapped, &TeamView::thumbPressed);
            content = panel;
            health += unit->getHpTotal();
            attack += unit->getAttackTotal();
            defense += unit->getDefenseTotal();
            heal += unit->getHealTotal();
        } else {
            content = engine::Sprite::create("06_Unit/bgi_PartySlot_Empty_v6_9_0.png");
        }
        // The middle of the button: a size of 200 by 300 gives (100, 150).
        content->setPosition(Vec2(button->getContentSize()) * 0.5f);
        button->addChild(content, 0, unit ? kPanel : "");
    }
    layout->setText("lab_SumCost", std::to_string(team->getCost()));
    layout->setText("lab_MaxCost", std::to_string(My::player()->getMaxCost()));
    layout->setText("lab_SumHP", std::to_string(health));
    layout->setText("lab_SumAttack", std::to_string(attack));
    layout->setText("lab_SumDefense", std::to_string(defense));
    layout->setText("lab_SumHeal", std::to_string(heal));
}

// The cast holds because resetStatus gives this name to unit panels alone.
TeamFormationView::UnitPanel* TeamFormationView::TeamView::getUnitPanel(int slot) const {
    return static_cast<UnitPanel*>(slotButtons[static_cast<std::size_t>(slot)]->getChildByName(kPanel));
}

// ---- Taps and drags ----

bool TeamFormationView::TeamView::isAt(int slot, const Vec2& point, bool isDrop) const {
    const UnitPanel* panel = getUnitPanel(slot);
    if (!panel) return SlotDrag::isOn(slotButtons[static_cast<std::size_t>(slot)], point);
    return isDrop ? panel->isUnder(point) : panel->contains(point);
}

// Just asks. The answer goes to the keeper's delegate, the screen, whose successSetLeaveUnit opens
// the list.
void TeamFormationView::TeamView::thumbTapped(int slot) {
    owner->getKeeper()->setLeaveUnit(team->getSeq(), slot);
}

// Needs a unit in the place. Panels are what report presses here, and an empty place has none.
void TeamFormationView::TeamView::thumbPressed(int slot) {
    DefaultTransition::pushTo(UnitDetailView::create(team->getUnit(slot)), true);
}

void TeamFormationView::TeamView::swap(int from, int to) {
    owner->getKeeper()->swap(team->getSeq(), from, to);
    // Redraws the whole page, because a swap can move more than the two places.
    resetStatus();
}

void TeamFormationView::TeamView::chooseTeam() {
    auto chosen = [this](int index) { owner->moveTo(index); };
    QuickTeamSelectLayer::show(owner->getTeams(), team->getSeq(), nullptr, engine::whileAlive(this, chosen));
}

void TeamFormationView::TeamView::rename() {
    // Holds the team the dialog was opened for, since the page may be given another one meanwhile.
    // The new name goes to that team, while the label shows the name of whichever team the page
    // has now.
    auto named = [this, renamed = team](const std::string& name) {
        renamed->setName(name);
        renamed->save();
        owner->getKeeper()->changePartyName(renamed);
        layout->setText("party_name", team->getName());
        if (auto* button = layout->GetUIComponent<ResponsiveUINodeButton>("ChangePartyName"))
            button->clearHighlightCache();
    };
    askForTeamName("TeamFormationView", engine::whileAlive(this, named));
}
