#pragma once

#include "Classes/Battle/Common/Factory/BaseCreator.h"

namespace Battle {

// Puts the debug variants of scenes and layers in place of the usual ones. Those of party and enemies come
// from Classes/debug/DebugTools.cpp.
class DebugCreator : public BaseCreator {
public:
    DebugCreator() : BaseCreator(Debug) {}

    // Makes the variant of a scene or a layer, not yet initialised. Null where there is none: the usual class
    // serves. Set in Classes/debug/, a line for each.
    template <class T>
    static inline T* (*form)() = nullptr;
    template <class T>
    static T* createInstance() {
        return form<T> ? form<T>() : new T;
    }
};

}  // namespace Battle
