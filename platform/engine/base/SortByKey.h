#pragma once

#include <algorithm>
#include <cstddef>
#include <functional>
#include <iterator>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {

// Sorts a list by what `keyOf` says of each element, which is asked once for each: dear keys cost no more than
// that, and no order can run in a circle. Equal ones keep their order.
//
//     engine::sortByKey(units, [](UnitModel* unit) { return std::make_tuple(-unit->getLevel(), unit->getId()); });
//     engine::sortByKey(names, lengthOf, std::greater<>());   // the longest first
template <class List, class KeyOf, class Before = std::less<>>
void sortByKey(List& list, KeyOf keyOf, Before before = {}) {
    using Element = typename std::iterator_traits<decltype(list.begin())>::value_type;
    using Key = std::decay_t<decltype(keyOf(*list.begin()))>;
    struct Entry {
        Key key;
        Element element;
    };
    std::vector<Entry> entries;
    entries.reserve(list.size());
    for (auto& element : list) {
        Key key = keyOf(element);
        entries.push_back({std::move(key), std::move(element)});
    }
    // Addresses are cheap to move about, keys with texts in them aren't.
    std::vector<Entry*> order;
    order.reserve(entries.size());
    for (Entry& entry : entries) order.push_back(&entry);
    std::stable_sort(order.begin(), order.end(),
                     [&](const Entry* a, const Entry* b) { return before(a->key, b->key); });
    auto place = list.begin();
    for (Entry* entry : order) *place++ = std::move(entry->element);
}

}  // namespace engine
