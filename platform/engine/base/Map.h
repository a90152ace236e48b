/*
 * An ordered map of raw pointers that owns one reference to each element that isn't null. Adding
 * or copying retains, removing or destroying releases, and moves and swaps hand the references
 * over without touching the counts.
 */
#pragma once

#include <cstddef>
#include <map>
#include <type_traits>
#include <utility>

namespace engine {

// A map ordered by key that holds a reference to each element: Map<int, UnitModel*>.
template <class K, class P>
class Map {
    static_assert(std::is_pointer<P>::value, "Map holds pointers to counted objects");

public:
    using iterator = typename std::map<K, P>::iterator;
    using const_iterator = typename std::map<K, P>::const_iterator;

    Map() = default;
    Map(const Map& other) : elements(other.elements) {
        for (auto& entry : elements) {
            if (entry.second) entry.second->retain();
        }
    }
    // `other` is left empty, so its destructor releases nothing.
    Map(Map&& other) noexcept : elements(std::exchange(other.elements, {})) {}
    ~Map() { clear(); }
    Map& operator=(Map other) noexcept {
        elements.swap(other.elements);
        return *this;
    }

    iterator begin() { return elements.begin(); }
    iterator end() { return elements.end(); }
    const_iterator begin() const { return elements.begin(); }
    const_iterator end() const { return elements.end(); }
    std::size_t size() const { return elements.size(); }
    bool empty() const { return elements.empty(); }

    iterator find(const K& key) { return elements.find(key); }
    const_iterator find(const K& key) const { return elements.find(key); }
    bool contains(const K& key) const { return elements.count(key) != 0; }
    // Null when the key is absent.
    P at(const K& key) const {
        auto found = elements.find(key);
        // A stored null looks the same as a missing key here; contains tells them apart.
        return found == elements.end() ? nullptr : found->second;
    }

    // Replaces the key's earlier element.
    void insert(const K& key, P object) {
        // Retained first: inserting the object already there could otherwise release its last
        // reference before the retain.
        if (object) object->retain();
        if (P old = std::exchange(elements[key], object)) old->release();
    }
    void erase(const K& key) {
        auto found = elements.find(key);
        if (found != elements.end()) erase(found);
    }
    iterator erase(iterator position) {
        P old = position->second;
        iterator next = elements.erase(position);
        // Released once the entry is gone, so a destructor that looks in this map no longer finds
        // the object.
        if (old) old->release();
        return next;
    }
    void clear() {
        // The map is already empty when destructors run, so they may change it without disturbing
        // the loop.
        std::map<K, P> old;
        old.swap(elements);
        for (auto& entry : old) {
            if (entry.second) entry.second->release();
        }
    }

private:
    std::map<K, P> elements;
};

}  // namespace engine
