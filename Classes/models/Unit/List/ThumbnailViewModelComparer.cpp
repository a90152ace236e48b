/*
 * Lets lists of thumbnails use the filters and orders that are written for units. Each method
 * hands its list on together with `unitOf`, which finds the unit behind an entry and gives null
 * where there is none. UnitFilter lets null through and UnitComparer places it first, and that is
 * how headings survive `filterByInfo` and lead a sorted list.
 */
#include "Classes/models/Unit/List/ThumbnailViewModelComparer.h"

#include "Classes/models/Unit/List/FilterList.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "Classes/models/Unit/List/UnitComparer.h"
#include "Classes/models/Unit/UnitModel.h"

#include <typeinfo>

namespace {

// Nearly all entries are of the class itself, and comparing types is quicker than a cast.
UnitModel* unitOf(Quorvane::ISimpleThumbnail* entry) {
    // The `typeid` of a dereferenced null pointer throws, so null has to leave before the next
    // line.
    if (!entry) return nullptr;
    // A subclass fails the exact comparison and is still found by the slower cast.
    auto* unit = typeid(*entry) == typeid(ThumbnailViewModel) ? static_cast<ThumbnailViewModel*>(entry)
                                                              : dynamic_cast<ThumbnailViewModel*>(entry);
    return unit ? unit->getUnit() : nullptr;
}

}  // namespace

ThumbnailViewModelComparer::List ThumbnailViewModelComparer::filterByInfo(const List& list,
                                                                          const FilterInfo& settings) {
    return filterUnits(list, UnitFilter(settings), unitOf);
}

ThumbnailViewModelComparer::List ThumbnailViewModelComparer::filterByText(const List& list,
                                                                          const std::string& text,
                                                                          SearchCheck target) {
    // The search is made once for the whole list, so an ability search asks the database once and
    // not for each entry.
    return filterUnits(list, UnitFilter::Search(text, target), unitOf);
}

long long ThumbnailViewModelComparer::count(const List& list, const FilterInfo& settings) {
    return countUnits(list, UnitFilter(settings), unitOf);
}

void ThumbnailViewModelComparer::sort(List& list, SortOrder order, bool ascending) {
    UnitComparer::sort(list, order, ascending, unitOf);
}

std::function<bool(ThumbnailViewModelComparer::Entry, ThumbnailViewModelComparer::Entry)>
ThumbnailViewModelComparer::getComparer(SortOrder order, bool ascending) {
    // The inner comparer is captured by value, so the result can outlive this call.
    return [compare = UnitComparer::getComparer(order, ascending)](Entry a, Entry b) {
        return compare(unitOf(a), unitOf(b));
    };
}
