#pragma once

#include "platform/engine/Names.h"

#include <functional>

class GuidanceModel;

namespace engine {
class Layer;
}

// Shows the pages of guidances, one after another.
// Stand-in: there is never anything to show.
class GuidanceDialogLayer {
public:
    // `automatic`: by itself, when a screen opens; only forced guidances, and each once. `closed` runs for
    // each that closes. Null when nothing is shown, and `closed` never runs.
    static engine::Layer* show(const Vector<GuidanceModel*>& guidances, bool automatic, int startIndex,
                               const std::function<void()>& closed = nullptr) {
        return nullptr;
    }
};
