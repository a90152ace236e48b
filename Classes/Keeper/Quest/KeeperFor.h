#pragma once

#include "platform/engine/base/Make.h"

// A new controller for what it is about, which its screen will hold:
//
//     HelperListView::create(keeperFor<HelperListKeeper>(battle))
template <class Keeper, class Subject>
Keeper* keeperFor(Subject* subject) {
    return engine::pooled(engine::RefPtr<Keeper>::adopt(new Keeper(subject)));
}
