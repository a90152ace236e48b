/*
 * Passes local notices on to a Java helper class, which is called for sending and cancelling. A
 * notice for a moment is first turned into one for a number of seconds.
 */
#include "libs/Quorvane/Notification/LocalNotificationWrapper.h"

#include "libs/Quorvane/Internal/JavaCall.h"
#include "libs/Quorvane/Time/DateTime.h"

#include <limits>

using Quorvane::Internal::callJava;

namespace Quorvane {
namespace {

constexpr const char* kHelper = "LocalNotificationHelper";

}  // namespace

void LocalNotificationWrapper::send(const std::string& message, int seconds, int id) {
    callJava<void>(kHelper, "send", "send", message, seconds, id);
}

void LocalNotificationWrapper::send(const std::string& message, const DateTime& when, int id) {
    constexpr double longest = std::numeric_limits<int>::max();
    // Casting a double beyond int's range is undefined, so a notice 100 years ahead, about 3.2
    // billion seconds, is cut to 2147483647.
    double seconds = std::clamp(when.getTimeSpanIn(TimeUnits::Seconds), -longest, longest);
    send(message, static_cast<int>(seconds), id);
}

void LocalNotificationWrapper::cancel(int id) {
    callJava<void>(kHelper, "cancel", "cancel", id);
}

}  // namespace Quorvane
