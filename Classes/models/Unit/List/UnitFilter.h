#pragma once

#include "Classes/models/Unit/FilterInfo.h"

#include <set>

class UnitModel;

// The player's settings as one question. Made once for a list: what they ask of the master data is looked up
// here.
class UnitFilter {
public:
    explicit UnitFilter(FilterInfo settings);

    bool passes(UnitModel* unit) const;  // nobody (null) always does

    // The search alone. An unknown target finds nothing.
    struct Search {
        std::string text;
        SearchCheck target;
        std::set<int> abilityUnits;

        Search(std::string text, SearchCheck target);
        bool findsNothing() const;
        bool passes(UnitModel* unit) const;
    };
    bool findsNothing() const { return search.findsNothing(); }

private:
    FilterInfo settings;
    std::vector<UnitColor> colors;
    std::vector<int> rarities;
    Search search;
};
