#pragma once

#include "platform/engine/base/Vector.h"

// Of the lists of corps, teams and union units: the element in a place, or the first one with a number. Null
// when there is none.
template <class T>
T* elementAt(const engine::Vector<T*>& list, int index) {
    return index < 0 || index >= static_cast<int>(list.size()) ? nullptr
                                                               : list[static_cast<std::size_t>(index)];
}

template <class T, class Number>
T* elementWith(const engine::Vector<T*>& list, Number T::*number, int wanted) {
    for (T* element : list) {
        if (element->*number == wanted) return element;
    }
    return nullptr;
}
