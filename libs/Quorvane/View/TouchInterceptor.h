#pragma once

#include "platform/engine/Names.h"

#include <memory>
#include <string>

// Blocks every new touch while something on screen moves or waits. The brackets nest and may come from many
// places at once. What must work meanwhile listens at `getPriority() - 1`.
class TouchInterceptor {
public:
    // Blocks from when the owner is on the stage until the last copy is gone or the owner has left. Keep it
    // in a member, or let the callback that you wait for capture it.
    [[nodiscard]] static std::shared_ptr<void> hold(Node* owner);

    static void beginIntercept();
    static int endIntercept();  // how many are still open; one too many does nothing
    static bool isIntercepted();
    static int getPriority() { return -10000; }

    // Who blocks touches now, for error reports: "StageListView, TutorialDialogLayer".
    static std::string describeOwners();
};
