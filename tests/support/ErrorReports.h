/*
 * Collects the messages of error reports as long as it lives. It takes the one shared listener, so
 * only one such object can hear at a time.
 */
#pragma once

#include "libs/Quorvane/Application/ErrorReport.h"

#include <mutex>
#include <string>
#include <vector>

// Hears the error reports of a test.
class ErrorReports {
public:
    ErrorReports() {
        Quorvane::ErrorReport::listener = [this](const std::string& message) {
            std::lock_guard lock(mutex);
            messages.push_back(message);
        };
    }
    ~ErrorReports() { Quorvane::ErrorReport::listener = nullptr; }

    std::vector<std::string> take() {
        std::lock_guard lock(mutex);
        // Empties the list as well, so each message is handed out once.
        return std::exchange(messages, {});
    }

private:
    std::mutex mutex;
    std::vector<std::string> messages;
};
