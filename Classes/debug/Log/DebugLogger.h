#pragma once

#include <memory>
#include <vector>

namespace Battle {

namespace Log {
class LogBase;
namespace Printer {
class PrinterBase;
}
}  // namespace Log

// A channel of the battle's debug log, known by its number: one object each, until the program ends.
class DebugLogger {
public:
    template <int N>
    static DebugLogger* getInstance() {
        static DebugLogger logger(N);
        return &logger;
    }
    DebugLogger(const DebugLogger&) = delete;

    // Nothing is recorded yet: this only empties the channel.
    void printAll(const std::shared_ptr<Log::Printer::PrinterBase>& printer) { entries.clear(); }

    const int channel;

private:
    explicit DebugLogger(int channel) : channel(channel) {}

    std::vector<std::shared_ptr<Log::LogBase>> entries;  // oldest first
};

}  // namespace Battle
