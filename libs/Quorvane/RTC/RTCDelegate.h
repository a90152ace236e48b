#pragma once

#include <string>

namespace Quorvane::RTC {

enum class RTCInternalType : int { None, Service };

// Hears what happens on a connection to other players. Always on the main thread. Peers are named by texts.
class RTCDelegate {
public:
    virtual ~RTCDelegate() = default;

    virtual void onReady() {}       // the host's room is there
    virtual void onConnection() {}  // to the service; nobody has been met yet
    virtual void onJoinLobby() {}
    virtual void onLeaveLobby() {}
    virtual void onAvailable(std::string roomName) {}
    virtual void onUnavailable(std::string roomName) {}
    // One whole message. The bytes are gone after the call.
    virtual void onDataReceived(std::string peerId, const char* data, unsigned long size) = 0;
    virtual void onAccepted(std::string peerId) {}   // somebody has come into the room
    virtual void onConnected(std::string peerId) {}  // somebody was in the room when this player came
    virtual void onDisconnected() = 0;
    virtual void onPeerDisconnected(std::string peerId) = 0;
    virtual void onConnectionFailed(std::string peerId, int code, std::string message) = 0;
    virtual void onFailed(long code, std::string message, RTCInternalType kind) = 0;
};

}  // namespace Quorvane::RTC
