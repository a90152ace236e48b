#pragma once

#include <functional>
#include <map>
#include <string>

namespace Quorvane {

// Where code reports what should not have happened. The game itself keeps and sends none of it: reports are
// put together, cut at 4,095 bytes, and dropped unless somebody listens. Any thread.
class ErrorReport {
public:
    using Context = std::map<std::string, std::string>;

    static void sendError(const std::string& message);
    static void sendError(const std::string& message, const Context& context);
#if defined(__GNUC__)
    __attribute__((format(printf, 1, 2)))
#endif
    static void
    sendError(const char* format, ...);
#if defined(__GNUC__)
    __attribute__((format(printf, 2, 3)))
#endif
    static void
    sendError(const Context& context, const char* format, ...);

    // Hears each message, on the reporting thread: the desktop program's log, and tests. Set it while no
    // other thread runs.
    static std::function<void(const std::string& message)> listener;
};

}  // namespace Quorvane

// Leaves a trace of a failed check for the next crash report, and goes on. The newest one counts:
//
//     AssertMessage(item != nullptr, __FILE__, __LINE__, "not found item[%d]", id);
#if defined(__GNUC__)
__attribute__((format(printf, 4, 5)))
#endif
void AssertMessage(bool condition, const char* file, int line, const char* format, ...);
