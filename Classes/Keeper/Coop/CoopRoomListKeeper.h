#pragma once

#include "Classes/Keeper/Friend/FriendApplicationKeeper.h"
#include "Classes/Keeper/Friend/FriendListKeeper.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Coop/RTCMsgpackDelegate.h"
#include "libs/Quorvane/Internal/LocationWrapper.h"

#include <map>
#include <string>

// A guest looks for a room. He goes into the lobby where those lie that he may enter, and waits a little
// until their list has come.
//
// A room is its host's record, whose peer id is the room's name.
class CoopRoomListKeeper : public Ref,
                           public FriendListKeeper::Delegate,
                           public FriendApplicationKeeper::Delegate,
                           public RTCMsgpackDelegate {
public:
    using Rooms = Vector<CoopPlayerModel*>;
    using Properties = std::map<std::string, std::string>;  // what a host asks of his guests
    enum State : int {
        ListStateInit = 0,
        ListStateLocating = 1,
        ListStateRequestingFriends = 2,
        ListStateConnecting = 3,
        ListStateLeavingLobby = 4,
        ListStateJoiningLobby = 5,
        ListStateSearching = 6,
        ListStateReady = 7,
        ListStateRoomSelected = 8,
        ListStateDisconnecting = 9,
        ListStateError = 10
    };
    enum Selection : int { Selected = 0, Gone = 1, NotAdmitted = 2 };

    class Delegate {
    public:
        virtual ~Delegate() = default;
        virtual void showOnInit() = 0;
        virtual void failRetrieveLocation(Quorvane::GetLocationError error, const char* message) = 0;
        virtual void roomListUpdated() = 0;
        virtual void onConnected() = 0;  // and in the lobby
        virtual void disconnected() = 0;
        virtual void succesSearchRooms() = 0;
        virtual void failSearchRooms() = 0;
        virtual void accidentallyDisconnected(long code) = 0;
    };

    explicit CoopRoomListKeeper(BattleInformationModel* battle) : battleInformation(battle) {}
    ~CoopRoomListKeeper() override;

    State getRoomState() const { return roomState; }
    Delegate* getDelegate() const { return delegate; }
    void setDelegate(Delegate* screen) { delegate = screen; }
    BattleInformationModel* getBattleInformationModel() const { return battleInformation; }
    RTC::Mode getConnectionMode() const { return battleInformation->getConnectionMode(); }

    // ---- The connection ----

    void init();
    void startConnection();  // first asks for the player's friends
    bool isConnected() const;
    void refresh();  // the player is back from a room
    void disconnect(bool destroySession);
    void forceDestroy();
    // Where the player is, if anybody asks the device.
    bool isLocationEnable() const;
    void requestLocationSucceed(Quorvane::Coordinate place);  // nobody calls this and the next one yet
    void requestLocationFailed(Quorvane::GetLocationError error, const std::string& message);

    // ---- The rooms ----

    void startRoomSearch(float seconds);
    void stopRoomSearch();
    void refreshRoomList();
    const Rooms& getRooms() const { return roomList; }  // as of the last refresh
    // Those that admit the player first, among them those of friends; 30 at most.
    Rooms getRoomList() const;
    Rooms getAllRoomList() const;  // one for each host
    bool matchedRoomFilter(const Properties& room) const;
    bool checkRoomVersion(CoopPlayerModel* room) const;
    Selection select(CoopPlayerModel* room);  // as things are now
    int getSearchAreaId() const { return searchAreaId; }
    void setSearchAreaId(int id) { searchAreaId = id; }  // -1: every quest

private:
    void connectToService();
    void joinLobby();
    void onRoomSearchUpdate(float);
    void fail(const char* where, long code, const std::string& message);
    static CoopPlayerModel* readRoom(const std::string& name);

    void successInquireFriends() override { connectToService(); }
    void failInquireFriends(int) override { connectToService(); }  // with the friends known so far
    void successInquireSent() override {}
    void failInquireSent(int) override {}
    void successCancel() override {}
    void failCancel(int) override {}

    void onConnection() override;
    void onJoinLobby() override;
    void onLeaveLobby() override;
    using RTCMsgpackDelegate::onDataReceived;
    void onDataReceived(std::string, RTCProtocol, const msgpack::object&) override {}
    void onDisconnected() override;
    void onPeerDisconnected(std::string) override {}
    void onConnectionFailed(std::string, int code, std::string message) override;
    void onFailed(long code, std::string message, Quorvane::RTC::RTCInternalType) override;

    RefPtr<BattleInformationModel> battleInformation;
    Quorvane::DelegatePtr<Delegate> delegate;
    State roomState = ListStateInit;
    bool destroyOnDisconnect = false;
    Quorvane::Coordinate location;
    int searchAreaId = -1;
    Rooms roomList;
    RefPtr<FriendListKeeper> friendListKeeper;
    RefPtr<FriendApplicationKeeper> friendApplicationKeeper;
};
