#pragma once

#include "Classes/models/Unit/FilterInfo.h"
#include "platform/engine/base/Vector.h"

#include <functional>

class FriendModel;

// Narrows and orders lists of friends and helpers by the unit that each lends. Those who lend none stay
// whatever is asked for, and come first. New lists keep the order of the old ones.
class FriendComparer {
public:
    using List = engine::Vector<FriendModel*>;

    static List filterByInfo(const List& list, const FilterInfo& settings);
    static List filterByText(const List& list, const std::string& text, SearchCheck target);
    static long long count(const List& list, const FilterInfo& settings);  // for the filter dialog

    // "Favorite" and "LastPlay" are the friend's own; then the units' colours decide, in the same direction.
    static void sort(List& list, SortOrder order, bool ascending);
    static std::function<bool(FriendModel*, FriendModel*)> getComparer(SortOrder order, bool ascending);
};
