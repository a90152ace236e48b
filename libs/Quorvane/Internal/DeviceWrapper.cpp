#include "libs/Quorvane/Internal/DeviceWrapper.h"

#include "libs/Quorvane/Internal/JavaCall.h"

namespace Quorvane::Internal {

int DeviceWrapper::getTimeDifference() {
    int seconds = callJava<int>("DeviceHelper", "getTimeDifference", "getTimeDifference");
    return seconds == -1 ? 0 : seconds;  // -1: no such method
}

}  // namespace Quorvane::Internal
