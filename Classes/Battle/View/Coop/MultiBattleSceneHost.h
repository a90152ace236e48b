#pragma once

#include "Classes/Battle/Common/Turn/StateSnapshot.h"
#include "Classes/Battle/View/Coop/ChatMultiBattleSceneBase.h"
#include "Classes/Battle/View/Coop/Handshake.h"
#include "Classes/Battle/View/Scene/ContinueQuestions.h"

#include <deque>

namespace Battle {

// A common battle on the device of the player who has opened the room. He decides for all when it begins and
// ends, and whether a fallen party rises again. Who leaves gives his units to him; once all have left, or he
// has lost them, he plays on alone.
class MultiBattleSceneHost : public ChatMultiBattleSceneBase {
public:
    static MultiBattleSceneHost* create(BattleModel* model, BattleInformationModel* information,
                                        const Progress& progress);
    static engine::Scene* scene(BattleModel* model, BattleInformationModel* information,
                                const Progress& progress);  // null without a battle

    bool init(BattleModel* model, BattleInformationModel* information, const Progress& progress) override;
    bool isCurrentUnitMine() const override;
    bool isHost() const override { return true; }

    void update(float seconds) override;
    void updateBattleInitializeState(float seconds) override;
    void beginBattleInitializeEndState() override { starting.begin(); }
    void beginBattleEndState() override;
    void ExecuteSkill(UnitNode* unit) override;
    void openSelectGameOverLayer() override;
    void openContinueLayer() override;
    void onFeverModeApproved() override;
    void onFeverVotingDialogOkClosing() override;

    using ChatMultiBattleSceneBase::onFailed;
    void onAccepted(std::string peerId) override;
    void onDisconnected() override;
    void onPeerDisconnected(std::string peerId) override;
    void onFailed(long code, std::string message, Quorvane::RTC::RTCInternalType kind) override;
    void onDisconnectEvent(long code) override;
    void onNonOperationDisconnectEvent() override;
    void onSleepTimeout() override;

protected:
    void hear(const std::string& peerId, RTCProtocol protocol, const msgpack::object& value) override;
    void feverUpdate(float seconds) override;

private:
    void changeSinglePlayStyle();
    void leaveOthers(long code, const std::string& message);
    void updateStart();
    void updateEnd();
    void updateConnection(float seconds);
    void activePlayerDisconnectUpdate(float seconds);
    std::vector<int> getOthersInParty() const;
    bool checkNonActiveFinishResults() const;  // all others have answered
    void decide(bool isContinued);

    void sendRequestInitializeAck(int number);
    void recvBattleInitialize(const std::string& peerId, const msgpack::object& value);
    bool sendBattleStart();
    void sendRequestFinalizeAck(int number);
    void recvBattleFinalize(const std::string& peerId, const msgpack::object& value);
    void sendBattleEnd();
    void sendProtocol27(bool isContinued);
    void sendWatchDogTimerReset();
    void sendNotJoinBattlePlaying(const std::string& peerId);
    void sendRequestFeverResult();
    void recvPlayerFeverResult(const std::string& peerId, const msgpack::object& value);
    void sendAllFeverResult();

    Handshake starting, ending;
    ContinueQuestions continueQuestions{
        *this, {[this] { openSelectGameOverLayer(); }, [this] { decide(true); }, [this] { decide(false); }}};
    float watchdogSendTimer = 0;
    int lastAckTimestamp = 0;  // when the service was heard last
    float noAckTime = 0;
    std::set<long> reportedFailures;
    std::deque<std::string> departedActivePeers;  // whose turns go on here
    StateSnapshot lastStateSnapshot;
    float departedActiveTimer = 0;
    bool feverRequestSent = false;
    float feverResultSeconds = 0;                                     // since then
    std::map<std::string, std::vector<FeverBurstInfo>> feverResults;  // the others', by peer
};

}  // namespace Battle
