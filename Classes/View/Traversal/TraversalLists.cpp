/*
 * Fills two pickers for a board's party: one changes a single place, the other sets all places at
 * once. Both keep a pointer to the formation screen, write into its party, save through its
 * saveParty and then go back to it. Units that the board counts as used are greyed but stay
 * enabled, so a tap on them still reaches offerReset, which hands their stage to CellReset. Its
 * callback reloads the grid.
 */
#include "Classes/View/Traversal/TraversalLists.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/List/UnitMarks.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SortByKey.h"

#include <tuple>

using List = TraversalTeamFormationView::TraversalUnitListView;
using Choice = TraversalTeamFormationView::TraversalReshuffleListView;
using Quorvane::ISimpleThumbnail;

namespace {

bool isUsed(ISimpleThumbnail* entry, const std::set<int>& used) {
    const UnitModel* unit = UnitGrid::unitOf(entry);
    // An entry without a unit counts as unused, so a true result also promises that unitOf is not
    // null. offerReset relies on this.
    return unit && used.count(unit->getSeq()) > 0;
}

void markUsed(ThumbnailViewModel* entry) {
    // Doesn't disable the entry: both thumbnailTapped methods make no offer for a disabled one.
    entry->setGrayout(true);
    markUsedOnBoard(entry);
}

// True when the tapped one rests, and the player has been asked whether he shall come again.
bool offerReset(ISimpleThumbnail* entry, TraversalAreaModel* board, CellReset* cellReset) {
    // False lets the caller treat the tap as an ordinary choice; true means the tap is spent and
    // nobody may be placed.
    if (!isUsed(entry, board->getUsedUnits())) return false;
    cellReset->offer(UnitGrid::unitOf(entry)->getUsedTraversalStage(board), true);
    return true;
}

}  // namespace

// ---- For one place ----

List* List::create(TraversalTeamFormationView* owner, int slot) {
    return engine::make<TraversalUnitListView>(owner, slot);
}

bool List::init(TraversalTeamFormationView* screen, int place) {
    owner = screen;
    slot = place;
    if (!UnitListView::init(owner->getKeeper())) return false;
    cellReset = CellReset::create(owner->getTraversalKeeper(), [this] { grid->reload(); });
    addChild(cellReset);
    return true;
}

void List::initUnits(Entries& entries) {
    TraversalTeamModel* party = owner->getParty();
    const UnitModel* leaving = party->getUnit(slot);
    // The unit that leaves gives its cost back. With a limit of 100, a party of 90 and a leaving
    // unit of 20, room is 30: a unit of 30 still fits, one of 31 doesn't. An empty place gives
    // nothing back.
    const int room = My::player()->getMaxCost() - party->getCost() + (leaving ? leaving->getCost() : 0);
    std::set<int> members;
    for (int place = 0; place < kPlaces; ++place) {
        if (const UnitModel* member = party->getUnit(place)) members.insert(member->getSeq());
    }
    const std::set<int> used = owner->getBoard()->getUsedUnits();
    for (ISimpleThumbnail* cell : entries) {
        // The cast is unchecked, so the entries must all be ThumbnailViewModels that hold a unit.
        auto* entry = static_cast<ThumbnailViewModel*>(cell);
        const bool isMember = members.count(entry->getUnit()->getSeq()) > 0;
        // Members come first, including the one now in this slot, so a member who is also too dear
        // gets the in-use mark. A used unit that is too dear is disabled as well and thus brings
        // no offer to reset.
        if (isMember || entry->getUnit()->getCost() > room) {
            entry->setEnabled(false);
            entry->setGrayout(true);
            isMember ? markInUse(entry) : markTooDear(entry);
        } else if (isUsed(entry, used)) {
            markUsed(entry);
        }
    }
}

// Only this board counts here.
void List::sort(Entries& shown, SortOrder order, bool ascending) {
    if (order != SortOrder::UsedTraversal) return UnitListView::sort(shown, order, ascending);
    const std::set<int> used = owner->getBoard()->getUsedUnits();
    engine::sortByKey(shown, [&](ISimpleThumbnail* entry) {
        const UnitModel* unit = UnitGrid::unitOf(entry);
        // False is less than true, so with ascending set a used unit gets the lower first key
        // (true != true is false), and without it the higher one. Colour, id and seq decide
        // between equals.
        return std::make_tuple(isUsed(entry, used) != ascending, unit->getColor(), unit->getId(),
                               unit->getSeq());
    });
}

ThumbnailViewModel::IndicateStatuses List::statusOf(SortOrder order) {
    return order == SortOrder::UsedTraversal ? ThumbnailViewModel::IndicateStatuses::Level
                                             : UnitListView::statusOf(order);
}

void List::thumbnailTapped(int, ISimpleThumbnail* entry) {
    auto* tapped = dynamic_cast<ThumbnailViewModel*>(entry);
    // The order matters: disabled entries drop out before an offer can be made, and an offer ends
    // the tap before the party is touched.
    if (!tapped || !tapped->isEnabled() || offerReset(entry, owner->getBoard(), cellReset)) return;
    owner->getParty()->setUnit(slot, tapped->getUnit());
    // saveParty closes gaps, so the unit may end up in an earlier place than slot.
    owner->saveParty();
    DefaultTransition::popToPrevious(true);
}

// ---- All of them ----

Choice* Choice::create(TraversalTeamFormationView* owner) {
    return engine::make<TraversalReshuffleListView>(owner);
}

bool Choice::init(TraversalTeamFormationView* screen) {
    owner = screen;
    if (!ReshuffleListView::init(owner->getKeeper())) return false;
    cellReset = CellReset::create(owner->getTraversalKeeper(), [this] { grid->reload(); });
    addChild(cellReset);
    return true;
}

// Four pictures where three stand elsewhere.
void Choice::initComponents() {
    constexpr float kScale = 0.75f;
    ReshuffleListView::initComponents();
    tilingLayer->setShown("thumb4", true);
    Node* pictures = tilingLayer->GetUIComponent("thumbsBase");
    pictures->setScale(kScale);
    // The shift is added to the present position, so a second run on the same layer would move the
    // pictures again.
    pictures->setPosition(pictures->getPosition() + Vec2(85, 10));
}

void Choice::markUnits(const Entries& entries) {
    ReshuffleListView::markUnits(entries);
    const std::set<int> used = owner->getBoard()->getUsedUnits();
    for (ISimpleThumbnail* cell : entries) {
        auto* entry = dynamic_cast<ThumbnailViewModel*>(cell);
        // Runs after the base class, whose marks it respects: disabled entries and those with a
        // number of 0 or more stay as they are.
        if (entry && entry->isEnabled() && entry->getNumber() < 0 && isUsed(entry, used)) markUsed(entry);
    }
}

void Choice::thumbnailTapped(int index, ISimpleThumbnail* entry) {
    const auto* tapped = dynamic_cast<ThumbnailViewModel*>(entry);
    // Only a tap that led to an offer stops here; the base class handles the rest, disabled
    // entries included.
    if (tapped && tapped->isEnabled() && offerReset(entry, owner->getBoard(), cellReset)) return;
    ReshuffleListView::thumbnailTapped(index, entry);
}

void Choice::commit() {
    // With nobody chosen the party stays as it was and the screen stays open.
    if (chosen.empty()) return;
    for (int place = 0; place < kPlaces; ++place) {
        const auto index = static_cast<std::size_t>(place);
        // Replaces the whole party: with two chosen, places 0 and 1 are filled and the others
        // emptied, whoever stood there.
        owner->getParty()->setUnit(place, index < chosen.size() ? chosen[index] : nullptr);
    }
    owner->saveParty();
    DefaultTransition::popToPrevious(true);
}
