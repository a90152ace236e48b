#pragma once

namespace Quorvane {

// The crash-report kit. Custom keys hold the state in which a crash happened. Any thread.
class CrashlyticsWrapper {
public:
    static void initialize();
    static void setPlayerId(int id);
    static void log(const char* line);
    static void setCustomKey(const char* key, const char* value);
};

}  // namespace Quorvane
