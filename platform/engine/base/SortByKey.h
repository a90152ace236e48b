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

// Makes the keys, lets `sort` order the addresses of the entries, and puts the elements in their places.
// Addresses are cheap to move about, keys with texts in them aren't.
template <class List, class KeyOf, class Sort>
void sortEntries(List& list, KeyOf keyOf, Sort sort) {
    using Element = typename std::iterator_traits<decltype(list.begin())>::value_type;
    using Key = std::decay_t<decltype(keyOf(*list.begin()))>;
    std::vector<Entry<Key, Element>> entries;
    entries.reserve(list.size());
    for (auto& element : list) entries.emplace_back(element, keyOf);
    std::vector<Entry<Key, Element>*> order;
    order.reserve(entries.size());
    for (auto& entry : entries) order.push_back(&entry);
    sort(order);
    auto place = list.begin();
    for (auto* entry : order) *place++ = std::move(entry->element);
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
    sorting::sortEntries(list, keyOf, [&](auto& order) {
        std::stable_sort(order.begin(), order.end(),
                         [&](const auto* a, const auto* b) { return before(a->key, b->key); });
    });
}

// The same, quicker for long lists: `rankOf` gives a key's number of 64 bits without sign, the lowest first,
// and only keys of the same rank are compared.
template <class List, class KeyOf, class RankOf, class Before>
void sortByRank(List& list, KeyOf keyOf, RankOf rankOf, Before before) {
    sorting::sortEntries(list, keyOf, [&](auto& order) {
        struct Ranked {
            std::uint64_t rank;
            typename std::decay_t<decltype(order)>::value_type entry;
        };
        std::vector<Ranked> ranks;
        ranks.reserve(order.size());
        for (auto* entry : order) ranks.push_back({rankOf(entry->key), entry});
        sorting::sortRanks(ranks);
        for (auto first = ranks.begin(); first != ranks.end();) {
            const auto last =
                std::find_if(first, ranks.end(), [&](const Ranked& one) { return one.rank != first->rank; });
            if (last - first > 1)
                std::stable_sort(first, last, [&](const Ranked& a, const Ranked& b) {
                    return before(a.entry->key, b.entry->key);
                });
            first = last;
        }
        std::transform(ranks.begin(), ranks.end(), order.begin(),
                       [](const Ranked& one) { return one.entry; });
    });
}

}  // namespace engine
