/*
 * Formats printf-style messages, prints each to standard error and keeps the latest 500. log and
 * logAssertion both end in write; reading and clearing work on the same store, under its mutex.
 */
#include "platform/engine/base/Log.h"

#include <cstdarg>
#include <cstdio>
#include <deque>
#include <mutex>

namespace engine {
namespace {

constexpr std::size_t kLinesKept = 500;

struct Recent {
    std::mutex mutex;
    std::deque<std::string> lines;
};

Recent& recent() {
    // Never deleted, so destructors that run at exit can still log.
    static Recent* instance = new Recent;
    return *instance;
}

char letter(LogPriority priority) {
    switch (priority) {
        case LogPriority::verbose:
            return 'V';
        case LogPriority::debug:
            return 'D';
        case LogPriority::info:
            return 'I';
        case LogPriority::warning:
            return 'W';
        case LogPriority::error:
            return 'E';
    }
    return '?';
}

void write(LogPriority priority, const char* tag, const char* format, va_list arguments) {
    // Measuring uses up a va_list, so it gets a copy and `arguments` is left for the real
    // formatting.
    va_list again;
    va_copy(again, arguments);
    int length = std::vsnprintf(nullptr, 0, format, again);
    va_end(again);
    std::string line = std::string(tag ? tag : "") + ": ";
    // Zero, or a negative length, which means a formatting error, leaves just the tag.
    if (length > 0) {
        std::size_t start = line.size();
        // One more for vsnprintf's closing zero, which pop_back removes: tag `net` and text `12
        // items` need 5 + 8 + 1 = 14, then 13.
        line.resize(start + static_cast<std::size_t>(length) + 1);
        std::vsnprintf(&line[start], static_cast<std::size_t>(length) + 1, format, arguments);
        line.pop_back();
    }
    // One call for each line, so that the lines of several threads don't mix.
    std::fprintf(stderr, "%c %s\n", letter(priority), line.c_str());
    Recent& kept = recent();
    std::lock_guard<std::mutex> lock(kept.mutex);
    kept.lines.push_back(std::move(line));
    if (kept.lines.size() > kLinesKept) kept.lines.pop_front();
}

}  // namespace

void log(LogPriority priority, const char* tag, const char* format, ...) {
    va_list arguments;
    va_start(arguments, format);
    write(priority, tag, format, arguments);
    va_end(arguments);
}

void logAssertion(const char* format, ...) {
    va_list arguments;
    va_start(arguments, format);
    write(LogPriority::error, "assertion", format, arguments);
    va_end(arguments);
}

std::vector<std::string> recentLogLines() {
    Recent& kept = recent();
    std::lock_guard<std::mutex> lock(kept.mutex);
    // The copy is made before the lock is released.
    return {kept.lines.begin(), kept.lines.end()};
}

void clearRecentLogLines() {
    Recent& kept = recent();
    std::lock_guard<std::mutex> lock(kept.mutex);
    kept.lines.clear();
}

}  // namespace engine
