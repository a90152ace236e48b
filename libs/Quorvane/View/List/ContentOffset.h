#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/widget/ScrollView.h"

#include <algorithm>

namespace Quorvane {

// The screens count a scroll view's offset from the top of its content; the engine's is the position of the
// container. Content that fits has one place, the top left.
inline Vec2 offsetFromTop(const engine::ScrollView& view) {
    return view.getContentOffset() - Vec2(0, view.minContainerOffset().y);
}

inline Vec2 offsetInRange(const engine::ScrollView& view, Vec2 contentOffset) {
    const Vec2 lowest = view.minContainerOffset();
    return {std::max(std::min(lowest.x, 0.0f), std::min(contentOffset.x, 0.0f)),
            std::max(lowest.y, std::min(contentOffset.y, 0.0f))};
}

inline Vec2 contentOffsetFor(const engine::ScrollView& view, Vec2 fromTop) {
    return offsetInRange(view, fromTop + Vec2(0, view.minContainerOffset().y));
}

}  // namespace Quorvane
