#pragma once

#include "Classes/models/Unit/FilterInfo.h"
#include "platform/engine/base/Vector.h"

#include <functional>

namespace Quorvane {
class ISimpleThumbnail;
}

// Narrows and orders the lists that unit screens show. Entries without a unit, such as headings, stay
// whatever is asked for, and come first. New lists keep the order of the old ones.
class ThumbnailViewModelComparer {
public:
    using Entry = Quorvane::ISimpleThumbnail*;
    using List = engine::Vector<Entry>;

    static List filterByInfo(const List& list, const FilterInfo& settings);
    static List filterByText(const List& list, const std::string& text, SearchCheck target);
    static long long count(const List& list, const FilterInfo& settings);  // for the filter dialog

    static void sort(List& list, SortOrder order, bool ascending);
    // For a single comparison; whole lists are sorted much quicker.
    static std::function<bool(Entry, Entry)> getComparer(SortOrder order, bool ascending);
};
