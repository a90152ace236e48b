#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Coop/RTCMsgpackDelegate.h"
#include "libs/Quorvane/Internal/LocationWrapper.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"

#include <functional>
#include <map>
#include <string>
#include <utility>
#include <vector>

namespace Battle {
class BattleSceneBase;
}

// The room of a common battle, for one of its players. The host says who is there and in which order their
// units fight; the guests show it. What must outlast a battle lies in the battle's information: afterwards a
// new controller takes the room over with `reconnect`.
//
// A battle begins so: the host asks; each member has the server check him ("quest/multi/scan") and says that
// he is ready; then the host has the server open the battle ("quest/multi/crack") and tells all.
//
// The files: CoopRoomKeeperBase.cpp what both have in common, CoopRoomKeeperGuest.cpp, CoopRoomKeeperHost.cpp
// the open room, CoopRoomStart.cpp the host's way into the battle.
class CoopRoomKeeperBase : public Quorvane::KeeperBase, public RTCMsgpackDelegate {
public:
    using RTCMsgpackDelegate::onDataReceived;

    enum CoopRoomState {
        StateNone = -1,
        StateInit = 0,
        StateLocating = 1,  // this and the next: of connections that look for players nearby
        StateMatching = 2,
        StateConnecting = 3,
        StateConnected = 6,
        StateInRoom = 7,
        StateBattleRequested = 8,
        StateBattleApproved = 9,
        StateClosed = 11,
        StateError = 12
    };

    // No answer came to the battle's start: the server may have opened it, and its backup stays.
    bool isStartUnanswered = false;

    // The room's screen.
    class Delegate {
    public:
        virtual ~Delegate() = default;
        virtual void showOnInit() = 0;
        virtual void failRetrieveLocation(Quorvane::GetLocationError error, const char* message) = 0;
        virtual void successConnect() = 0;
        virtual void failConnect(int code) = 0;  // also: -1001 refused, -1002 they play already, -1003
        virtual void successReconnect() = 0;
        virtual void failReconnect(int code) = 0;
        virtual void roomContentsExpired() = 0;  // the units aren't known; new ones follow
        virtual void roomContentsUpdated() = 0;
        virtual void roomStateChanged(CoopRoomState state) = 0;
        virtual void roomClosed() = 0;  // the host has left
        virtual void successPrepare() = 0;
        virtual void battleRequested() = 0;
        virtual void approvedBattle() = 0;
        virtual void battleAborted(int code) = 0;  // -1: by the host
        virtual void disconnected() = 0;
        virtual void accidentallyDisconnected(long code) = 0;  // also: -1000 the host is gone, -1001
        virtual void receiveChat(int memberIndex, std::string text) = 0;
        virtual void receiveStamp(int memberIndex, std::string stampId) = 0;
        virtual void gotoUnitChange() = 0;
    };

    virtual Delegate* getDelegate() const { return delegate; }
    virtual void setDelegate(Delegate* screen) { delegate = screen; }
    virtual BattleInformationModel* getBattleInformationModel() { return battleInformation; }
    BattleInformationModel::PlayMode getSelectedPlayMode() const { return battleInformation->getPlayMode(); }
    RTC::Mode getConnectionMode() const { return battleInformation->getConnectionMode(); }
    virtual CoopRoomState getRoomState() { return roomState; }
    void setRoomState(CoopRoomState state);

    // ---- The connection ----

    virtual void init() = 0;
    virtual void startConnection() = 0;
    virtual bool isConnected();
    virtual void onCheckConnected();  // the program has come back to the foreground
    virtual void disconnect(bool destroyAfter);
    virtual void reconnect() = 0;   // after a battle
    virtual void enterLobby() = 0;  // the player is back in the room, and ready
    virtual void forceDestroy();
    virtual bool isLowLatency();  // to be asked in every frame
    virtual std::map<std::string, std::string> getCurrentJoinRoomMap();

    // ---- Who is there ----

    virtual engine::Vector<CoopPlayerModel*>& getPlayers() { return battleInformation->coopPlayers; }
    virtual engine::Vector<CoopUnitModel*>& getUnits() { return battleInformation->coopUnits; }
    int getRoomSize() const;  // players, and units of the common party
    // How many units each player brings at most.
    virtual int getMaxMember() const { return maxMember; }
    virtual void setMaxMember(int value) { maxMember = value; }
    virtual CoopPlayerModel* getCoopPlayer(const std::string& peerId);  // null: nobody of that name
    virtual bool replaceCoopPlayer(const std::string& peerId, CoopPlayerModel* player);  // false: nobody
    void chat(const std::string& text);
    void stamp(const std::string& stampId);

    // ---- The player changes his team ----

    virtual void requestWaitingUnitFormation() = 0;  // he begins
    virtual void initUnit() = 0;                     // his record is made anew from the battle's team
    virtual void arrangeUnits();                     // and the common party from all records
    virtual void sendUpdateUnit() = 0;               // the others learn it
    // Hears once whether the host has taken the change over.
    virtual void setUnitChangeCallback(std::function<void(bool)> callback) {
        unitChangeCallback = std::move(callback);
    }

    // ---- The battle ----

    virtual int canGotoBattle() = 0;  // else what forbids it
    virtual bool isReadyToBattle();
    virtual void requestMultiPrepare() = 0;
    // To be called once the battle's scene is there: it hears the others from now on.
    // Classes/Battle/Mediator/BattleDoor.cpp does it, since controllers know no scene.
    virtual void handOverToBattleScene(Battle::BattleSceneBase* scene);

    void onDisconnected() override;
    void onFailed(long code, std::string message, Quorvane::RTC::RTCInternalType) override;

protected:
    explicit CoopRoomKeeperBase(BattleInformationModel* battle) : battleInformation(battle) {}
    ~CoopRoomKeeperBase() override;

    template <class... Parameters, class... Given>
    void notify(void (Delegate::*event)(Parameters...), Given&&... given) {
        if (Delegate* screen = delegate) (screen->*event)(std::forward<Given>(given)...);
    }

    RTC::Behavior* connection() const { return RTC::getRTC(battleInformation); }
    CoopPlayerModel* own() const { return battleInformation->getMyOwnModel(); }
    bool isStarting() const { return roomState == StateBattleRequested || roomState == StateBattleApproved; }

    // Messages bear their numbers of RTCProtocol, also in both controllers.
    void sendProtocol8(const std::string& text);
    void sendProtocol9(const std::string& stampId);
    void protocol8Received(const std::string& peerId, const msgpack::object& value);
    void protocol9Received(const std::string& peerId, const msgpack::object& value);

    // The player with his team, as the others shall know him; what he was called and said before stays.
    void renewOwnRecord();
    void rebuildUnits();  // none while there is nobody to fight with
    void clearPartyData();

    // Has the server check the player, unless it has done so already.
    void prepare(int hostId);
    virtual void prepared() {}
    virtual void prepareFailed(int code);
    bool isPrepared = false, isPreparing = false;

    virtual void leftRoom() {}  // before all is taken apart
    void reportError(std::string where, const std::string& message, long code);
    virtual const char* roleName() const = 0;

    std::function<void(bool)> unitChangeCallback;
    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<BattleInformationModel> battleInformation;
    std::vector<std::string> lostPeers;  // since the start was asked for: the battle's scene deals with them
    bool destroyOnDisconnect = false;

private:
    CoopRoomState roomState = StateNone;
    int latencyCounter = 0;
    int maxMember = 3;
};
