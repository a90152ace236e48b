#pragma once

#include "platform/engine/base/RefPtr.h"

#include <utility>

namespace engine {

// Leaves the object to the release pool, for a `create` that can't use `make`.
template <class T>
T* pooled(const RefPtr<T>& object) {
    object->retain();
    object->autorelease();
    return object;
}

// What a `create` does: a new object, initialised, in the release pool. Null when the initialisation fails.
//
//     static Badge* create(int count) { return engine::make<Badge>(count); }
template <class T, class... Given>
T* make(Given&&... given) {
    auto object = RefPtr<T>::adopt(new T);
    if (!object->init(std::forward<Given>(given)...)) return nullptr;
    return pooled(object);
}

}  // namespace engine
