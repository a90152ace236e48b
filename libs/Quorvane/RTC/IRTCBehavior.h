/*
 * Defines the common face of a connection between players, so that a game can use host or guest
 * over any transport through the same calls. A transport has to write start, stop, init and
 * isDestroy itself; the other methods have bodies that do nothing or answer with false, 0 or
 * something empty. Events travel the other way, through the RTCDelegate given to init or
 * setDelegate.
 */
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace Quorvane::Constants::Realtime {
enum RTCSendMode : int { Reliable, Unreliable };
}

namespace Quorvane::RTC {

// Declared only, as nothing but pointers to it are used here.
class RTCDelegate;

// One end of a game played together: the host's or a guest's, over one kind of connection. Peers are named by
// texts. What a connection doesn't offer answers with nothing.
class IRTCBehavior {
public:
    using RTCSendMode = Constants::Realtime::RTCSendMode;
    using Properties = std::map<std::string, std::string>;

    virtual ~IRTCBehavior() = default;

    // The answer tells whether the start was accepted; a transport that has no connection to offer
    // answers false, as BluetoothCommon does.
    virtual bool start(std::string displayName, std::string secondText, std::uint8_t maxMembers,
                       bool lobbyScaleOut, int lobbyScaleOutMax) = 0;
    virtual bool createRoom(Properties properties) { return false; }
    virtual bool stop() = 0;
    // False means not sent. A transport may have its own limit on length: RealTimeBehavior refuses
    // messages above 32766 bytes.
    virtual bool send(const char* data, unsigned length, std::uint8_t channel) { return false; }
    virtual bool sendTo(std::string peerId, const char* data, unsigned length, std::uint8_t channel) {
        return false;
    }
    // Overriding just one of the two sendTo hides the other for calls through the derived type,
    // unless a using declaration brings it back.
    virtual bool sendTo(std::vector<std::string> peerIds, std::string data, std::uint8_t channel) {
        return false;
    }
    virtual bool connectTo(std::string roomName) { return false; }
    virtual std::string getMyPeerId() { return ""; }
    virtual std::string getDisplayName(std::string peerId) { return ""; }
    virtual void enableSearchPeer(bool on) {}
    virtual bool isSearching() { return false; }
    virtual void setDelegate(RTCDelegate* delegate) {}
    // Unlike the other defaults this one keeps something: the mode holds for all later messages
    // until it is set again.
    virtual void setSendMode(RTCSendMode mode) { sendMode = mode; }
    virtual void init(RTCDelegate* delegate) = 0;
    virtual void destroy() {}
    virtual bool isDestroy() = 0;
    // In seconds, though a transport may count otherwise: RealTimeBehavior hands on whole
    // milliseconds.
    virtual void setDisconnectTimeout(float seconds) {}
    virtual void setServiceInterval(float seconds) {}
    virtual void forcedPooling() {}
    // 0 is also the answer of a transport that keeps no status, so it can't be told from a real 0.
    // The same goes for the figures below.
    virtual int getStatus() { return 0; }
    virtual int getPing() { return 0; }
    virtual std::vector<std::uint8_t> getPastPings() { return {}; }
    virtual void storePastPings(int) {}
    virtual int getAvgPing() { return 0; }
    virtual int getTimestampOfLastAck() { return 0; }
    virtual int getLongestDeltaBetweenSending() { return 0; }
    virtual int getAvgLongestDeltaBetweenSending() { return 0; }
    virtual void resetTrafficStatus() {}
    virtual void setTrafficStatsEnabled(bool on) {}
    virtual bool getTrafficStatsEnabled() { return false; }
    virtual Properties getNetworkPerfomanceInfo() { return {}; }
    virtual bool isConnected() { return false; }
    virtual std::map<std::string, Properties> getRoomMapList() { return {}; }
    virtual bool joinLobby(const char* name) { return false; }
    virtual bool joinAutoLobby() { return false; }
    virtual bool leaveLobby() { return false; }
    virtual bool isJoinLobby() { return false; }
    virtual bool isJoinRoom() { return false; }
    virtual bool isRoomMaster() { return false; }
    virtual void setIsRoomUpdateList(bool on) {}
    virtual bool isRoomUpdateList() { return false; }
    virtual std::vector<std::string> getMemberFromCurrentJoinRoom() { return {}; }

protected:
    RTCSendMode sendMode = Constants::Realtime::Reliable;  // of the next message
};

}  // namespace Quorvane::RTC
