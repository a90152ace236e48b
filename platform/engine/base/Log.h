#pragma once

#include <string>
#include <vector>

namespace engine {

enum class LogPriority { verbose = 2, debug = 3, info = 4, warning = 5, error = 6 };

// Writes one line to standard error, from any thread. The last lines are kept for tests.
#if defined(__GNUC__)
__attribute__((format(printf, 3, 4)))
#endif
void log(LogPriority priority, const char* tag, const char* format, ...);

// For broken layouts and other slips of ours that the game survives: it logs and goes on.
#if defined(__GNUC__)
__attribute__((format(printf, 1, 2)))
#endif
void logAssertion(const char* format, ...);

// Oldest first, as "tag: text".
std::vector<std::string> recentLogLines();
void clearRecentLogLines();

}  // namespace engine
