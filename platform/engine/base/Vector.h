/*
 * Keeps a list of counted objects alive: an element is retained when it enters the list and
 * released when it leaves, once for each place it holds, so an object listed twice is held twice.
 * Whatever drops elements takes the pointers out first and releases them last, because a release
 * may run a destructor that comes back to this list. Reading hands out plain pointers without a
 * retain, so whoever needs an object beyond its stay here must retain it.
 */
#pragma once

#include <algorithm>
#include <cassert>
#include <cstddef>
#include <initializer_list>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {

// A list that holds a reference to each element: Vector<Node*>. Null elements are allowed. Iterators run over
// the plain pointers, so sorting and shuffling change no counts.
template <class P>
class Vector {
    static_assert(std::is_pointer<P>::value, "Vector holds pointers to counted objects");

public:
    using value_type = P;
    using iterator = typename std::vector<P>::iterator;
    using const_iterator = typename std::vector<P>::const_iterator;
    using reverse_iterator = typename std::vector<P>::reverse_iterator;
    using const_reverse_iterator = typename std::vector<P>::const_reverse_iterator;

    Vector() = default;
    Vector(std::initializer_list<P> list) : elements(list) { retainAll(); }
    Vector(const Vector& other) : elements(other.elements) { retainAll(); }
    // The references move with the pointers, so no count changes, and the other list is left empty
    // with nothing to release.
    Vector(Vector&& other) noexcept : elements(std::exchange(other.elements, {})) {}
    ~Vector() { clear(); }
    Vector& operator=(const Vector& other) {
        // The temporary copy retains its elements before the old ones are released, so an object
        // in both lists survives the change.
        if (this != &other) *this = Vector(other);
        return *this;
    }
    Vector& operator=(Vector&& other) noexcept {
        if (this != &other) {
            std::vector<P> old = std::exchange(elements, std::exchange(other.elements, {}));
            releaseAll(old);
        }
        return *this;
    }

    // Assigning another object through an iterator would skip both retain and release; replace
    // does both.
    iterator begin() { return elements.begin(); }
    iterator end() { return elements.end(); }
    const_iterator begin() const { return elements.begin(); }
    const_iterator end() const { return elements.end(); }
    reverse_iterator rbegin() { return elements.rbegin(); }
    reverse_iterator rend() { return elements.rend(); }
    const_reverse_iterator rbegin() const { return elements.rbegin(); }
    const_reverse_iterator rend() const { return elements.rend(); }

    std::size_t size() const { return elements.size(); }
    bool empty() const { return elements.empty(); }
    void reserve(std::size_t count) { elements.reserve(count); }
    P at(std::size_t index) const {
        assert(index < elements.size() && "no such element");
        return elements[index];
    }
    P operator[](std::size_t index) const { return at(index); }
    P front() const { return at(0); }
    // The list must not be empty: 0 - 1 wraps round to the largest index and fails the assert in
    // at().
    P back() const { return at(elements.size() - 1); }
    bool contains(const std::remove_pointer_t<P>* object) const { return getIndex(object) >= 0; }
    // -1 when the object is not in the list.
    long getIndex(const std::remove_pointer_t<P>* object) const {
        auto found = std::find(elements.begin(), elements.end(), object);
        return found == elements.end() ? -1 : static_cast<long>(found - elements.begin());
    }

    void pushBack(P object) {
        elements.push_back(object);
        if (object) object->retain();
    }
    void pushBack(const Vector& other) {
        // The count is taken beforehand, so a list can be appended to itself: [a, b] becomes [a,
        // b, a, b].
        for (std::size_t i = 0, count = other.size(); i < count; ++i) pushBack(other[i]);
    }
    void insert(std::size_t index, P object) {
        assert(index <= elements.size() && "no such place");
        elements.insert(elements.begin() + static_cast<std::ptrdiff_t>(index), object);
        if (object) object->retain();
    }
    void replace(std::size_t index, P object) {
        assert(index < elements.size() && "no such element");
        // Retained first: if old and new are the same object, the release could otherwise destroy
        // it.
        if (object) object->retain();
        if (P old = std::exchange(elements[index], object)) old->release();
    }

    // An element is released after it has left the list: its destructor may use the list.
    void eraseObject(const std::remove_pointer_t<P>* object) {
        // Only the first occurrence goes: erasing a from [a, b, a] leaves [b, a].
        long index = getIndex(object);
        if (index >= 0) erase(static_cast<std::size_t>(index));
    }
    iterator erase(iterator position) {
        auto index = position - elements.begin();
        erase(static_cast<std::size_t>(index));
        // The release may have shortened the list, so the place is worked out afresh and held to
        // the end: index 3 with 2 elements left gives end().
        return elements.begin() +
               std::min<std::ptrdiff_t>(index, static_cast<std::ptrdiff_t>(elements.size()));
    }
    iterator erase(iterator first, iterator last) {
        std::vector<P> old(first, last);
        iterator next = elements.erase(first, last);
        // Kept as a number, since a destructor run by releaseAll may change the list and make the
        // iterator invalid.
        auto index = next - elements.begin();
        releaseAll(old);
        return elements.begin() +
               std::min<std::ptrdiff_t>(index, static_cast<std::ptrdiff_t>(elements.size()));
    }
    void erase(std::size_t index) {
        P old = at(index);
        elements.erase(elements.begin() + static_cast<std::ptrdiff_t>(index));
        if (old) old->release();
    }
    void popBack() { erase(elements.size() - 1); }
    void clear() {
        std::vector<P> old;
        old.swap(elements);
        releaseAll(old);
    }

    bool operator==(const Vector& other) const { return elements == other.elements; }
    bool operator!=(const Vector& other) const { return elements != other.elements; }

private:
    void retainAll() {
        for (P object : elements) {
            if (object) object->retain();
        }
    }
    static void releaseAll(const std::vector<P>& old) {
        for (P object : old) {
            if (object) object->release();
        }
    }

    std::vector<P> elements;
};

}  // namespace engine
