/*
 * Lets the player put a whole team together by tapping units in the list. `chosen` holds the
 * choice in team order; `initUnits` takes it from the selected team at first, and later taps
 * change it through `setChosen`, which brings the list's marks, the cost and the thumbnails into
 * line. `commit` makes a new team of it for the keeper, and the outcome arrives in
 * `successReshuffle` or `failReshuffle`.
 */
#include "Classes/View/Team/Formation/ReshuffleListView.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/List/UnitMarks.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/View/CCNodeUtil.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

#include <algorithm>
#include <utility>

using Quorvane::ISimpleThumbnail;

namespace {

// -1: he isn't among them.
int placeOf(const UnitModel* unit, const Vector<UnitModel*>& units) {
    // Compares by number, not by pointer, as the list may hold a newer object for the same unit.
    const auto found = std::find_if(units.begin(), units.end(), [unit](const UnitModel* other) {
        return other->getSeq() == unit->getSeq();
    });
    return found == units.end() ? -1 : static_cast<int>(found - units.begin());
}

int costOf(const Vector<UnitModel*>& units) {
    int cost = 0;
    for (const UnitModel* unit : units) cost += unit->getCost();
    return cost;
}

}  // namespace

TeamFormationView::ReshuffleListView* TeamFormationView::ReshuffleListView::create(
    TeamFormationKeeper* keeper) {
    return engine::make<ReshuffleListView>(keeper);
}

TeamFormationView::ReshuffleListView::ReshuffleListView() = default;
TeamFormationView::ReshuffleListView::~ReshuffleListView() = default;

bool TeamFormationView::ReshuffleListView::init(TeamFormationKeeper* given) {
    if (!UnitListView::init(given)) return false;
    grid->keepTouchesOf(tilingLayer->GetUIComponent("SubWindow"));
    // `initUnits` leaves this out while there is no grid, so the first drawing is made up for
    // here.
    showChosen();
    return true;
}

// The window with the chosen ones takes the counts' place, and the switcher goes onto it.
void TeamFormationView::ReshuffleListView::initComponents() {
    for (const char* shown : {"SubWindow", "thumbsBase"}) tilingLayer->setShown(shown, true);
    for (const char* hidden : {"Counts", "Levels", "UnitCount", "BugMAXUnitCount"}) {
        // These may be missing from a layout, hence the look before they are hidden.
        if (tilingLayer->getOptionalComponent(hidden)) tilingLayer->setShown(hidden, false);
    }
    Node* switcher = tilingLayer->GetUIComponent("status_switcher");
    switcher->setAnchorPoint(Vec2());
    Quorvane::CCNodeUtil::moveInto(tilingLayer->GetUIComponent("StatusSwitcherHolderExternal"), switcher);
    tilingLayer->whenTapped("btn_Decision", [this] { commit(); });
    tilingLayer->whenTapped("btn_Clear", [this] { setChosen({}); });
    // One thumbnail for each place in a team; their number is from then on the limit
    // `thumbnailTapped` and `markUnits` go by.
    for (int place = 1; place <= getPlaces(); ++place)
        memberThumbnails.push_back(tilingLayer->GetUIComponent<Thumbnail>("thumb" + std::to_string(place)));
}

UnitGrid::Settings TeamFormationView::ReshuffleListView::getSettings() const {
    UnitGrid::Settings settings;
    settings.spaceBelow = 200;
    settings.countsFolder = false;
    return settings;
}

// ---- Who is chosen ----

// Units may have changed or gone meanwhile: the choice stays, but for those who are no more.
void TeamFormationView::ReshuffleListView::initUnits(Entries& entries) {
    // `exchange` returns the old value, so the selected team is taken over the first time and not
    // again. Otherwise a refresh would bring back units the player had taken out.
    TeamModel* team = std::exchange(hasBegun, true) ? nullptr : getSelectedTeam();
    for (int place = 0; team && place < getPlaces(); ++place) {
        // Empty places are skipped and the rest moves up: units in places 0 and 2 become first and
        // second.
        if (UnitModel* unit = team->getUnit(place)) chosen.pushBack(unit);
    }
    // Goes through the choice on the outside, so its order stays, and takes the entries' own
    // objects in place of the old ones. Who has no entry drops out.
    Vector<UnitModel*> alive;
    for (const UnitModel* unit : chosen) {
        for (ISimpleThumbnail* entry : entries) {
            if (UnitGrid::unitOf(entry)->getSeq() == unit->getSeq()) alive.pushBack(UnitGrid::unitOf(entry));
        }
    }
    chosen = alive;
    markUnits(entries);
    if (grid) showChosen();
}

void TeamFormationView::ReshuffleListView::thumbnailTapped(int, ISimpleThumbnail* entry) {
    auto* tapped = dynamic_cast<ThumbnailViewModel*>(entry);
    // Those `markUnits` found too dear are disabled and don't react.
    if (!tapped || !tapped->getUnit() || !tapped->isEnabled()) return;
    // Changes a copy, which `setChosen` then takes over. Taking A out of A, B, C makes B the
    // first; with every place filled, a tap on another unit adds nobody.
    Vector<UnitModel*> units = chosen;
    const int place = placeOf(tapped->getUnit(), units);
    if (place >= 0)
        units.erase(static_cast<std::size_t>(place));
    else if (units.size() < memberThumbnails.size())
        units.pushBack(tapped->getUnit());
    setChosen(units);
}

void TeamFormationView::ReshuffleListView::setChosen(const Vector<UnitModel*>& units) {
    chosen = units;
    // The marks are set on the entries first, as the redraw is to show them.
    markUnits(grid->getEntries());
    grid->redraw();
    showChosen();
}

// While there is room the chosen ones are grey, then all others.
void TeamFormationView::ReshuffleListView::markUnits(const Entries& entries) {
    const bool isFull = chosen.size() == memberThumbnails.size();
    // What may still be spent: with a limit of 100 and 70 chosen, a unit of 31 is too dear and one
    // of 30 isn't.
    const int room = My::player()->getMaxCost() - costOf(chosen);
    for (ISimpleThumbnail* cell : entries) {
        UnitModel* unit = UnitGrid::unitOf(cell);
        if (!unit) continue;
        auto* entry = static_cast<ThumbnailViewModel*>(cell);
        const int place = placeOf(unit, chosen);
        // A chosen unit is exempt, since its cost is already counted; it has to stay enabled so
        // that it can be tapped away.
        const bool isTooDear = place < 0 && unit->getCost() > room;
        // Entries are marked again after each change, so the old message has to go before a new
        // one may be added.
        entry->clearMessages();
        entry->setNumber(place < 0 ? -1 : place + 1);
        entry->setEnabled(!isTooDear);
        // With room left, a chosen unit compares false with false and is grey, another false with
        // true and isn't. Once full, both turn round. Whoever is too dear is grey either way.
        entry->setGrayout(isTooDear || isFull == (place < 0));
        if (isTooDear) markTooDear(entry);
    }
}

void TeamFormationView::ReshuffleListView::showChosen() {
    const bool isAny = !chosen.empty();
    for (const char* button : {"btn_Decision", "btn_Clear"}) tilingLayer->setShown(button, isAny);
    for (const char* grey : {"btn_Decision_Disable", "btn_Clear_Disabled"})
        tilingLayer->setShown(grey, !isAny);
    tilingLayer->setText("txt_SumCost", std::to_string(costOf(chosen)));
    tilingLayer->setText("txt_MaxCost", std::to_string(My::player()->getMaxCost()));
    for (std::size_t place = 0; place < memberThumbnails.size(); ++place) {
        if (place < chosen.size())
            memberThumbnails[place]->set(ThumbnailViewModel::create(chosen[place]));
        else
            memberThumbnails[place]->clear();
    }
}

// ---- The decision ----

void TeamFormationView::ReshuffleListView::commit() {
    if (chosen.empty()) return;
    // A new team carries the choice, so the selected one isn't changed here. The first chosen unit
    // goes to place 0, and places beyond the choice aren't set.
    TeamModel* team = TeamModel::create();
    for (std::size_t place = 0; place < chosen.size(); ++place)
        team->setUnit(static_cast<int>(place), chosen[place]);
    keeper->reshuffle(team);
}

void TeamFormationView::ReshuffleListView::successReshuffle() {
    DefaultTransition::popToPrevious(true);
}

void TeamFormationView::ReshuffleListView::failReshuffle(int code) {
    // The list stays open and the choice as it is, so the player can decide again.
    showFailure(code);
}
