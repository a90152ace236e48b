#include "libs/Quorvane/RTC/RealTimeBehavior.h"

namespace Quorvane::RTC::Photon {

RealTimeServer* RealTimeServer::getInstance() {
    static auto* only = new RealTimeServer;
    return only;
}

RealtimeClient* RealtimeClient::getInstance() {
    static auto* only = new RealtimeClient;
    return only;
}

}  // namespace Quorvane::RTC::Photon
