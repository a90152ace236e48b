// Who can be sold, who has been chosen for it, and many at once.
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Unit/Folder/CollectivelySelectDialog.h"
#include "Classes/View/Unit/Folder/UnitDisposalView.h"
#include "Classes/View/Unit/List/UnitMarks.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/List/ThumbnailStatusOf.h"
#include "Classes/models/Unit/List/ThumbnailViewModelComparer.h"
#include "Classes/models/Unit/UnitAwakeness.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>
#include <map>
#include <set>

using Quorvane::ISimpleThumbnail;

// The order counts: mark sets who is enabled, keepWhoCanBeSold drops from the choice whoever
// isn't, and number then writes places and grey for those enabled.
UnitGrid::Entries UnitDisposalView::makeEntries() {
    keeper->load();
    UnitGrid::Entries entries = UnitGrid::entriesOf(My::folder());
    mark(entries);
    keepWhoCanBeSold(entries);
    number(entries);
    return entries;
}

ThumbnailViewModel::IndicateStatuses UnitDisposalView::statusOf(SortOrder order) {
    return order == SortOrder::UsedTraversal ? ThumbnailViewModel::IndicateStatuses::Level
                                             : thumbnailStatusOf(order);
}

void UnitDisposalView::mark(const UnitGrid::Entries& entries) const {
    const std::set<int> inTeams = TeamModel::getAllMembers();
    for (ISimpleThumbnail* entry : entries) {
        auto* thumbnail = static_cast<ThumbnailViewModel*>(entry);
        const UnitModel* unit = thumbnail->getUnit();
        const bool isOnBoard = unit->isUsedTraversal(-1, -1, -1);
        const bool isInUse =
            inTeams.count(unit->getSeq()) > 0 || My::player()->isUseForHelper(unit->getSeq());
        if (isOnBoard) markUsedOnBoard(thumbnail);
        if (isInUse) markInUse(thumbnail);
        // A favourite gets no mark of its own here, but is kept from sale like the others.
        const bool stays = isOnBoard || isInUse || unit->isFavorite();
        thumbnail->setEnabled(!stays);
        // This grey lasts, as number passes over whoever isn't enabled.
        thumbnail->setGrayout(stays);
    }
}

// Whoever can't be sold any more isn't chosen any more.
void UnitDisposalView::keepWhoCanBeSold(const UnitGrid::Entries& entries) {
    std::set<int> free;
    for (ISimpleThumbnail* entry : entries) {
        const auto* thumbnail = static_cast<ThumbnailViewModel*>(entry);
        if (thumbnail->isEnabled()) free.insert(thumbnail->getUnit()->getSeq());
    }
    // remove_if keeps the order of those who stay, and with it the order of their numbers.
    chosen.erase(std::remove_if(chosen.begin(), chosen.end(), [&](int seq) { return free.count(seq) == 0; }),
                 chosen.end());
}

// Numbers in the order of choice. Grey is who is chosen, and when no more fit, who isn't.
void UnitDisposalView::number(const UnitGrid::Entries& entries) const {
    std::map<int, int> places;
    // The size is read before the insertion, so places start at 1: a choice of 40, 7, 12 gives 40
    // the 1, 7 the 2 and 12 the 3.
    for (int seq : chosen) places.emplace(seq, static_cast<int>(places.size()) + 1);
    const bool hasRoom = chosen.size() < kMost;
    for (ISimpleThumbnail* entry : entries) {
        auto* thumbnail = static_cast<ThumbnailViewModel*>(entry);
        if (!thumbnail->isEnabled()) continue;
        const auto found = places.find(thumbnail->getUnit()->getSeq());
        const bool isChosen = found != places.end();
        thumbnail->setNumber(isChosen ? found->second : -1);
        // With room left, true == true greys the chosen and false == true leaves the rest clear.
        // Once kMost are chosen it turns round: the chosen are clear and the rest grey.
        thumbnail->setGrayout(isChosen == hasRoom);
    }
}

// In the order of choice. Each chosen number must have an entry in the grid, or at() throws;
// keepWhoCanBeSold sees to that whenever entries are made.
Vector<ThumbnailViewModel*> UnitDisposalView::getChosen() const {
    std::map<int, ThumbnailViewModel*> units;
    for (ISimpleThumbnail* entry : grid->getEntries()) {
        auto* thumbnail = static_cast<ThumbnailViewModel*>(entry);
        units.emplace(thumbnail->getUnit()->getSeq(), thumbnail);
    }
    Vector<ThumbnailViewModel*> found;
    for (int seq : chosen) found.pushBack(units.at(seq));
    return found;
}

// ---- Many at once ----

namespace {

// Whether somebody of the unit's line has had all bugs: its first form, or one that this can become.
bool isLineBugMaxed(UnitModel* unit) {
    // First back to the earliest form, then forward through all that can come of it. If 30 came
    // from 20 and 20 from 10, the search starts at 10 and also finds branches that 30 itself isn't
    // on.
    std::set<int> seen{unit->getId()};
    RefPtr<UnitModel> first = unit;
    while (RefPtr<UnitModel> former = first->getAncestor()) {
        if (!seen.insert(former->getId()).second) {
            // The walk has no beginning then, so the lowest number met serves as one. Without this
            // the loop would never end.
            first = UnitModel::createFromId(*seen.begin());  // they lead in a circle
            break;
        }
        first = former;
    }
    Vector<UnitModel*> line;
    if (first) line.pushBack(first);
    seen = {first ? first->getId() : 0};
    // By index, because the line grows while it is walked; iterators could become invalid with
    // pushBack.
    for (std::size_t i = 0; i < line.size(); ++i) {
        if (line[i]->hasBugMaxed()) return true;
        for (UnitModel::Awakeness* awake : line[i]->getAwakes()) {
            // A form reached by two ways is taken once, which also ends circles. One that can't be
            // had is left out.
            UnitModel* next = seen.insert(awake->awakeId).second ? awake->getAwaked() : nullptr;
            if (next) line.pushBack(next);
        }
    }
    return false;
}

// Nobody has taken care of it yet.
bool isUntouched(UnitModel& unit) {
    // Up to five bugs still count as untouched: a unit at level 1 with 5 passes, with 6 it
    // doesn't.
    constexpr int kFewBugs = 5;
    return unit.getLevel() <= 1 && unit.getExperience() <= 0 && unit.getBug() <= kFewBugs &&
           unit.getWeapons().empty() && unit.getUnlockedSlotCount() <= 0;
}

}  // namespace

void UnitDisposalView::chooseMany() {
    using Dialog = CollectivelySelectDialog;
    constexpr const char* kCosts = "COLLECTIVELY_DISPOSAL_INFO";
    auto decided = [this](const Dialog::FilterInfo& info, bool bugMaxOnly) {
        // Saved before the selection, so the dialog opens with these costs next time, even if
        // nobody is found. The other option isn't saved.
        info.save(kCosts);
        collectivelySelect(info.costs, bugMaxOnly);
    };
    Dialog::showDialog(Dialog::FilterInfo::load(kCosts), {45, 48, 50, 53, 55, 58, 63, 68},
                       engine::whileAlive(this, decided));
}

void UnitDisposalView::collectivelySelect(const std::vector<int>& costs, bool bugMaxOnly) {
    // The new selection replaces the old one and isn't added to it.
    clear();
    // A copy, so sorting it leaves the order on the screen alone. Only units shown under the
    // present tab and filter are candidates.
    UnitGrid::Entries candidates = grid->getShown();
    // The order decides who gets in when more units fit than kMost allows.
    ThumbnailViewModelComparer::sort(candidates, SortOrder::Cost, false);
    std::map<int, bool> lines;  // asked once for each kind of unit
    auto isWanted = [&](UnitModel* unit) {
        if (!bugMaxOnly) return true;
        // try_emplace adds false for a new kind and tells that it is new. Ten units of one kind
        // thus walk their line once.
        const auto [line, isNew] = lines.try_emplace(unit->getId());
        if (isNew) line->second = isLineBugMaxed(unit);
        return line->second;
    };
    for (ISimpleThumbnail* entry : candidates) {
        if (chosen.size() == kMost) break;
        const auto* thumbnail = static_cast<ThumbnailViewModel*>(entry);
        UnitModel* unit = thumbnail->getUnit();
        // isWanted comes last because it may have to walk a whole line; the cheaper questions rule
        // out most work before it.
        if (thumbnail->isEnabled() && std::count(costs.begin(), costs.end(), unit->getCost()) > 0 &&
            isUntouched(*unit) && isWanted(unit))
            chosen.push_back(unit->getSeq());
    }
    // Shows numbers and totals before either dialog opens.
    updateTotal();
    if (chosen.empty())
        DialogLayer::showOKDialog(Quorvane::Localized::textOf("UnitDisposalView", "NO_SELECT_ITEM"), nullptr);
    else
        disposal();
}
