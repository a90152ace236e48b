#pragma once

#include "Classes/Keeper/Coop/CoopRoomKeeperBase.h"

// For the players who come into somebody else's room. Who is there they learn from the host, and believe only
// him.
class CoopRoomKeeperGuest : public CoopRoomKeeperBase {
public:
    explicit CoopRoomKeeperGuest(BattleInformationModel* battle) : CoopRoomKeeperBase(battle) {}
    ~CoopRoomKeeperGuest() override;

    // The one who was chosen from the list of rooms.
    virtual CoopPlayerModel* getRoom() { return battleInformation->getRoom(); }
    virtual CoopPlayerModel* getHostPlayer() { return battleInformation->getHostModel(); }
    // The host has refused the player's new units, and he is choosing others: a battle waits for him.
    void setWaitingUnitChangeComp(bool value) { waitingUnitChangeComp = value; }

    void init() override;
    void startConnection() override;
    void reconnect() override;
    void enterLobby() override;
    int canGotoBattle() override;
    void requestMultiPrepare() override {}  // not before the host asks
    void initUnit() override { renewOwnRecord(); }
    void sendUpdateUnit() override;
    void requestWaitingUnitFormation() override;

    void onDataReceived(std::string peerId, RTCProtocol protocol, const msgpack::object& value) override;
    void onConnected(std::string peerId) override;
    void onPeerDisconnected(std::string peerId) override;
    void onConnectionFailed(std::string, int code, std::string message) override;

private:
    static constexpr const char* SCHEDULE_KEY_CHECK_MASTER = "checkRoomMasterSchedule";

    void sendProtocol1();  // at short range only
    void sendProtocol4();
    void sendProtocol10();  // again and again, until the host has understood
    void sendProtocol11();
    void sendProtocol12();
    void sendOwnRecord(RTCProtocol protocol);
    void protocol2Received(const msgpack::object& value);
    void protocol3Received();
    void protocol5Received();
    void abortReceived();
    void hostErrorReceived(const msgpack::object& value);
    void protocol13Received(const msgpack::object& value);
    void protocol100Received(const msgpack::object& value);
    void recvNotJoinBattlePlaying(const msgpack::object& value);

    bool isForMe(const msgpack::object& peerId) const;
    void playChange(std::size_t before) const;
    void fail(void (Delegate::*event)(int code), int code);
    void tellChange(bool isAccepted);
    // Until the host has told who is there, he may have gone.
    void watchHost();
    void checkRoomMasterSchedule(float);
    void prepared() override;
    void prepareFailed(int code) override;
    void leftRoom() override;
    const char* roleName() const override { return "Guest"; }

    bool waitingUnitChangeComp = false, unitChangeNotified = false, isAwaited = false;
};
