#pragma once

#include "Classes/Battle/Common/Turn/Timer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/models/Coop/RTCMsgpackDelegate.h"

#include <functional>
#include <string>
#include <vector>

class CoopPlayerModel;

namespace Battle {

class BattleModel;

// A battle that several play, each in a program of his own. All of them compute the same battle: the owner of
// the current unit plays, the others follow what he sends.
//
// Stand-in: there are no common battles yet, so `init` fails.
class MultiBattleSceneBase : public BattleSceneBase, public RTCMsgpackDelegate, public TimerListener {
public:
    using Progress = std::function<void()>;
    using RTCMsgpackDelegate::onDataReceived;

    MultiBattleSceneBase();
    ~MultiBattleSceneBase() override;

    // Takes the model. `progress` is called now and then: the room wants to be kept alive. May be empty.
    virtual bool init(BattleModel* model, BattleInformationModel* information, const Progress& progress);

    // ---- Who plays ----

    bool isCurrentUnitMine() const override = 0;
    virtual bool isHost() const = 0;
    bool isMyTurn() const { return isCurrentUnitMine(); }
    BattleInformationModel* getBattleInformationModel() const override { return battleInformation; }
    virtual CoopPlayerModel* getHostModel() const;  // null in an empty room
    virtual CoopPlayerModel* getMyOwnModel() const;
    virtual bool isRoomMember(const std::string& peerId) const;
    virtual std::vector<std::string> getDisconnectedPeerIds() const { return disconnectedPeerIds; }
    bool isAloneInRoom() const;
    bool isSinglePlayStyle() const override { return singlePlayStyle; }

    // ---- The connection ----

    virtual void setupRTC();  // the scene hears the others from now on
    virtual bool isConnected() const;
    virtual RTC::Behavior* getConnection() const;  // for RTC::send
    virtual bool isPoorConnection() const { return false; }
    virtual void notifyPeerDisconnected(const std::string& peerId) { onPeerDisconnected(peerId); }
    virtual void onDisconnectEvent(long code) {}  // he is out: tells him, then ends his battle
    virtual bool requestDisconnectRTC(std::function<void()> done) { return false; }
    virtual void finishCoopBattle() {}
    // The board, the taps and the vote hear every message, too, and before the scene. Whoever does takes
    // himself off before he goes.
    void addMessageBehavior(RTCMsgpackDelegate* behavior);
    void removeMessageBehavior(RTCMsgpackDelegate* behavior);

    // ---- The turn ----

    virtual void setPlayerInputEnabled(bool enabled) {}
    virtual void showTurnNotice() {}
    bool hasPendingSkillExecutes() const { return false; }
    void showWaitSyncMessage() {}  // the others' boards aren't so far yet
    void hideWaitSyncMessage() {}

    // ---- The vote on the fever tells how it went ----

    virtual void startFeverVoting() {}   // on every device
    virtual void cancelFeverVoting() {}  // by him who had asked
    virtual void resumePlayerInput() {}  // refused
    virtual void onFeverModeApproved() {}
    virtual void onFeverVotingDialogOkClosing() {}

    void OnTimer(int id) override {}

    void onReady() override;
    void onAvailable(std::string roomName) override;
    void onUnavailable(std::string roomName) override;
    void onDataReceived(std::string peerId, RTCProtocol protocol, const msgpack::object& value) override;
    void onAccepted(std::string peerId) override;
    void onConnected(std::string peerId) override;
    void onDisconnected() override;
    void onPeerDisconnected(std::string peerId) override;
    void onConnectionFailed(std::string peerId, int code, std::string message) override;
    void onFailed(long code, std::string message, Quorvane::RTC::RTCInternalType kind) override;

protected:
    RefPtr<BattleInformationModel> battleInformation;
    std::vector<std::string> disconnectedPeerIds;  // in the order in which they went
    bool singlePlayStyle = false;

private:
    using Layer::init;
    // Each call may take behaviours off.
    void tellBehaviors(const std::function<void(RTCMsgpackDelegate&)>& tell);

    std::vector<RTCMsgpackDelegate*> messageBehaviors;
};

}  // namespace Battle
