#pragma once

#include "Classes/Keeper/Coop/CoopRoomKeeperBase.h"

#include <set>

// For the player who opens the room. He says who is in it and in which order the units stand.
class CoopRoomKeeperHost : public CoopRoomKeeperBase {
public:
    explicit CoopRoomKeeperHost(BattleInformationModel* battle) : CoopRoomKeeperBase(battle) {}
    ~CoopRoomKeeperHost() override;

    void init() override;
    void startConnection() override;
    void disconnect(bool destroyAfter) override;
    void reconnect() override;
    void enterLobby() override;
    void initUnit() override;
    void sendUpdateUnit() override;
    void requestWaitingUnitFormation() override;
    virtual void swapIndex(int a, int b);  // two places of the common party

    // ---- CoopRoomStart.cpp ----

    int canGotoBattle() override;
    void requestMultiPrepare() override;
    virtual void requestBattle();
    // Not while the server is asked to open the battle, nor once it has: the answer decides.
    virtual void abortBattle();
    virtual void sendChatLog();                               // the room's talk, to the server
    virtual void sendProtocol100(const std::string& peerId);  // turns him away; nobody calls it yet

    void onConnection() override;
    void onLeaveLobby() override;
    void onJoinLobby() override;
    void onReady() override;
    void onAccepted(std::string peerId) override;
    void onDataReceived(std::string peerId, RTCProtocol protocol, const msgpack::object& value) override;
    void onPeerDisconnected(std::string peerId) override;
    void onConnectionFailed(std::string, int code, std::string message) override;

private:
    void drawSeed();
    void joinLobby();
    void editCoopModelFromRoomFilter();
    void resetSwapIndex();
    void forgetLeavers();
    void admit(const std::string& peerId, const std::string& record);
    const char* roleName() const override { return "Host"; }

    void sendProtocol2(const std::string& changed = "");  // whose new units have just been taken over
    void sendProtocol13(const std::string& peerId);
    void sendNotJoinBattlePlaying(const std::string& peerId);
    void sendPing();
    void protocol1Received(const std::string& peerId, const msgpack::object& value);
    void protocol10Received(const std::string& peerId);
    void protocol11Received(const std::string& peerId);
    void protocol12Received(const std::string& peerId, const msgpack::object& value);
    void recordReceived(const std::string& peerId, const std::string& text);
    void markMember(const std::string& peerId, bool isDone);

    // ---- CoopRoomStart.cpp ----

    bool sendProtocol3();
    void protocol4Received(const std::string& peerId);
    void sendProtocol5();
    void sendAbort();
    void sendHostError(int code);
    bool isAllPlayersReadied() const;
    void requestMultiStart();
    void battleOpened(const Fields& answer);
    void prepared() override;
    void prepareFailed(int code) override;
    void leftRoom() override;

    std::set<std::string> readyPeers;  // who has been checked for the battle that is asked for
    bool multiStartRequested = false;
    void failSendChatLog(const engine::ValueVector& lines);
    int chatLogTries = 5;
};
