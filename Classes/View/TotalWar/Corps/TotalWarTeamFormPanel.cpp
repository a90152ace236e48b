/*
 * Shows one team as four places, opens the unit screen on a tap and swaps two units after a drag.
 * `init` collects the buttons and hands them to SlotDrag, which comes back through `isAt`,
 * `slotLifted` and `swap`. The buttons stay for the panel's whole life, while `resetStatus` makes
 * their contents anew from the team. Without a team the places are empty, and taps and swaps do
 * nothing.
 */
#include "Classes/View/TotalWar/Corps/TotalWarTeamFormPanel.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/TotalWar/Corps/CorpsFigures.h"
#include "Classes/View/TotalWar/Corps/TotalWarTeamFormUnionUnit.h"
#include "Classes/View/TotalWar/Corps/TotalWarTeamFormView.h"
#include "Classes/View/TotalWar/Union/TotalWarUnionUnitView.h"
#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

using Drelm::Framework::UI::UILayer;

namespace {

// The name under which a unit's panel hangs in its button, so that `showStatusAndSkillInfo` finds
// it again.
constexpr const char* kPanel = "panel";

}  // namespace

bool TotalWarTeamFormPanel::init(TotalWarTeamFormView* screen) {
    constexpr int kPlaces = 4, kBelowButtons = -1;
    if (!Node::init()) return false;
    view = screen;
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/TotalWar/TotalWar_TeamForm_Panel.ccbi");
    if (!layout) return false;
    addChild(layout);
    for (int place = 0; place < kPlaces; ++place) {
        const std::string name = "Slot_" + std::to_string(place + 1);
        auto* button = layout->GetUIComponent<ResponsiveUINodeButton>(name);
        // One missing place fails the whole panel, so after `init` the list has exactly four
        // buttons and a place is also its index.
        if (!button) return false;
        button->setSwallowsTouches(false);  // it may be dragged, or the page turned
        layout->whenTapped(name, [this, place] { open(place); });
        slots.push_back(button);
    }
    // Made after the loop, because it is given the finished list; order -1 puts it beneath the
    // layout.
    addChild(SlotDrag::create(this, slots), kBelowButtons);
    return true;
}

void TotalWarTeamFormPanel::setUp(int index, TotalWarTeamModel* model) {
    teamIndex = index;
    team = model;
    resetStatus();
}

void TotalWarTeamFormPanel::resetStatus() {
    const auto folder = TotalWarUnionUnitModel::readFolder();
    CorpsFigures total;
    int place = 0;
    for (ResponsiveUINodeButton* button : slots) {
        button->cancelAction();
        button->clearHighlightCache();
        button->removeAllChildren();
        // An empty place gives null and adds nothing to the total. `place` has moved on by then,
        // so a unit at index 2 stays in the third button even if the second is empty.
        TotalWarUnionUnitModel* unit = team ? team->getUnionUnitFromIndex(place++) : nullptr;
        auto* panel = unit ? TotalWarTeamFormUnionUnit::create(unit, unit->isValid(folder)) : nullptr;
        if (!panel) continue;
        // Half the button's size is its middle: 100 by 80 gives (50, 40).
        panel->setPosition(Vec2(button->getContentSize()) * 0.5f);
        button->addChild(panel, 0, kPanel);
        total += CorpsFigures::of(*unit);
    }
    total.show(layout, "lblTotal");
    layout->setPicture("sprNumber", "tw_team_" + std::to_string(teamIndex + 1) + ".png");
    // The panels are new and must be told which slot the view is showing.
    showStatusAndSkillInfo(view->getSlot());
}

void TotalWarTeamFormPanel::showStatusAndSkillInfo(TotalWarUnionSlotType slot) {
    for (ResponsiveUINodeButton* button : slots) {
        // The cast holds because `resetStatus` alone adds children under this name; an empty place
        // has none and is skipped.
        if (auto* panel = static_cast<TotalWarTeamFormUnionUnit*>(button->getChildByName(kPanel)))
            panel->showStatusAndSkill(slot);
    }
}

// ---- Taps and drags ----

void TotalWarTeamFormPanel::open(int unionIndex) {
    if (!team) return;
    DefaultTransition::pushTo(
        TotalWarUnionUnitView::create(view->getCorps(), team, unionIndex, view->getStage()), true);
}

bool TotalWarTeamFormPanel::isAt(int slot, const Vec2& point, bool) const {
    return SlotDrag::isOn(slots[static_cast<std::size_t>(slot)], point);
}

void TotalWarTeamFormPanel::slotLifted() {
    // The buttons let touches through, so the pages would feel the same drag.
    view->restPages();
}

void TotalWarTeamFormPanel::swap(int from, int to) {
    if (!team) return;
    team->swapUnionUnit(from, to);
    view->teamChanged();
}
