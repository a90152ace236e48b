#pragma once

// Blocks every new touch while something on screen moves or waits. The brackets nest and may come from many
// places at once. What must work meanwhile listens at `getPriority() - 1`.
class TouchInterceptor {
public:
    static void beginIntercept();
    static int endIntercept();  // how many are still open; one too many does nothing
    static bool isIntercepted();
    static int getPriority() { return -10000; }
};
