#pragma once

namespace Quorvane::OSFunctionHelper {

// What the host tells the application about its own state.
class FunctionWrapper {
public:
    // Any thread. The application hears of it in the next frame.
    static void notifyApplicationDidBecomeActive();

private:
    static void notifyApplicationDidBecomeActiveInMainThread();
};

}  // namespace Quorvane::OSFunctionHelper
