#pragma once

#include "libs/Quorvane/Internal/LocationWrapper.h"
#include "libs/Quorvane/RTC/IRTCBehavior.h"
#include "platform/engine/base/RefPtr.h"

namespace Quorvane::RTC::Photon {

class RealtimeManager;

// One end of a game played together over the real-time service. It is connected from `init` to `destroy`; at
// any other time it answers with nothing.
class RealTimeBehavior : public IRTCBehavior {
public:
    ~RealTimeBehavior() override;

    void init(RTCDelegate* delegate) override;
    void destroy() override;
    bool isDestroy() override { return !manager; }
    void setDelegate(RTCDelegate* delegate) override;

    bool start(std::string displayName, std::string, std::uint8_t maxMembers, bool lobbyScaleOut,
               int lobbyScaleOutMax) override;
    bool stop() override;
    bool isConnected() override;
    int getStatus() override;
    void setDisconnectTimeout(float seconds) override;
    void setServiceInterval(float seconds) override;
    void forcedPooling() override;

    using IRTCBehavior::sendTo;
    bool send(const char* data, unsigned length, std::uint8_t channel) override;
    bool sendTo(std::string peerId, const char* data, unsigned length, std::uint8_t channel) override;

    bool joinLobby(const char* name) override;
    bool joinAutoLobby() override;
    bool leaveLobby() override;
    bool isJoinLobby() override;
    std::map<std::string, Properties> getRoomMapList() override;
    void setIsRoomUpdateList(bool on) override;
    bool isRoomUpdateList() override;
    void enableSearchPeer(bool on) override;
    bool isSearching() override { return true; }
    bool isJoinRoom() override;
    bool isRoomMaster() override;
    // As the lobby showed it. A host's own room is on no list of his.
    Properties getCurrentJoinRoomMap();
    std::vector<std::string> getMemberFromCurrentJoinRoom() override;
    std::string getMyPeerId() override;
    std::string getDisplayName(std::string peerId) override;

    int getPing() override;
    std::vector<std::uint8_t> getPastPings() override;
    int getAvgPing() override;
    int getTimestampOfLastAck() override;
    int getLongestDeltaBetweenSending() override;
    int getAvgLongestDeltaBetweenSending() override;
    void resetTrafficStatus() override;
    void setTrafficStatsEnabled(bool on) override;
    bool getTrafficStatsEnabled() override;
    Properties getNetworkPerfomanceInfo() override;

    // To be set before `start`.
    std::string roomPassword;
    Coordinate location;

protected:
    explicit RealTimeBehavior(bool isHost);
    engine::RefPtr<RealtimeManager> manager;

private:
    // The manager's answer, or nothing without one.
    template <class Result, class... Parameters, class... Given>
    Result ask(Result (RealtimeManager::*question)(Parameters...), Given&&... given);
    template <class Result, class... Parameters, class... Given>
    Result ask(Result (RealtimeManager::*question)(Parameters...) const, Given&&... given);

    const bool isHost;
};

// The host's end: it creates rooms.
class RealTimeServer : public RealTimeBehavior {
public:
    static RealTimeServer* getInstance();
    bool createRoom(Properties properties) override;

private:
    RealTimeServer() : RealTimeBehavior(true) {}
};

// A guest's end: it finds and enters them.
class RealtimeClient : public RealTimeBehavior {
public:
    static RealtimeClient* getInstance();
    bool connectTo(std::string roomName) override;
    std::string getRoomName(const std::string& roomName);  // what its host calls himself
    Properties getRoomMap(const std::string& roomName);
    std::string getServerPeerId();  // the host's; "-1" before a room has been entered

    unsigned searchRadius = 1500;  // metres; so far every room is near enough

private:
    RealtimeClient() : RealTimeBehavior(false) {}
};

}  // namespace Quorvane::RTC::Photon
