#include "Classes/models/Unit/List/ThumbnailViewModelComparer.h"

#include "Classes/models/Unit/List/FilterList.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "Classes/models/Unit/List/UnitComparer.h"
#include "Classes/models/Unit/UnitModel.h"

#include <type_traits>
#include <typeinfo>

namespace {

// Nothing derives from the class, so comparing types does, which is quicker than a cast.
UnitModel* unitOf(Quorvane::ISimpleThumbnail* entry) {
    static_assert(std::is_final_v<ThumbnailViewModel>);
    if (!entry || typeid(*entry) != typeid(ThumbnailViewModel)) return nullptr;
    return static_cast<ThumbnailViewModel*>(entry)->getUnit();
}

}  // namespace

ThumbnailViewModelComparer::List ThumbnailViewModelComparer::filterByInfo(const List& list,
                                                                          const FilterInfo& settings) {
    return filterUnits(list, UnitFilter(settings), unitOf);
}

ThumbnailViewModelComparer::List ThumbnailViewModelComparer::filterByText(const List& list,
                                                                          const std::string& text,
                                                                          SearchCheck target) {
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
    return [compare = UnitComparer::getComparer(order, ascending)](Entry a, Entry b) {
        return compare(unitOf(a), unitOf(b));
    };
}
