#pragma once

#include <string>

namespace Battle {
class HiddenObjectsStatusNode;
}

// Hides parts of the battle screen while the party carries statuses that say so. Targets: "enemy", "party",
// "disk", "header" and "tap_count"; who shows the last asks `isHidden`.
//
// After a change the battle scene calls `showAll`, then `hiddenObjects` for each status in its order.
class HiddenObjectController {
public:
    static void hiddenObjects(const Battle::HiddenObjectsStatusNode* status);
    static void showAll();
    static bool isHidden(const std::string& target);
};
