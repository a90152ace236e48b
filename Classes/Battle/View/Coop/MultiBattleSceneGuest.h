#pragma once

#include "Classes/Battle/View/Coop/ChatMultiBattleSceneBase.h"

#include <optional>

namespace Battle {

// A common battle on the device of a player who has come into another one's room. It begins, goes on after a
// defeat and ends when the host says so; without him there is no battle.
class MultiBattleSceneGuest : public ChatMultiBattleSceneBase {
public:
    static MultiBattleSceneGuest* create(BattleModel* model, BattleInformationModel* information,
                                         const Progress& progress);
    static engine::Scene* scene(BattleModel* model, BattleInformationModel* information,
                                const Progress& progress);  // null without a battle

    bool init(BattleModel* model, BattleInformationModel* information, const Progress& progress) override;
    bool isCurrentUnitMine() const override;
    bool isHost() const override { return false; }

    void update(float seconds) override;
    void updateBattleInitializeState(float seconds) override;
    void beginBattleInitializeEndState() override;
    void beginPlayerInputState() override;
    void beginBattleEndState() override;
    void onFailed() override;
    void openSelectGameOverLayer() override;
    void openContinueLayer() override;
    void onFeverModeApproved() override;
    void onFeverVotingDialogOkClosing() override;

    void onPeerDisconnected(std::string peerId) override;
    void onFailed(long code, std::string message, Quorvane::RTC::RTCInternalType kind) override;

protected:
    void hear(const std::string& peerId, RTCProtocol protocol, const msgpack::object& value) override;
    void feverUpdate(float seconds) override;

private:
    void closeWaitDialog();
    void doContinue();

    void recvRequestInitializeAck(const std::string& peerId, const msgpack::object& value);
    void sendBattleInitialize(const std::string& peerId, int number);
    void recvBattleStart();
    void protocol27Received(const msgpack::object& value);
    void recvRequestFinalizeAck(const std::string& peerId, const msgpack::object& value);
    void sendBattleFinalize(const std::string& peerId, int number);
    void recvBattleEnd();
    void recvNotJoinBattlePlaying(const msgpack::object& value);
    void recvWatchDogTimerReset();
    void recvRequestFeverResult(const std::string& peerId);
    void sendPlayerFeverResult(const std::string& peerId);
    void recvAllFeverResult(const msgpack::object& value);

    bool initializeReady = false;  // to begin
    bool hasBegun = false;
    bool battleEndReceived = false;  // the host says so
    bool waitingBattleEnd = false;   // until he does
    float watchdogElapsed = 0;       // the host's
    bool watchdogArmed = false;
    std::optional<bool> decision;  // whether the fallen party goes on; it may come early
    engine::WeakPtr<DialogLayer> waitContinueDialog;
    std::string feverRequesterPeerId;                         // who wants the results; "": nobody
    std::optional<std::vector<FeverBurstInfo>> feverResults;  // of all
    bool isRoomMaster = false, failureReported = false;
};

}  // namespace Battle
