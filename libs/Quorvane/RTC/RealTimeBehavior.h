#pragma once

#include "libs/Quorvane/Internal/LocationWrapper.h"
#include "libs/Quorvane/RTC/IRTCBehavior.h"

namespace Quorvane::RTC::Photon {

// One end of a game played together over the real-time service.
// Stand-in: nobody is connected yet.
class RealTimeBehavior : public IRTCBehavior {
public:
    bool start(std::string, std::string, std::uint8_t, bool, int) override { return false; }
    bool stop() override { return false; }
    void init(RTCDelegate*) override {}
    bool isDestroy() override { return true; }
    // Of the room that this player is in, as the lobby shows it. A host has none.
    Properties getCurrentJoinRoomMap() { return {}; }

    // To be set before `start`.
    std::string roomPassword;
    Coordinate location;
};

// The host's end: it creates rooms.
class RealTimeServer : public RealTimeBehavior {
public:
    static RealTimeServer* getInstance();
};

// A guest's end: it finds and enters them.
class RealtimeClient : public RealTimeBehavior {
public:
    static RealtimeClient* getInstance();
    std::string getRoomName(const std::string& roomName) { return ""; }  // what its host calls himself
    Properties getRoomMap(const std::string& roomName) { return {}; }
    std::string getServerPeerId() { return ""; }  // the host's; "-1" before a room has been entered

    unsigned searchRadius = 1500;  // metres
};

}  // namespace Quorvane::RTC::Photon
