#pragma once

#include <cstddef>
#include <cstdint>
#include <limits>
#include <typeinfo>

namespace Drelm::Framework::Battle {

// dynamic_cast for objects of a few classes that are asked over and over: ten times as quick. Where a T lies
// in an object depends only on the object's class, so the answer of the first is kept. For the main thread,
// and not for classes with virtual bases.
template <class T, class Base>
T* quickCast(Base* object) {
    struct Answer {
        const std::type_info* type;
        std::ptrdiff_t offset;
    };
    constexpr std::size_t kPlaces = 64;  // classes that share one ask anew by turns
    constexpr std::ptrdiff_t kNone = std::numeric_limits<std::ptrdiff_t>::min();
    static Answer answers[kPlaces];

    if (!object) return nullptr;
    const std::type_info* type = &typeid(*object);
    const auto key = reinterpret_cast<std::uintptr_t>(type);
    Answer& answer = answers[(key >> 4 ^ key >> 10) % kPlaces];
    const auto address = reinterpret_cast<std::uintptr_t>(object);
    if (answer.type != type) {
        T* found = dynamic_cast<T*>(object);
        const auto place = reinterpret_cast<std::uintptr_t>(found);
        answer = {type, found ? static_cast<std::ptrdiff_t>(place - address) : kNone};
    }
    if (answer.offset == kNone) return nullptr;
    return reinterpret_cast<T*>(address + static_cast<std::uintptr_t>(answer.offset));
}

}  // namespace Drelm::Framework::Battle
