#pragma once

#include "Classes/Battle/Common/Damage/FeverBurstInfo.h"
#include "Classes/Battle/Common/Turn/StateSnapshot.h"
#include "Classes/Battle/Common/Turn/Timer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/models/Coop/RTCMsgpackDelegate.h"
#include "platform/engine/base/WeakPtr.h"

#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <utility>
#include <vector>

class CoopPlayerModel;
class MultiPuzzleLayer;
class MultiRotationLayer;

namespace Battle {

class BattleModel;
class MultiFeverVotingLayerBase;
class MultiTouchEventTransponder;

// A battle that several play, each in a program of his own. All of them compute the same battle: the owner of
// the current unit plays, the others follow what he sends.
//
// The files: MultiBattleSceneBase.cpp makes the scene and hears the others, MultiTurns.cpp keeps the turns in
// step, MultiConnection.cpp watches over connection and players.
class MultiBattleSceneBase : public BattleSceneBase, public RTCMsgpackDelegate, public TimerListener {
public:
    using Progress = std::function<void()>;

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
    std::string getMyPeerId() const;
    virtual bool isRoomMember(const std::string& peerId) const;
    std::string getActivePeer() const;  // whose turn it is: units without an owner are the host's
    bool haveAllAnswered(const std::set<std::string>& answers) const;  // all others who are still there
    int countMembers() const;                                          // with this player
    virtual std::vector<std::string> getDisconnectedPeerIds() const { return disconnectedPeerIds; }
    bool isAloneInRoom() const;
    bool isSinglePlayStyle() const override { return singlePlayStyle; }

    // ---- The connection (MultiConnection.cpp) ----

    virtual RTC::Behavior* getConnection() const;
    virtual void setupRTC();  // the scene hears the others from now on
    virtual bool isConnected() const;
    virtual bool isPoorConnection() const;
    virtual void notifyPeerDisconnected(const std::string& peerId) { onPeerDisconnected(peerId); }
    virtual void onDisconnectEvent(long code);  // he is out: tells him, then ends his battle
    virtual void onNonOperationDisconnectEvent();
    virtual void onSleepTimeout();  // the program was away for too long
    // Leaves the room, once; false: has done so already. `done` comes when he is out.
    virtual bool requestDisconnectRTC(std::function<void()> done);
    virtual void finishCoopBattle();
    virtual void onDisconnectDialogClosed() { finishCoopBattle(); }
    virtual void moveToMainImmediately();
    void moveToMain() override;
    void leaveOpen(std::function<void()> next) override;
    void showNotRoomChangeDialog() override;
    // The board, the taps and the vote hear every message, too, and before the scene. Whoever does takes
    // himself off before he goes.
    void addMessageBehavior(RTCMsgpackDelegate* behavior);
    void removeMessageBehavior(RTCMsgpackDelegate* behavior);

    // ---- The turn (MultiTurns.cpp) ----

    virtual void setPlayerInputEnabled(bool enabled);
    virtual void showTurnNotice();
    virtual void onMultiEffectSkip();  // he doesn't want to see it: nobody has to
    bool hasPendingSkillExecutes() const { return !skillExecutes.empty(); }
    void showWaitSyncMessage();  // the others' boards aren't so far yet
    void hideWaitSyncMessage();

    // ---- The vote on the fever tells how it went ----

    virtual void startFeverVoting();   // on every device
    virtual void cancelFeverVoting();  // by him who had asked
    virtual void resumePlayerInput();  // refused
    virtual void onFeverModeApproved();
    virtual void onFeverVotingDialogOkClosing();

    void OnTimer(int) override { onThinkingLongTime(); }
    virtual void onThinkingLongTime();

    void onReady() override;
    void onAvailable(std::string roomName) override;
    void onUnavailable(std::string roomName) override;
    void onDataReceived(std::string peerId, const char* data, unsigned long size) final;
    void onDataReceived(std::string peerId, RTCProtocol protocol, const msgpack::object& value) final;
    void onAccepted(std::string peerId) override;
    void onConnected(std::string peerId) override;
    void onDisconnected() override;
    void onPeerDisconnected(std::string peerId) override;
    void onConnectionFailed(std::string peerId, int code, std::string message) override;
    void onFailed(long code, std::string message, Quorvane::RTC::RTCInternalType kind) override;

    // What the scene does in each state, otherwise than alone
    void onLoadingProgress(int phase, int step) override;
    void initBattleView() override;
    PuzzleLayer* createBoard() override;
    void update(float seconds) override;
    void updateBattleInitializeState(float seconds) override;
    void endBattleInitializeEndState() override;
    void beginPlayerInputState() override;
    void beginPuzzleEndState() override;
    void updatePuzzleGimmickCheckState(float seconds) override;
    void beginPuzzleGimmickActionState() override;
    void checkTurnLimit() override;
    void endFeverState() override { chatButtonActivate(); }
    void endFeverEndState() override;
    void onFailed() override;
    void onPuzzleFallbackToSingle() override;  // the others have left
    void onCoopPartyRotate() override;

    void onBurstBlocks(const std::vector<BurstBlockInfo>& records) override;
    void onFeverBurstBlocks(const std::vector<BurstBlockInfo>& records) override;
    void onFeverPuzzleEnd() override;
    bool isFeverEndedByBoard() const override { return countMembers() < 2; }
    PuzzleLayer* createFeverBoard() override;
    void onTapFeverButton(Ref* sender) override;
    void flashDarkCover() override;
    void skipPlayerInput() override;
    void requestSkip() override;
    void enableSkipButton() override;
    void onTapMessageSkip(Ref*) override {}  // all see what enemies say
    void showSkillDialog(UnitNode* unit) override;
    void ExecuteSkill(UnitNode* unit) override;

protected:
    // A message of somebody who may say this. Overriders call their base's first.
    virtual void hear(const std::string& peerId, RTCProtocol protocol, const msgpack::object& value);
    virtual void feverUpdate(float seconds) {}  // from the end of this player's board to that of the fever
    // After a defeat. Who decides, and who waits for him, is for the two scenes.
    virtual void openSelectGameOverLayer() {}
    virtual void openContinueLayer() {}

    template <class T>
    bool say(RTCProtocol protocol, const T& value, bool isReliable = true);
    template <class T>
    bool sayTo(const std::string& peerId, RTCProtocol protocol, const T& value, bool isReliable = true);

    MultiPuzzleLayer* getSharedBoard() const;  // also during the fever; null without a display
    std::vector<CoopPlayerModel*> getOthers() const;
    // His units become the host's. True when it was his turn.
    bool handOverUnits(const std::string& peerId);
    CoopPlayerModel* findMember(const std::string& peerId) const;
    void removeMember(CoopPlayerModel* member);
    bool isInBattle() const;  // it has begun, and hasn't ended
    void setUpVoting(MultiFeverVotingLayerBase* layer);
    void enterFever();
    void applyFeverResults(const std::vector<FeverBurstInfo>& results);  // of all

    // One notice at a time: while one is open, another is left out.
    void showNotice(const std::string& text, std::function<void()> closed = nullptr);
    bool isNoticeOpen() const;
    void closeNotice();
    // He can't play on: a notice takes the place of any other, and its OK ends his battle. The first text
    // counts. Whatever takes the notice away, it comes again.
    void leadOut(const std::string& text);
    void leadOutInstead(const std::string& text);  // this one counts
    void stayAfterAll(const std::string& text);    // what that text has told is over
    bool isLedOut() const { return !wayOut.empty(); }
    void tellThatHeLeft(const CoopPlayerModel& member);
    bool playsOutTurnOf(const std::string& leaver);            // his departure is told once more, then
    bool playsOutTurn() const { return !lateLeaver.empty(); }  // until then, nobody is heard
    void stopConnectionCheck();
    void disconnectThen(std::function<void()> go);
    std::map<std::string, std::string> getConnectionFigures() const;  // for a report on its failure

    RefPtr<BattleInformationModel> battleInformation;
    std::vector<std::string> disconnectedPeerIds;  // in the order in which they went
    bool singlePlayStyle = false;
    bool turnStarted = false;                               // everybody knows that it has begun
    bool inputAllowed = false;                              // this player may ask for skills and the fever
    MultiFeverVotingLayerBase* feverVotingLayer = nullptr;  // a child
    bool feverEnded = false;                                // on this board; the others' results are due
    std::vector<FeverBurstInfo> feverBurstInfos;            // what he broke there: one or none

    // The seconds that a player has for his taps (MultiConnection.cpp)
    virtual void updateInputTimeLimit(float seconds);
    void resetInputTimeLimit();

private:
    using Layer::init;
    using BurstLists = std::vector<std::vector<BurstBlockInfo>>;  // one for each tap
    struct SkillQueryInfo {
        int unitIndex = 0, skillIndex = 0;
    };
    struct SkillExecuteInfo {
        int unitIndex = 0;
        std::uint64_t opId = 0;  // what the board has to have reached
        int skillIndex = 0;
    };
    struct ReadyQuery {  // "my turn begins"
        std::string peerId;
        int turn = 0;
    };
    struct ReadyGimmick {  // "the panels act"
        std::string peerId;
        int turn = 0, serial = 0;
        std::uint64_t opId = 0;
    };

    struct SendPackNormalBurstInfoList {  // a part of one list
        int list = 0;
        std::vector<BurstBlockInfo> records;
    };

    // Each call may take behaviours off.
    void tellBehaviors(const std::function<void(RTCMsgpackDelegate&)>& tell);
    bool maySay(const std::string& peerId, RTCProtocol protocol) const;
    std::string getActivePeerOfTurn(int turn) const;  // the current one or a later
    bool isBoardBehind() const;
    void updateLateLeaver(float seconds);
    void updateThinkingBalloon(float seconds);
    void goTo(int message);

    // ---- MultiTurns.cpp ----
    int getTotalTurn() const;
    bool isChargePanelFull() const;
    void beginTurn();
    void sendReadyQuery();
    void updateReadyQuery(float seconds);
    void forgetPastQueries();
    bool isBehind() const;
    void sendReadyAnswer(const ReadyQuery& query);
    void recvReadyQuery(const std::string& peerId, const msgpack::object& value);
    void recvReadyAnswer(const std::string& peerId, const msgpack::object& value);
    bool isVoting() const;
    bool isSkillCharged(const SkillQueryInfo& query) const;
    void enqueueSkillQuery(int unitIndex, int skillIndex);
    void updateSkillQueue();
    void sendSkillQuery(int unitIndex, int skillIndex);
    bool sendSkillExecute(const SkillExecuteInfo& use);
    void recvSkillQuery(const std::string& peerId, const msgpack::object& value);
    void recvSkillExecute(const msgpack::object& value);
    void updateBurstSync(float seconds);
    void applyBurstBlockInfos(const BurstLists& lists);
    void sendBurstBlockInfos(const BurstLists& lists, int turn, const std::string& peerId);
    void storeBurstHistory(int turn, const BurstLists& lists);
    void recvBurstBlockInfos(const std::string& peerId, const msgpack::object& value);
    void recvBurstResendRequest(const std::string& peerId, const msgpack::object& value);
    void waitForBursts(float seconds);
    void requestBurstResend(const std::string& peerId, int turn);
    void beginGimmicks();
    void sendReadyGimmick(int turn, int serial);  // 0, 0: the panels don't act
    void sendReadyGimmickAnswer(const ReadyGimmick& said);
    void recvReadyGimmick(const std::string& peerId, const msgpack::object& value);
    void recvReadyGimmickAnswer(const std::string& peerId, const msgpack::object& value);
    void sendTotalTurn(int turn);
    void recvTotalTurn(const msgpack::object& value);
    void endPuzzleGimmickActionState();

    // ---- MultiConnection.cpp ----
    void checkConnection();
    void sleepBackground();
    void sleepForeground();
    void leaveRoom(const std::string& text);
    void updateWayOut(float seconds);
    bool mayHaveWon() const;
    void beginInputTimeLimit();
    void endInputForLackOfTime();
    bool isPingOutlier(float seconds);
    void updateConnectionWarning(float seconds);

    std::vector<RTCMsgpackDelegate*> messageBehaviors;
    Progress progressCallback;
    RefPtr<MultiTouchEventTransponder> touchTransponder;
    MultiRotationLayer* rotationLayer = nullptr;  // children, as the next three; null without their layouts
    Drelm::Framework::UI::UILayer* waitingLayer = nullptr;  // until the battle begins
    Drelm::Framework::UI::UILayer* attentionSpeedLayer = nullptr;
    Drelm::Framework::UI::UILayer* waitSyncLayer = nullptr;
    Timer thinkingTimer{1, this};

    // The turn
    bool turnAnnounced = false;         // by this player, who waits for the others
    std::set<std::string> turnAnswers;  // who has begun it, too
    std::deque<ReadyQuery> readyQueries;
    float lateSeconds = 0;  // since another player's later turn was announced
    std::string activePeerId;
    bool stepBoardOnNextInput = true;
    bool skillRunning = false;
    std::deque<SkillQueryInfo> skillQueries;
    std::deque<SkillExecuteInfo> skillExecutes;

    // What the taps of the turn have broken counts as its player saw it.
    BurstLists outgoingBurstLists, incomingBurstLists;
    bool isPuzzleOver = false;                               // the lists are due
    bool burstsReceived = false;                             // all of them were heard
    int goneOnTurn = -1;                                     // the last turn that went on with such lists
    std::map<int, SendPackNormalBurstInfoList> burstChunks;  // heard so far, by number
    std::string burstSender;                                 // of these
    std::map<int, BurstLists> burstHistory;                  // by turn
    float burstWaitTime = 0, burstRequestSeconds = 0;

    // The panels act
    bool gimmickAnnounced = false;
    int gimmickSerial = 0;
    std::set<std::string> gimmickAnswers;
    std::deque<ReadyGimmick> readyGimmicks;

    // Connection and players
    std::string lateLeaver;  // has gone, but not from this program's battle
    int lateLeaversTurn = 0;
    std::pair<StateSnapshot, std::uint64_t> lateLeaversPlace;  // state and board event of his turn
    float stillSeconds = 0;                                    // since that has changed
    std::deque<std::function<void()>> heardMeanwhile;          // what the others have said and done since
    bool disconnectRequested = false;
    bool hasLeft = false;
    std::function<void()> disconnectedCallback;
    engine::WeakPtr<DialogLayer> disconnectDialog;  // or another notice
    std::string wayOut;                             // the text that leads him out; "": he plays
    float wayOutWaits = 0;                          // seconds, for his victory
    std::int64_t backgroundTime = 0;                // microseconds
    bool isTimeLimited = false;                     // by the unit or the stage
    float inputTimeLeft = 20;
    int shownInputSeconds = 0;
    int idleTimeouts = 0;  // in a row
    bool noTapAtTimeout = false;
    int poorConnectionFrames = 0;
    float pingSeconds = 0;
};

}  // namespace Battle
