#pragma once

#include "libs/Quorvane/Internal/LocationWrapper.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/RTC/RTCDelegate.h"
#include "platform/engine/base/Ref.h"
#include "platform/kits/realtime/Client.h"

#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace Quorvane::RTC::Photon {

// A player's connection to the others over the real-time service: lobbies, rooms, and messages of up to
// 32,766 bytes. Peers bear their numbers in the room, as texts. A delegate hears everything from inside a
// timer; failures and the end only in the next frame.
//
// The files: RealtimeManager.cpp connects, serves and counts; RealtimeRooms.cpp; RealtimeMessages.cpp.
class RealtimeManager : public engine::Ref, public engine::realtime::Listener {
public:
    using Properties = std::map<std::string, std::string>;
    enum Status : int {
        Idle = 0,
        Starting = 1,
        Connected = 3,  // or entering a room
        InRoom = 4,
        LeavingRoom = 5,
        RoomLeft = 6,
        Disconnecting = 7,
        Disconnected = 8
    };
    // What a player brings along.
    struct Session {
        std::string displayName;
        std::string roomPassword;  // of his room, or of those that he looks for
        Coordinate location;
        std::uint8_t maxPlayers = 4;
        bool lobbyScaleOut = false;  // many lobbies, each for so many players
        int lobbyScaleOutMax = 0;
    };

    explicit RealtimeManager(RTCDelegate* delegate) : delegate(delegate) {}
    ~RealtimeManager() override;

    // Only players of the same program and the same data meet.
    static std::string getMatchingVersionString();

    bool initSessionForServer(const Session& session);
    bool initSessionForClient(const Session& session);
    void setDelegate(RTCDelegate* value) { delegate = value; }
    void disconnet();
    void dispose();  // says nothing more, and isn't served any more
    bool isConnected() const;
    bool isDisconnecting() const;

    void update(float seconds);
    void setServiceInterval(float seconds);
    void unscheduleUpdate();
    void setDisconnectTimeout(int milliseconds);  // always what the server has set
    int getStatus() const { return status; }
    void setStatus(Status value) { status = value; }

    // ---- How good the connection is: milliseconds ----

    int getPing() const { return client ? client->getRoundTripTime() : 0; }
    int getAvgPing() const { return averagePing; }
    void storePastPings(std::size_t most);
    std::vector<std::uint8_t> getPastPings() const { return pastPings; }  // one a second, its lowest 8 bits
    int getTimestampOfLastAck() const { return client ? client->getTimestampOfLastAck() : 0; }
    int getLongestDeltaBetweenSending();
    int getAvgLongestDeltaBetweenSending() const { return averageLongestDeltaBetweenSending; }
    void setTrafficStatsEnabled(bool on);
    bool getTrafficStatsEnabled() const { return client && client->getTrafficStatsEnabled(); }
    void resetTrafficStatus();
    Properties getNetworkPerfomanceInfo();

    // ---- RealtimeRooms.cpp ----

    // What a room tells those who look for one.
    static constexpr char KEY_SEEK_OPTION_LATITUDE[] = "seekOptionLatitude",
                          KEY_SEEK_OPTION_LONGITUDE[] = "seekOptionLongitude",
                          KEY_SEEK_OPTION_ACCURACY[] = "seekOptionACCURACY",
                          KEY_SEEK_OPTION_PASSWORD[] = "seekOptionPassword",
                          KEY_SEEK_OPTION_DISPLAY_NAME[] = "seekOptionDisplayName";

    bool joinLobby(const std::string& name);
    bool joinAutoLobby();  // the first numbered one with a free place
    bool leaveLobby();
    bool isJoinLobby() const { return client && client->getIsInLobby(); }
    bool createRoom(const Properties& properties);
    bool joinRoom(const std::string& name);
    bool leaveRoom();
    bool isJoinRoom() const { return client && client->getIsInRoom(); }
    bool isRoomMaster() const { return client && client->getLocalPlayer().isMaster; }
    void setIsRoomVisible(bool isVisible);
    void setIsRoomOpen(bool isOpen);
    // Whether new rooms are told.
    void setIsRoomUpdateList(bool on) { updateRoomList = on; }
    bool isRoomUpdateList() const { return updateRoomList; }
    // By name, the rooms of this lobby that have a free place and the player's password.
    std::map<std::string, Properties> getRoomMapList();
    Properties getRoomMap(const std::string& roomName) const;  // as it was when it appeared
    std::string getRoomName(const std::string& roomName) const;
    Properties getCurrentJoinRoomMap() const;
    std::string getJoinedRoomName() const;  // "" outside a room

    std::string getMyPlayerId() const;
    std::string getPlayerName(const std::string& peerId) const;
    std::vector<std::string> getMemberFromCurrentJoinRoom() const;
    int getMasterPlayerNumber() const { return masterPlayerNumber; }  // -1 before the first room

    // ---- RealtimeMessages.cpp ----

    // A message is one event or, above so many bytes, several.
    static constexpr int SEND_DATA_CODE = 100, SEND_DATA_CHUNK_CODE = 110, DISCARD_DATA_CHUNKS_CODE = 120;
    static constexpr std::size_t MAX_BYTES_PER_CHUNK = 1100;
    static constexpr char KEY_SEND_DATA[] = "a", KEY_SEND_DATA_SIZE[] = "b", KEY_CHUNK_GROUP[] = "c",
                          KEY_CHUNK_INDEX[] = "d", KEY_CHUNK_COUNT[] = "e";

    // In a room a reliable message goes out sooner or later.
    bool sendData(const char* data, std::size_t length, bool isReliable, std::uint8_t channel);
    bool sendDataTo(const std::string& peerId, const char* data, std::size_t length, bool isReliable,
                    std::uint8_t channel);

    void connectReturn(int code, const std::string& text) override;
    void disconnectReturn() override;
    void connectionErrorReturn(int code) override;
    void clientErrorReturn(int code) override;
    void warningReturn(int code) override;
    void serverErrorReturn(int code) override;
    void onAvailableRegions(const std::vector<std::string>& tokens,
                            const std::vector<std::string>& servers) override;

    void joinLobbyReturn() override;
    void leaveLobbyReturn() override;
    void onLobbyStatsUpdate(const std::vector<engine::realtime::LobbyStats>& lobbies) override;
    void onRoomListUpdate() override;
    void createRoomReturn(int localPlayerNumber, int code, const std::string& text) override;
    void joinRoomReturn(int localPlayerNumber, int code, const std::string& text) override;
    void leaveRoomReturn(int code, const std::string& text) override;
    void joinRoomEventAction(int playerNumber, const std::vector<int>& allNumbers,
                             const engine::realtime::Player& player) override;
    void leaveRoomEventAction(int playerNumber, bool isInactive) override;
    void customEventAction(int playerNumber, int eventCode,
                           const engine::realtime::Hashtable& content) override;

private:
    using Hashtable = engine::realtime::Hashtable;
    using Options = engine::realtime::RaiseEventOptions;
    struct Outgoing {
        std::string message;
        Options options;
    };
    struct Discard {  // a message whose last pieces were refused
        int group;
        std::int16_t sent;
        Options options;
    };
    struct Group {  // the pieces of a message that have come, by their numbers
        std::map<std::int16_t, std::string> chunks;
    };
    using Groups = std::map<int, Group>;

    bool initWithUserName(const Session& session);
    bool connectToClient();
    // In the next frame, if somebody hears it then.
    void report(std::function<void(RTCDelegate&)> what);
    void reportFailure(const char* format, int code);
    void reportConnectionFailed(int code, const std::string& text);

    bool sendDataWithOptions(const char* data, std::size_t length, bool isReliable, const Options& options);
    bool sendNow(const char* data, std::size_t length, bool isReliable, const Options& options);
    bool normalSendDataWithOptions(const char* data, std::size_t length, bool isReliable,
                                   const Options& options);
    bool chunkedSendDataWithOptions(const char* data, std::size_t length, const Options& options);
    bool sendDiscardChunkRequests();
    void sendKept();
    void forgetMessages();
    void sendDataEventAction(const std::string& sender, const Hashtable& content);
    void sendDataChunkEventAction(const std::string& sender, const Hashtable& content);
    void discardDataChunksEventAction(const std::string& sender, const Hashtable& content);

    std::unique_ptr<engine::realtime::Client> client;
    DelegatePtr<RTCDelegate> delegate;
    Session session;
    int status = Idle;
    bool isHost = false, connectAfterLeave = false, updateRoomList = true;

    int averagePing = 0, averageLongestDeltaBetweenSending = 0;
    std::vector<std::uint8_t> pastPings{0};
    float sampleSeconds = 0;
    int serviceSkipCount = 0;

    std::vector<engine::realtime::LobbyStats> lobbies;  // by name
    std::map<std::string, Properties> roomMaps;         // as last told
    std::map<int, std::string> playerNames;             // also of those who have met this player last
    int masterPlayerNumber = -1;

    int chunkGroupCounter = 0;
    std::deque<Outgoing> kept;  // refused; they go first
    std::deque<Discard> pendingDiscards;
    std::map<std::string, Groups> chunkBuffers;  // by sender
};

}  // namespace Quorvane::RTC::Photon
