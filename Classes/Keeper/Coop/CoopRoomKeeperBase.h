#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Coop/RTCMsgpackDelegate.h"
#include "libs/Quorvane/Internal/LocationWrapper.h"
#include "libs/Quorvane/Model/DelegatePtr.h"

#include <functional>
#include <map>
#include <string>

namespace Battle {
class BattleSceneBase;
}

// The room of a common battle, for one of its players. What must outlast a battle lies in the battle's
// information: afterwards a new controller takes the room over with `reconnect`.
// Stand-in: it knows its battle; nobody is connected, so that nothing is told to anybody.
class CoopRoomKeeperBase : public engine::Ref, public RTCMsgpackDelegate {
public:
    using RTCMsgpackDelegate::onDataReceived;

    enum CoopRoomState {
        StateNone = -1,
        StateInit = 0,
        StateConnecting = 3,
        StateConnected = 6,
        StateInRoom = 7,
        StateBattleRequested = 8,
        StateBattleApproved = 9,
        StateClosed = 11,
        StateError = 12
    };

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

    explicit CoopRoomKeeperBase(BattleInformationModel* battle) : battleInformation(battle) {}

    virtual Delegate* getDelegate() const { return delegate; }
    virtual void setDelegate(Delegate* screen) { delegate = screen; }
    virtual BattleInformationModel* getBattleInformationModel() { return battleInformation; }
    BattleInformationModel::PlayMode getSelectedPlayMode() const { return battleInformation->getPlayMode(); }
    RTC::Mode getConnectionMode() const { return battleInformation->getConnectionMode(); }
    virtual CoopRoomState getRoomState() { return roomState; }
    void setRoomState(CoopRoomState state) { roomState = state; }

    // ---- The connection ----

    virtual void init() {}
    virtual void startConnection() {}
    virtual bool isConnected() { return false; }
    virtual void onCheckConnected() {}  // the program has come back to the foreground
    virtual void disconnect(bool destroyAfter) {}
    virtual void reconnect() {}   // after a battle
    virtual void enterLobby() {}  // the player is back in the room, and ready
    virtual void forceDestroy() {}
    virtual bool isLowLatency() { return false; }  // to be asked in every frame
    virtual std::map<std::string, std::string> getCurrentJoinRoomMap() { return {}; }

    // ---- Who is there ----

    virtual engine::Vector<CoopPlayerModel*>& getPlayers() { return battleInformation->coopPlayers; }
    virtual engine::Vector<CoopUnitModel*>& getUnits() { return battleInformation->coopUnits; }
    virtual CoopPlayerModel* getCoopPlayer(const std::string& peerId) { return nullptr; }
    void chat(const std::string& text) {}
    void stamp(const std::string& stampId) {}

    // ---- The player changes his team ----

    virtual void requestWaitingUnitFormation() {}  // he begins
    virtual void initUnit() {}                     // his record is made anew from the battle's team
    virtual void arrangeUnits() {}                 // and the common party from all records
    virtual void sendUpdateUnit() {}               // the others learn it
    // Hears once whether the host has taken the change over.
    virtual void setUnitChangeCallback(std::function<void(bool)> callback) {
        unitChangeCallback = std::move(callback);
    }

    // ---- The battle ----

    virtual int canGotoBattle() { return 0; }  // else what forbids it
    virtual bool isReadyToBattle() { return false; }
    virtual void requestMultiPrepare() {}
    // To be called once the battle's scene is there: it hears the others from now on.
    virtual void handOverToBattleScene(Battle::BattleSceneBase* scene) {}

    void onDataReceived(std::string, RTCProtocol, const msgpack::object&) override {}
    void onDisconnected() override {}
    void onPeerDisconnected(std::string peerId) override {}
    void onConnectionFailed(std::string, int code, std::string message) override {}
    void onFailed(long code, std::string message, Quorvane::RTC::RTCInternalType) override {}

protected:
    std::function<void(bool)> unitChangeCallback;
    Quorvane::DelegatePtr<Delegate> delegate;

private:
    engine::RefPtr<BattleInformationModel> battleInformation;
    CoopRoomState roomState = StateNone;
};
