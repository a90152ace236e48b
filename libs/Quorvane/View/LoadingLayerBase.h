#pragma once

namespace Quorvane {

// The loading indicator over everything, which takes every touch.
class LoadingLayerBase {
public:
    // Hides it, and none shows until `resumeShowLoading`: somebody has to answer a notice.
    static void suspendShowLoading() { suspended = true; }
    static void resumeShowLoading() { suspended = false; }

private:
    static inline bool suspended = false;
};

}  // namespace Quorvane
