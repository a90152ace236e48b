/*
 * Filters, counts and sorts friends by passing `unitOf` to the unit tools, so the unit lent in the
 * friend's selected colour decides. Sorting builds a `FriendKey` for an entry and compares keys;
 * for the friend's own orders its values are compared first, then the unit's key.
 */
#include "Classes/models/Friend/FriendComparer.h"

#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Unit/List/FilterList.h"
#include "Classes/models/Unit/List/UnitComparer.h"
#include "Classes/models/Unit/UnitModel.h"

using Quorvane::DateTime;

namespace {

UnitModel* unitOf(FriendModel* entry) {
    return entry ? entry->getHelper() : nullptr;
}

struct FriendKey {
    FriendKey(FriendModel* entry, SortOrder order)
        : isFriend(entry),
          isOwnOrder(order == SortOrder::Favorite || order == SortOrder::LastPlay),
          unit(unitOf(entry), isOwnOrder ? SortOrder::Color : order) {
        if (!entry || !isOwnOrder) return;
        if (order == SortOrder::Favorite) {
            // Ascending puts favourites first, as 0 < 1; descending puts them last.
            rank = entry->isFavorite() ? 0 : 1;
        } else {
            lastPlay = entry->getLastPlay();
        }
    }
    bool isBefore(const FriendKey& other, bool ascending) const {
        if (isOwnOrder) {
            // A null entry comes before a real one in both directions, and two null entries count
            // as equal.
            if (!isFriend || !other.isFriend) return !isFriend && other.isFriend;
            if (rank != other.rank) return ascending ? rank < other.rank : rank > other.rank;
            if (lastPlay != other.lastPlay)
                return ascending ? lastPlay < other.lastPlay : other.lastPlay < lastPlay;
        }
        return unit.isBefore(other.unit, ascending);
    }

    // Must stay declared before `unit`, whose initialiser reads `isOwnOrder`; members are
    // initialised in the order of declaration.
    bool isFriend, isOwnOrder;
    // Whichever of `rank` and `lastPlay` the order doesn't use keeps its default on both sides and
    // so ties.
    int rank = 0;
    DateTime lastPlay = DateTime::min();
    UnitComparer::Key unit;
};

}  // namespace

FriendComparer::List FriendComparer::filterByInfo(const List& list, const FilterInfo& settings) {
    return filterUnits(list, UnitFilter(settings), unitOf);
}

FriendComparer::List FriendComparer::filterByText(const List& list, const std::string& text,
                                                  SearchCheck target) {
    return filterUnits(list, UnitFilter::Search(text, target), unitOf);
}

long long FriendComparer::count(const List& list, const FilterInfo& settings) {
    return countUnits(list, UnitFilter(settings), unitOf);
}

void FriendComparer::sort(List& list, SortOrder order, bool ascending) {
    engine::sortByKey(
        list, [=](FriendModel* entry) { return FriendKey(entry, order); },
        [=](const FriendKey& a, const FriendKey& b) { return a.isBefore(b, ascending); });
}

// Captures order and direction by value, so the function can outlive this call; it builds two keys
// for each comparison.
std::function<bool(FriendModel*, FriendModel*)> FriendComparer::getComparer(SortOrder order, bool ascending) {
    return [=](FriendModel* a, FriendModel* b) {
        return FriendKey(a, order).isBefore(FriendKey(b, order), ascending);
    };
}
