#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <iterator>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {
namespace sorting {

template <class Key, class Element>
struct Entry {
    template <class KeyOf>
    Entry(Element& from, KeyOf& keyOf) : key(keyOf(from)), element(std::move(from)) {}

    Key key;
    Element element;
};

// The elements, moved out of the list, with their keys.
template <class List, class KeyOf>
auto entriesOf(List& list, KeyOf keyOf) {
    using Element = typename std::iterator_traits<decltype(list.begin())>::value_type;
    using Key = std::decay_t<decltype(keyOf(*list.begin()))>;
    std::vector<Entry<Key, Element>> entries;
    entries.reserve(list.size());
    for (auto& element : list) entries.emplace_back(element, keyOf);
    return entries;
}

// Byte by byte from the lowest, without comparing. Equal ones keep their order.
template <class Ranked>
void sortRanks(std::vector<Ranked>& list) {
    std::uint64_t differing = 0;
    for (const Ranked& one : list) differing |= one.rank ^ list.front().rank;
    std::vector<Ranked> sorted(list.size());
    for (int shift = 0; shift < 64; shift += 8) {
        if (!(differing >> shift & 0xFF)) continue;
        std::array<std::size_t, 257> starts{};
        for (const Ranked& one : list) ++starts[(one.rank >> shift & 0xFF) + 1];
        for (std::size_t i = 1; i < starts.size(); ++i) starts[i] += starts[i - 1];
        for (const Ranked& one : list) sorted[starts[one.rank >> shift & 0xFF]++] = one;
        list.swap(sorted);
    }
}

}  // namespace sorting

// Sorts a list by what `keyOf` says of each element, which is asked once for each: dear keys cost no more
// than that, and no order can run in a circle. Equal ones keep their order.
//
//     engine::sortByKey(units, levelAndIdOf);
//     engine::sortByKey(names, lengthOf, std::greater<>());   // the longest first
template <class List, class KeyOf, class Before = std::less<>>
void sortByKey(List& list, KeyOf keyOf, Before before = {}) {
    auto entries = sorting::entriesOf(list, keyOf);
    // Addresses are cheap to move about, keys with texts in them aren't.
    std::vector<decltype(entries.data())> order;
    order.reserve(entries.size());
    for (auto& entry : entries) order.push_back(&entry);
    std::stable_sort(order.begin(), order.end(),
                     [&](const auto* a, const auto* b) { return before(a->key, b->key); });
    auto place = list.begin();
    for (auto* entry : order) *place++ = std::move(entry->element);
}

// The same, quicker for long lists: `rankOf` gives a key's number of 64 bits without sign, the lowest first,
// and only keys of the same rank are compared.
template <class List, class KeyOf, class RankOf, class Before>
void sortByRank(List& list, KeyOf keyOf, RankOf rankOf, Before before) {
    auto entries = sorting::entriesOf(list, keyOf);
    struct Ranked {
        std::uint64_t rank;
        decltype(entries.data()) entry;
    };
    std::vector<Ranked> order;
    order.reserve(entries.size());
    for (auto& entry : entries) order.push_back({rankOf(entry.key), &entry});
    sorting::sortRanks(order);
    for (auto first = order.begin(); first != order.end();) {
        const auto last =
            std::find_if(first, order.end(), [&](const Ranked& one) { return one.rank != first->rank; });
        if (last - first > 1)
            std::stable_sort(first, last, [&](const Ranked& a, const Ranked& b) {
                return before(a.entry->key, b.entry->key);
            });
        first = last;
    }
    auto place = list.begin();
    for (const Ranked& one : order) *place++ = std::move(one.entry->element);
}

}  // namespace engine
