#pragma once

#include "platform/engine/Names.h"

#include <functional>

class GuidanceModel;

// Shows the pages of guidances.
class GuidanceDialogLayer {
public:
    // `onlyForced`: by itself, when a screen opens, and each guidance once.
    static void show(const Vector<GuidanceModel*>& guidances, bool onlyForced, int fixedPriority,
                     const std::function<void()>& completion) {}
};
