#pragma once

namespace Quorvane::OSFunctionHelper {

// What the host tells the application.
class FunctionWrapper {
public:
    // Calls the application's handler in the next frame.
    static void notifyApplicationDidBecomeActive();

private:
    static void notifyApplicationDidBecomeActiveInMainThread(float seconds);
};

}  // namespace Quorvane::OSFunctionHelper
