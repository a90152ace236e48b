#pragma once

#include <string>

namespace Quorvane {

class DateTime;

// Notices that the device shows later, also while the game is closed. One for each id: a new one replaces it.
class LocalNotificationWrapper {
public:
    static void send(const std::string& message, int seconds, int id);
    // A moment that has passed shows nothing.
    static void send(const std::string& message, const DateTime& when, int id);
    static void cancel(int id);
};

}  // namespace Quorvane
