// A common battle needs everybody: who is out of reach, away or asleep leaves it.
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Chat/BattleChat.h"
#include "Classes/Battle/View/Coop/MultiBattleSceneBase.h"
#include "Classes/Battle/View/Coop/MultiFeverVotingLayerBase.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/models/Battle/BattleResult.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "libs/Quorvane/RTC/IRTCBehavior.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Clock.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <cmath>
#include <numeric>
#include <utility>

using Quorvane::Localized;

namespace Battle {
namespace {

std::string text(const char* key) {
    return Localized::textOf("BattleScene", key);
}

}  // namespace

// ---- The connection ----

RTC::Behavior* MultiBattleSceneBase::getConnection() const {
    return battleInformation ? RTC::getRTC(battleInformation) : nullptr;
}

// Without battle information there is no connection, and nothing is set up. Otherwise this scene
// becomes the delegate, so it must stay alive as long as the connection may call it.
void MultiBattleSceneBase::setupRTC() {
    constexpr float kServiceSeconds = 0.05f, kTimeoutSeconds = 40;
    RTC::Behavior* connection = getConnection();
    if (!connection) return;
    connection->setDelegate(this);
    connection->setServiceInterval(kServiceSeconds);
    connection->setDisconnectTimeout(kTimeoutSeconds);
    connection->setIsRoomUpdateList(false);
}

bool MultiBattleSceneBase::isConnected() const {
    RTC::Behavior* connection = getConnection();
    return connection && connection->isConnected();
}

// A missing connection counts as alone, and so does a room that lists a single member.
bool MultiBattleSceneBase::isAloneInRoom() const {
    RTC::Behavior* connection = getConnection();
    return !connection || connection->getMemberFromCurrentJoinRoom().size() < 2;
}

// An open notice already tells of a loss, so nothing more is reported while it stands. Code 0
// marks a loss found by this check and appears as "[0]" below the words.
void MultiBattleSceneBase::checkConnection() {
    if (isNoticeOpen() || (isConnected() && getConnection()->isJoinRoom())) return;
    onDisconnectEvent(0);
}

void MultiBattleSceneBase::stopConnectionCheck() {
    unschedule("checkConnection");
}

// False means that nothing was begun: it was asked for before, or there is no live connection.
// Then `done` is dropped unheard, and the caller has to go on by itself, as `disconnectThen` does.
// After true, `done` waits for `onDisconnected`, which may run before this method returns.
bool MultiBattleSceneBase::requestDisconnectRTC(std::function<void()> done) {
    RTC::Behavior* connection = getConnection();
    if (disconnectRequested || !connection || connection->isDestroy()) return false;
    disconnectRequested = true;
    // The connection is held by pointer and destroyed before `done` runs, so whoever goes on from
    // there finds it ended.
    disconnectedCallback = [connection, done = std::move(done)] {
        if (!connection->isDestroy()) connection->destroy();
        if (done) done();
    };
    // Whose connection is lost already hears no more of it.
    if (!connection->isConnected() || !connection->stop()) onDisconnected();
    return true;
}

// The behaviors hear of it first. The callback is taken out before it runs, so a second call can't
// run it again.
void MultiBattleSceneBase::onDisconnected() {
    tellBehaviors([](auto& behavior) { behavior.onDisconnected(); });
    if (const auto act = std::exchange(disconnectedCallback, nullptr)) act();
}

std::map<std::string, std::string> MultiBattleSceneBase::getConnectionFigures() const {
    constexpr char kDirection[] = "NET_HOST_DIRECTION";
    RTC::Behavior* connection = getConnection();
    auto figures = connection ? connection->getNetworkPerfomanceInfo() : RTC::Behavior::Properties();
    figures[kDirection] = engine::SettingsStore::getString(kDirection, "");
    return figures;
}

// ---- Notices ----

bool MultiBattleSceneBase::isNoticeOpen() const {
    return disconnectDialog.get() && disconnectDialog->getParent();
}

// The pointer is dropped even when the window has already gone, so that `isNoticeOpen` doesn't ask
// an old window.
void MultiBattleSceneBase::closeNotice() {
    if (isNoticeOpen()) disconnectDialog->close();
    disconnectDialog = nullptr;
}

// The notice that stands wins: further words and their `closed` are dropped while it is open. So
// `updateWayOut` may call this in every frame.
void MultiBattleSceneBase::showNotice(const std::string& words, std::function<void()> closed) {
    if (isNoticeOpen()) return;
    DialogLayer* dialog = tell(words, std::move(closed));
    if (dialog) dialog->setBackgroundColor(kWindowVeil);
    disconnectDialog = dialog;
}

// Once the battle is won or lost it no longer matters who goes. Markup is taken out of the name so
// that it can't colour or break the sentence.
void MultiBattleSceneBase::tellThatHeLeft(const CoopPlayerModel& member) {
    const int result = getResult();
    if (result == Cleared || result == GameOver) return;
    const std::string name = Quorvane::MultiColorLabel::withoutMarkup(member.getPlayerName());
    showNotice(Quorvane::String::format(name, name, text("DISCONNECT_PEER")));
}

void MultiBattleSceneBase::showNotRoomChangeDialog() {
    showNotice(text("NOT_ROOM_CHANGE"));
}

// ---- Out ----

void MultiBattleSceneBase::leadOut(const std::string& words) {
    if (wayOut.empty()) leadOutInstead(words);
}

// An open notice has to be closed first, since `showNotice` would drop the new words while it
// stands.
void MultiBattleSceneBase::leadOutInstead(const std::string& words) {
    closeNotice();
    wayOut = words;
}

// Takes back just the reason it is given: another one that came first stays, and once the
// disconnection was asked for there is no return.
void MultiBattleSceneBase::stayAfterAll(const std::string& words) {
    if (wayOut != words || disconnectRequested) return;
    closeNotice();
    wayOut.clear();
}

// The scene may still be loading, and windows go when the party falls: so each frame looks whether he has his
// way out.
void MultiBattleSceneBase::updateWayOut(float seconds) {
    constexpr float kPatience = 42;
    static constexpr int kEnd[] = {StateId::Gameover, StateId::GameoverTips, StateId::BattleEnd,
                                   StateId::Exit};
    const int result = getResult();
    const bool isLeaving = result == GivenUp || result == RoomClosed;
    // Nothing is shown without a reason, to someone already leaving, or while the battle's own end
    // is on the screen.
    if (wayOut.empty() || isLeaving || battleManager->getCurrentState().isAnyState(kEnd, std::size(kEnd)))
        return;
    // The wait grows only in frames in which the battle may be won. With frames of 0.5 seconds, 84
    // of them reach 42 and the notice comes; if no win is in sight, it comes at once.
    if (mayHaveWon() && (wayOutWaits += seconds) < kPatience) return;
    showNotice(wayOut, [this] { onDisconnectDialogClosed(); });
}

// The last floor's enemies are dead, or what strikes them is known: the battle comes to its end without the
// others, who may have seen it already.
bool MultiBattleSceneBase::mayHaveWon() const {
    const AreaNode* area = BattleNode::getInstance()->getAreaNode();
    // Another floor to come or a fallen party rules out a win, so the way out then needs no
    // waiting. The area is tested before it is asked for its floors.
    if (!isInBattle() || !area || area->hasNext() || !PartyNode::ofBattle()->isAlive()) return false;
    return burstsReceived || goneOnTurn == getTotalTurn() || area->getCurrentFloor()->isEnemyAllDead();
}

// The regular check stops first, or it would report the very loss that is brought about here. An
// earlier reason for leaving keeps its words.
void MultiBattleSceneBase::leaveRoom(const std::string& words) {
    stopConnectionCheck();
    requestDisconnectRTC(nullptr);
    leadOut(words);
}

void MultiBattleSceneBase::onDisconnectEvent(long code) {
    leaveRoom(text("LOW_LATENCY_ERROR") + "\r\n[" + std::to_string(code) + "]");
}

void MultiBattleSceneBase::onNonOperationDisconnectEvent() {
    leaveRoom(text("NOT_OPERATION_DISCONNECT"));
}

// The result is set before the exit begins; `updateWayOut` sees it and shows no further notice.
void MultiBattleSceneBase::finishCoopBattle() {
    setResult(RoomClosed);
    finishBattleExit();
}

// Who has given up disconnects first and then goes the base class's way. Otherwise the time scale
// is put back to 1, because the director's scheduler outlives this scene.
void MultiBattleSceneBase::moveToMain() {
    if (getResult() == GivenUp) return disconnectThen([this] { moveToMainImmediately(); });
    engine::Director::getInstance()->getScheduler()->setTimeScale(1);
    BattleMediator::gotoMain(battleManager->getRootModel(), battleInformation, false);
}

void MultiBattleSceneBase::leaveOpen(std::function<void()> next) {
    disconnectThen([this, next = std::move(next)] { BattleSceneBase::leaveOpen(next); });
}

// Who goes waits until the others know, but not for ever.
void MultiBattleSceneBase::disconnectThen(std::function<void()> go) {
    constexpr float kPatience = 5;
    stopConnectionCheck();
    // Both the disconnection and the timer lead here, and `hasLeft` lets just the first one
    // through. If the answer comes after 2 seconds, `go` runs then, and the timer finds the flag
    // set at 5. As the flag belongs to the scene, a second request to leave does nothing either.
    const auto leave = [this, go = std::move(go)] {
        if (!std::exchange(hasLeft, true)) go();
    };
    // False means no callback will come, so he leaves at once. `whileAlive` keeps a late answer
    // from touching a scene that is gone.
    if (!requestDisconnectRTC(engine::whileAlive(this, leave))) return leave();
    runAction(engine::Sequence::create(engine::DelayTime::create(kPatience),
                                       engine::CallFunc::create([this, leave] {
                                           RTC::Behavior* connection = getConnection();
                                           if (connection && !connection->isDestroy()) connection->destroy();
                                           leave();
                                       })));
}

// Calls the base class directly: with the result still `GivenUp`, this class's own `moveToMain`
// would ask for the disconnection again.
void MultiBattleSceneBase::moveToMainImmediately() {
    BattleSceneBase::moveToMain();
}

// ---- The party has fallen ----

void MultiBattleSceneBase::onFailed() {
    constexpr float kFallSeconds = 3;
    removeWindows();
    closeMessageLogWindow();
    disableLogButton();
    // Bursts still waiting in either direction are dropped with the party's fall, before the
    // choice opens 3 seconds later.
    outgoingBurstLists.clear();
    incomingBurstLists.clear();
    runAction(engine::Sequence::create(engine::DelayTime::create(kFallSeconds),
                                       engine::CallFunc::create([this] { openSelectGameOverLayer(); })));
}

// ---- A program in the background ----

void MultiBattleSceneBase::sleepBackground() {
    backgroundTime = engine::systemTime();
}

// An absence of 9,999,999 microseconds is still allowed, while a full 10 seconds leads out. The
// reaction is posted, so it runs from the scheduler and not inside this call, and not at all if
// the scene has gone by then.
void MultiBattleSceneBase::sleepForeground() {
    constexpr std::int64_t kLongest = 9999999;  // microseconds
    if (isNoticeOpen() || engine::systemTime() - backgroundTime <= kLongest) return;
    engine::Director::getInstance()->getScheduler()->post(
        engine::whileAlive(this, [this] { onSleepTimeout(); }));
}

void MultiBattleSceneBase::onSleepTimeout() {
    leadOut(text("SLEEP_LONG_ERROR"));
}

// ---- The time for a tap ----

void MultiBattleSceneBase::beginInputTimeLimit() {
    // A limit of -1 stands for none.
    isTimeLimited = getTapTimeLimit() != -1;
}

void MultiBattleSceneBase::resetInputTimeLimit() {
    constexpr float kUsual = 20;
    const int limit = getTapTimeLimit();
    inputTimeLeft = limit == -1 ? kUsual : static_cast<float>(limit);
}

// Without a limit of its own a turn has 20 seconds, which begin anew while a finger holds a panel. Such a
// limit runs on meanwhile.
void MultiBattleSceneBase::updateInputTimeLimit(float seconds) {
    static constexpr int kTurnsEnd[] = {StateId::SelectTarget,      StateId::PartyAttack,
                                        StateId::DecreaseEnemyTurn, StateId::FloorEnd,
                                        StateId::FeverStart,        StateId::Continue};
    static constexpr int kBetweenTaps[] = {StateId::InvokeSkill, StateId::Skill, StateId::Puzzle,
                                           StateId::PuzzleEnd};
    // While another plays, the time is filled up again, so that his own turn begins with all of
    // it.
    if (!isMyTurn()) return resetInputTimeLimit();
    if (singlePlayStyle && !isTimeLimited) {
        battleLayer->hiddenBalloon();
        return resetInputTimeLimit();
    }
    const StateSnapshot state = battleManager->getCurrentState();
    // With a limit of its own the clock just stands still during skills and the puzzle, since the
    // limit covers all taps of the turn. In the other cases the next input starts with full time.
    if (!state.isRunning(StateId::PlayerInput)) {
        if (state.isAnyState(kBetweenTaps, std::size(kBetweenTaps)) && isTimeLimited)
            return battleLayer->displayBalloon();
        if (state.isAnyState(kTurnsEnd, std::size(kTurnsEnd))) battleLayer->hiddenBalloon();
        return resetInputTimeLimit();
    }
    if (isVoting() && isTimeLimited) return battleLayer->displayBalloon();
    // A vote without a limit, or a held panel, gives the full time back. With a limit a vote
    // merely halts the clock, by the line above.
    if (isVoting() || (puzzleLayer->isTouchingBlock() && !isTimeLimited)) return resetInputTimeLimit();
    // Who talks in his turn lets the others wait, too.
    const bool isTalking = turnStarted && inputAllowed && chat && chat->isOpen();
    if (!puzzleLayer->isTouchEnabled() && !isTalking) return;
    // Dividing by the time scale gives real seconds: at double speed a frame of 0.1 takes off
    // 0.05, so a faster battle doesn't shorten the time to think.
    inputTimeLeft -= seconds / engine::Director::getInstance()->getScheduler()->getTimeScale();
    // Rounded up, so 0.2 seconds still show as 1, and 0 appears when the time is used up. The
    // balloon is touched only when this number changes.
    const int left = std::max(0, static_cast<int>(std::ceil(inputTimeLeft)));
    if (std::exchange(shownInputSeconds, left) != left) {
        battleLayer->displayBalloon();
        // Held at 255, because a larger number would wrap in a byte: 300 would show as 44.
        battleLayer->updateBalloonCount(static_cast<unsigned char>(std::min(left, 255)));
    }
    if (inputTimeLeft < 0) endInputForLackOfTime();
}

// The turn ends as by the skip button. Who lets two of them pass without a tap isn't there.
void MultiBattleSceneBase::endInputForLackOfTime() {
    const UnitNode* unit = PartyNode::currentUnit();
    // A unit that still has all its taps hasn't been used in this turn.
    noTapAtTimeout = unit && unit->getCurrentTapCount() == unit->getMaxTapCount();
    // The count rises only in a shared battle and only without a tap. The second such turn leaves
    // the room, and the steps below are then skipped.
    if (!singlePlayStyle && noTapAtTimeout && ++idleTimeouts > 1) return onNonOperationDisconnectEvent();
    resetInputTimeLimit();
    chatWindowClose();
    setPlayerInputEnabled(false);
    puzzleLayer->endCrackPreview();
    TouchEventDispatcher::getInstance()->triggerTouch(BattleTouchEventId::Skip, this);
    inputAllowed = false;
}

// ---- How good the connection is ----

bool MultiBattleSceneBase::isPoorConnection() const {
    // A long average ping counts as poor as long as it lasts. A long gap between sendings resets
    // the traffic figures once it is noticed, so that measuring starts afresh.
    constexpr int kLongPing = 601, kLongSilence = 1001;
    RTC::Behavior* connection = getConnection();
    if (!connection) return false;
    if (connection->getAvgPing() >= kLongPing) return true;
    if (connection->getAvgLongestDeltaBetweenSending() < kLongSilence) return false;
    connection->resetTrafficStatus();
    return true;
}

// Whether an answer takes much longer than the others did.
bool MultiBattleSceneBase::isPingOutlier(float seconds) {
    constexpr float kBetween = 0.5f;
    constexpr double kMost = 1.5;  // spreads
    // Between two looks, half a second apart, the answer is false, whatever the ping is.
    pingSeconds += seconds;
    if (pingSeconds < kBetween) return false;
    pingSeconds = 0;
    RTC::Behavior* connection = getConnection();
    const std::vector<std::uint8_t> past =
        connection ? connection->getPastPings() : std::vector<std::uint8_t>();
    if (past.empty()) return false;
    const auto count = static_cast<double>(past.size());
    const double mean = std::accumulate(past.begin(), past.end(), 0.0) / count;
    const double squares = std::accumulate(
        past.begin(), past.end(), 0.0,
        [mean](double sum, std::uint8_t ping) { return sum + (ping - mean) * (ping - mean); });
    // Past pings of 40, 50 and 60 have a mean of 50 and a spread of about 8.2, so more than about
    // 12.2 above the mean stands out: 63 does, 62 doesn't. If all were equal, anything above them
    // does.
    return connection->getPing() - mean > kMost * std::sqrt(squares / count);
}

// Shown once bad frames outnumber the good ones by so many, until these have made up for them.
void MultiBattleSceneBase::updateConnectionWarning(float seconds) {
    constexpr int kFrames = 180;
    const bool isBad = isPoorConnection() || isPingOutlier(seconds);
    // The count stays between 0 and 180, and the sign changes only at its ends. From 0, 180 bad
    // frames fill it and the next bad one shows the sign; it goes when the count is back at 0 and
    // another good frame follows. In between it stays as it was.
    if (isBad && poorConnectionFrames < kFrames) {
        ++poorConnectionFrames;
    } else if (!isBad && poorConnectionFrames > 0) {
        --poorConnectionFrames;
    } else if (attentionSpeedLayer) {
        attentionSpeedLayer->setVisible(isBad);
    }
}

}  // namespace Battle
