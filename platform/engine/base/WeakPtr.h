#pragma once

#include "platform/engine/base/Ref.h"

#include <memory>

namespace engine {

// Ends with an object; see WeakPtr.
class Life {
public:
    static std::weak_ptr<Life> of(Ref* object);

private:
    friend class Ref;
    static void end(const Ref* object);
};

// Knows an object without keeping it: null once it has died. For whoever is called back, where the caller may
// outlive it. Ask on the thread on which the object dies.
template <class T>
class WeakPtr {
public:
    WeakPtr() = default;
    WeakPtr(T* object) : object(object), life(Life::of(object)) {}

    T* get() const { return life.expired() ? nullptr : object; }
    T* operator->() const { return get(); }
    operator T*() const { return get(); }

private:
    T* object = nullptr;
    std::weak_ptr<Life> life;
};

}  // namespace engine
