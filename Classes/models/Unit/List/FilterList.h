#pragma once

#include "Classes/models/Unit/List/UnitFilter.h"

#include <algorithm>

// What the lists of units and of friends have in common: one pass with a filter or a search. `unitOf` tells
// the unit of an entry, or null; such entries stay.

template <class List, class Filter, class UnitOf>
List filterUnits(const List& list, const Filter& filter, UnitOf unitOf) {
    List kept;
    if (filter.findsNothing()) return kept;
    for (auto* entry : list) {
        if (filter.passes(unitOf(entry))) kept.pushBack(entry);
    }
    return kept;
}

template <class List, class UnitOf>
long long countUnits(const List& list, const UnitFilter& filter, UnitOf unitOf) {
    if (filter.findsNothing()) return 0;
    return std::count_if(list.begin(), list.end(), [&](auto* entry) { return filter.passes(unitOf(entry)); });
}
