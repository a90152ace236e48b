#pragma once

#include <cstddef>
#include <functional>
#include <utility>

namespace engine {

// Owns one reference. For members, and for closures that must keep an object until they have run.
template <class T>
class RefPtr {
public:
    RefPtr() = default;
    RefPtr(std::nullptr_t) {}
    RefPtr(T* object) : object(object) { retain(); }
    RefPtr(const RefPtr& other) : object(other.object) { retain(); }
    RefPtr(RefPtr&& other) noexcept : object(std::exchange(other.object, nullptr)) {}
    template <class U>
    RefPtr(const RefPtr<U>& other) : object(other.get()) {
        retain();
    }
    ~RefPtr() { release(object); }

    RefPtr& operator=(const RefPtr& other) { return *this = other.object; }
    RefPtr& operator=(RefPtr&& other) noexcept {
        release(std::exchange(object, std::exchange(other.object, nullptr)));
        return *this;
    }
    RefPtr& operator=(T* other) {
        if (other) other->retain();
        release(std::exchange(object, other));  // last: the old object's destructor may look at this pointer
        return *this;
    }

    template <class U>
    RefPtr& operator=(const RefPtr<U>& other) {
        return *this = static_cast<T*>(other.get());
    }

    // Takes over the reference that the caller holds, for a fresh `new`.
    static RefPtr adopt(T* fresh) {
        RefPtr pointer;
        pointer.object = fresh;
        return pointer;
    }

    void reset() { *this = static_cast<T*>(nullptr); }
    T* get() const { return object; }
    T* operator->() const { return object; }
    T& operator*() const { return *object; }
    operator T*() const { return object; }
    explicit operator bool() const { return object != nullptr; }

private:
    void retain() {
        if (object) object->retain();
    }
    static void release(T* old) {
        if (old) old->release();
    }

    T* object = nullptr;
};

}  // namespace engine

template <class T>
struct std::hash<engine::RefPtr<T>> {
    std::size_t operator()(const engine::RefPtr<T>& pointer) const { return std::hash<T*>()(pointer.get()); }
};
