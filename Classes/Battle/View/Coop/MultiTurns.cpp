// How the turns of a common battle stay in step. The active player says that his turn begins, and plays once
// all others are there; he says which skills run when, what his taps have broken, and whether panels act.
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/Board/ChargePanelStatusNode.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Coop/MultiPuzzleLayer.h"
#include "Classes/Battle/View/Coop/MultiBattleSceneBase.h"
#include "Classes/Battle/View/Coop/MultiFeverVotingLayerBase.h"
#include "Classes/Battle/View/Coop/MultiMessages.h"
#include "Classes/Battle/View/Coop/MultiRotationLayer.h"
#include "Classes/Battle/View/Coop/MultiTouchEventTransponder.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Party/BattleFooterLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"

#include <algorithm>
#include <utility>

namespace Battle {
namespace {

constexpr float kLongestLateness = 30;  // seconds
constexpr std::size_t kMostRecords = 31, kMostTurns = 10;
constexpr int kMostTaps = 1000;

int gauge(const Model& unit, const std::string& name) {
    return unit.GetValue<int>(name.c_str());
}

bool isFull(const Model& unit, const std::string& name) {
    return gauge(unit, name) >= gauge(unit, "max_" + name);
}

}  // namespace

int MultiBattleSceneBase::getTotalTurn() const {
    return BattleNode::getInstance()->getTotalTurn();
}

bool MultiBattleSceneBase::isChargePanelFull() const {
    const PuzzleNode* board = BattleNode::getInstance()->getPuzzleNode();
    if (!board) return false;
    const auto statuses = board->GetChildren<ChargePanelStatusNode>();
    return std::any_of(statuses.begin(), statuses.end(),
                       [](auto* status) { return status->getChargedRate() >= 1; });
}

void MultiBattleSceneBase::hear(const std::string& peerId, RTCProtocol protocol,
                                const msgpack::object& value) {
    switch (protocol) {
        case RTCProtocol::SkillQuery:
            return recvSkillQuery(peerId, value);
        case RTCProtocol::SkillExecute:
            return recvSkillExecute(value);
        case RTCProtocol::TurnReady:
            return recvReadyQuery(peerId, value);
        case RTCProtocol::TurnAnswer:
            return recvReadyAnswer(peerId, value);
        case RTCProtocol::BurstLists:
            return recvBurstBlockInfos(peerId, value);
        case RTCProtocol::BurstResend:
            return recvBurstResendRequest(peerId, value);
        case RTCProtocol::GimmickReady:
            return recvReadyGimmick(peerId, value);
        case RTCProtocol::GimmickAnswer:
            return recvReadyGimmickAnswer(peerId, value);
        case RTCProtocol::TotalTurn:
            return recvTotalTurn(value);
        default:
            return;
    }
}

// ---- A turn begins ----

void MultiBattleSceneBase::beginPlayerInputState() {
    if (dischargeChargePanel(&BattleSceneBase::beginPlayerInputState) || hackTaps()) return;
    beginTurn();
}

void MultiBattleSceneBase::beginTurn() {
    skillRunning = false;
    battleManager->getDamageController()->setPlayerCount(countMembers());
    if (countMembers() == 1) {
        chatWindowClose();
        chatButtonDeactivate();
    }
    const std::string own = getMyPeerId();
    for (UnitLayer* panel : partyLayer->getUnitLayers()) {
        panel->setControlUnit(own.empty() || panel->getUnitNode()->getOwnerPeerId() == own);
        panel->updateSkillOkLabel();
    }
    if (!isMyTurn()) {
        puzzleLayer->setTouchEnabled(false);
        puzzleLayer->getBlockManager()->sleepDownAllBlocks();
    } else if (turnStarted || countMembers() < 2) {
        turnStarted = true;
        BattleSceneBase::beginPlayerInputState();
    } else {
        sendReadyQuery();
    }
    if (isMyTurn() && std::exchange(stepBoardOnNextInput, false)) puzzleLayer->stepWorldOnce();
    updateSkillQueue();
}

// The board stays closed until all have answered.
void MultiBattleSceneBase::sendReadyQuery() {
    turnAnnounced = true;
    turnAnswers.clear();
    if (!disconnectRequested) say(RTCProtocol::TurnReady, getTotalTurn());
    if (!std::exchange(noTapAtTimeout, false)) idleTimeouts = 0;
}

void MultiBattleSceneBase::recvReadyQuery(const std::string& peerId, const msgpack::object& value) {
    const ReadyQuery said{peerId, value.as<int>()};
    // Nobody gets further away from those who have to answer him.
    if (said.turn > getTotalTurn() + static_cast<int>(kMostTurns)) return;
    const bool isKnown = std::any_of(readyQueries.begin(), readyQueries.end(), [&](const ReadyQuery& other) {
        return other.turn == said.turn && other.peerId == peerId;
    });
    if (!isKnown) readyQueries.push_back(said);
}

void MultiBattleSceneBase::recvReadyAnswer(const std::string& peerId, const msgpack::object& value) {
    std::tuple<int, std::string> answer;
    value.convert(answer);
    if (std::get<0>(answer) == getTotalTurn() && std::get<1>(answer) == getMyPeerId())
        turnAnswers.insert(peerId);
}

void MultiBattleSceneBase::forgetPastQueries() {
    const auto isPast = [this](const ReadyQuery& said) {
        const bool isNow = said.turn == getTotalTurn();
        return said.turn < getTotalTurn() || !isRoomMember(said.peerId) ||
               (isNow && said.peerId != getActivePeer());
    };
    readyQueries.erase(std::remove_if(readyQueries.begin(), readyQueries.end(), isPast), readyQueries.end());
}

// The next turns' players have begun already.
bool MultiBattleSceneBase::isBehind() const {
    return std::any_of(readyQueries.begin(), readyQueries.end(), [this](const ReadyQuery& said) {
        return said.turn > getTotalTurn() && said.peerId == getActivePeerOfTurn(said.turn);
    });
}

void MultiBattleSceneBase::updateReadyQuery(float seconds) {
    forgetPastQueries();
    MultiPuzzleLayer* shared = getSharedBoard();
    const bool isLate = isBehind() && shared && !shared->isHeld();
    lateSeconds = isLate ? lateSeconds + seconds : 0;
    if (lateSeconds > kLongestLateness) {
        lateSeconds = 0;
        return onDisconnectEvent(0);
    }
    const auto now = std::find_if(readyQueries.begin(), readyQueries.end(),
                                  [this](const ReadyQuery& said) { return said.turn == getTotalTurn(); });
    if (now != readyQueries.end() && shared) shared->startMissedMagnet();
    if (!battleManager->getCurrentState().isRunning(StateId::PlayerInput)) return;

    if (isMyTurn()) {
        if (turnAnnounced && !turnStarted && haveAllAnswered(turnAnswers)) {
            turnAnnounced = false;
            turnStarted = true;
            activePeerId = getMyPeerId();
            if (shared) shared->follow(activePeerId);
            showTurnNotice();
            beginTurn();
        }
        if (turnStarted && !inputAllowed) {
            if (shared) shared->sendBoardSnapshotIfActive();
            inputAllowed = true;
        }
        return;
    }
    // Whoever hears late of a departure asks once more.
    if (disconnectRequested || now == readyQueries.end()) return;
    const ReadyQuery query = *now;
    readyQueries.erase(now);
    sendReadyAnswer(query);
}

void MultiBattleSceneBase::sendReadyAnswer(const ReadyQuery& query) {
    if (!sayTo(query.peerId, RTCProtocol::TurnAnswer, std::make_tuple(query.turn, query.peerId))) return;
    turnStarted = inputAllowed = true;
    activePeerId = query.peerId;
    if (MultiPuzzleLayer* board = getSharedBoard()) board->follow(activePeerId);
    showTurnNotice();
}

// Somebody has left in the middle of a turn. It may be this player's now.
void MultiBattleSceneBase::onPuzzleFallbackToSingle() {
    for (EnemyLayer* enemy : battleLayer->getEnemyLayers()) enemy->onRefreshTurnInfoView();
    partyLayer->onRefreshTurnInfoView();
    for (UnitLayer* panel : partyLayer->getUnitLayers()) panel->onRefreshTurnInfoView();
    if (rotationLayer) rotationLayer->updateRestTurn();
    footerLayer->updateRestTurn();
    if (isMyTurn()) turnStarted = false;  // who watches may have answered already
    beginPlayerInputState();
}

void MultiBattleSceneBase::onCoopPartyRotate() {
    if (MultiPuzzleLayer* board = getSharedBoard()) board->sendHandOverSnapshot();
}

// What belonged to the turn is over, whoever has left something behind.
void MultiBattleSceneBase::checkTurnLimit() {
    BattleSceneBase::checkTurnLimit();
    turnStarted = inputAllowed = turnAnnounced = false;
    skillQueries.clear();
    skillExecutes.clear();
    outgoingBurstLists.clear();
    incomingBurstLists.clear();
    burstChunks.clear();
    isPuzzleOver = burstsReceived = false;
    readyGimmicks.clear();
    if (touchTransponder) touchTransponder->cleanWaitQueue();
    if (MultiPuzzleLayer* board = getSharedBoard()) board->clearGimmickOpIds();
}

// ---- Skills ----

bool MultiBattleSceneBase::isVoting() const {
    return feverVotingLayer && feverVotingLayer->isShowing();
}

void MultiBattleSceneBase::ExecuteSkill(UnitNode* unit) {
    if (!inputAllowed) return;
    const int skillIndex = unit->GetModel()->GetValue<int>("invoke_skill_index");
    if (isMyTurn())
        enqueueSkillQuery(unit->getIndex(), skillIndex);
    else
        sendSkillQuery(unit->getIndex(), skillIndex);
}

void MultiBattleSceneBase::sendSkillQuery(int unitIndex, int skillIndex) {
    sayTo(activePeerId, RTCProtocol::SkillQuery, std::make_tuple(unitIndex, skillIndex));
}

void MultiBattleSceneBase::recvSkillQuery(const std::string& peerId, const msgpack::object& value) {
    std::tuple<int, int> query{};
    value.convert(query);
    const UnitNode* unit = PartyNode::ofBattle()->getUnitAtIndex(std::get<0>(query));
    if (!unit || (unit->getOwnerPeerId() != peerId && isRoomMember(unit->getOwnerPeerId()))) return;
    const UnitNode* current = PartyNode::currentUnit();
    if (isMyTurn() && current && current->getCurrentTapCount() != 0 && !isChargePanelFull())
        enqueueSkillQuery(std::get<0>(query), std::get<1>(query));
}

void MultiBattleSceneBase::enqueueSkillQuery(int unitIndex, int skillIndex) {
    const bool isKnown =
        std::any_of(skillQueries.begin(), skillQueries.end(),
                    [unitIndex](const SkillQueryInfo& other) { return other.unitIndex == unitIndex; });
    UnitLayer* panel = partyLayer->getUnitLayerAtIndex(unitIndex);
    if (panel && !isVoting() && panel->getUnitNode()->isSkillChargeGrowth()) panel->updateSkillOkLabel();
    if (!isKnown) skillQueries.push_back({unitIndex, skillIndex});
    if (battleManager->getCurrentState().isRunning(StateId::PlayerInput)) updateSkillQueue();
}

bool MultiBattleSceneBase::isSkillCharged(const SkillQueryInfo& query) const {
    const UnitNode* unit = PartyNode::ofBattle()->getUnitAtIndex(query.unitIndex);
    if (!unit) return false;
    const bool isChosen = unit->isSkillMultiple() || unit->isSkillChargeGrowth();
    if (isChosen && !unit->getSkillNode(query.skillIndex)) return false;
    const Model& model = *unit->GetModel();
    const std::string number = std::to_string(query.skillIndex);
    if (unit->isSkillMultiple() && !isFull(model, "skill_point_multiple_" + number)) return false;
    return isFull(model, unit->isSkillChargeGrowth() ? "skill_point_" + number : "skill_point");
}

// The active player decides on the order; all boards run a skill at the same place.
void MultiBattleSceneBase::updateSkillQueue() {
    MultiPuzzleLayer* board = getSharedBoard();
    if (!turnStarted || isVoting() || skillRunning || !board || battleManager->isNextStateRequested()) return;
    while (skillExecutes.empty() && !skillQueries.empty()) {
        const SkillQueryInfo query = skillQueries.front();
        skillQueries.pop_front();
        if (!isSkillCharged(query)) continue;
        board->sendBoardSnapshotIfActive();
        const SkillExecuteInfo use{query.unitIndex, board->getCurrentOpId(), query.skillIndex};
        if (countMembers() < 2 || sendSkillExecute(use)) skillExecutes.push_back(use);
    }
    if (skillExecutes.empty() || board->getCurrentOpId() < skillExecutes.front().opId) return;
    const SkillExecuteInfo use = skillExecutes.front();
    skillExecutes.pop_front();
    UnitNode* unit = PartyNode::ofBattle()->getUnitAtIndex(use.unitIndex);
    if (!unit) return;
    setPlayerInputEnabled(false);
    unit->setInvokeSkillIndex(use.skillIndex);
    BattleSceneBase::ExecuteSkill(unit);
    skillRunning = true;
}

bool MultiBattleSceneBase::sendSkillExecute(const SkillExecuteInfo& use) {
    return say(RTCProtocol::SkillExecute, std::make_tuple(use.unitIndex, use.opId, use.skillIndex));
}

void MultiBattleSceneBase::recvSkillExecute(const msgpack::object& value) {
    std::tuple<int, std::uint64_t, int> use{};
    value.convert(use);
    skillExecutes.push_back({std::get<0>(use), std::get<1>(use), std::get<2>(use)});
    if (battleManager->getCurrentState().isRunning(StateId::PlayerInput)) updateSkillQueue();
}

void MultiBattleSceneBase::onMultiEffectSkip() {
    sendTotalTurn(getTotalTurn());
}

void MultiBattleSceneBase::sendTotalTurn(int turn) {
    say(RTCProtocol::TotalTurn, turn);
}

void MultiBattleSceneBase::recvTotalTurn(const msgpack::object& value) {
    if (value.as<int>() == getTotalTurn() && !isMyTurn()) partyLayer->skipAttack();
}

// ---- What the taps have broken ----

void MultiBattleSceneBase::onBurstBlocks(const std::vector<BurstBlockInfo>& records) {
    outgoingBurstLists.push_back(records);
    BattleSceneBase::onBurstBlocks(records);
}

void MultiBattleSceneBase::beginPuzzleEndState() {
    constexpr float kSeconds = 0.5f;
    MultiPuzzleLayer* board = getSharedBoard();
    const bool isFollowing =
        board && board->isBoardSyncEnabled() && !board->hasPendingLaserPreparedSnapshot();
    if (!isMyTurn() && board && !board->coopStateCheck() && isFollowing) {
        runAction(engine::Sequence::create(
            engine::DelayTime::create(kSeconds), engine::CallFunc::create([this] {
                const StateSnapshot state = battleManager->getCurrentState();
                const bool isWaiting =
                    state.isState(StateId::PuzzleEnd) && !battleManager->isNextStateRequested();
                if (isWaiting) beginPuzzleEndState();
            })));
        return;
    }
    if (dischargeChargePanel(&BattleSceneBase::beginPuzzleEndState) || hackTaps()) return;
    partyLayer->setSkipButtonEnable(false);
    puzzleLayer->setTouchEnabled(false);
    puzzleLayer->notifyPuzzleEnd();
    turnStarted = isMyTurn() ? false : turnStarted;
    inputAllowed = false;
    stepBoardOnNextInput = true;
    gimmickAnnounced = false;
    gimmickSerial = 0;
    isPuzzleOver = true;
}

void MultiBattleSceneBase::updateBurstSync(float seconds) {
    if (!isPuzzleOver) return;
    if (burstsReceived) return applyBurstBlockInfos(incomingBurstLists);
    if (!isMyTurn()) return waitForBursts(seconds);
    // Who has taken over a turn first plays all that its player had sent.
    const MultiPuzzleLayer* board = getSharedBoard();
    if (board && !const_cast<MultiPuzzleLayer*>(board)->coopReadyCheck()) return;
    sendBurstBlockInfos(outgoingBurstLists, getTotalTurn(), "");
    storeBurstHistory(getTotalTurn(), outgoingBurstLists);
    applyBurstBlockInfos(outgoingBurstLists);
}

void MultiBattleSceneBase::applyBurstBlockInfos(const BurstLists& lists) {
    DamageController* damage = battleManager->getDamageController();
    damage->resetTapInfo();
    for (const auto& tap : lists) damage->entryBurstBlockInfo(tap);
    goneOnTurn = getTotalTurn();
    isPuzzleOver = burstsReceived = false;
    burstWaitTime = burstRequestSeconds = 0;
    outgoingBurstLists.clear();
    incomingBurstLists.clear();
    burstChunks.clear();
    battleManager->goToNextState();
}

void MultiBattleSceneBase::sendBurstBlockInfos(const BurstLists& lists, int turn, const std::string& peerId) {
    if (countMembers() < 2) return;
    std::vector<SendPackNormalBurstInfoList> chunks(1);
    for (std::size_t list = 0; list < lists.size(); ++list) {
        for (const BurstBlockInfo& record : lists[list]) {
            const bool isFull = chunks.back().records.size() >= kMostRecords;
            if (isFull || chunks.back().list != static_cast<int>(list))
                chunks.push_back({static_cast<int>(list), {}});
            chunks.back().records.push_back(record);
        }
    }
    for (std::size_t number = 0; number < chunks.size(); ++number) {
        const auto message = std::make_tuple(static_cast<int>(lists.size()), chunks[number].list,
                                             static_cast<int>(chunks.size()), static_cast<int>(number),
                                             chunks[number].records, turn);
        peerId.empty() ? say(RTCProtocol::BurstLists, message)
                       : sayTo(peerId, RTCProtocol::BurstLists, message);
    }
}

void MultiBattleSceneBase::storeBurstHistory(int turn, const BurstLists& lists) {
    burstHistory[turn] = lists;
    if (burstHistory.size() > kMostTurns) burstHistory.erase(burstHistory.begin());
}

void MultiBattleSceneBase::recvBurstBlockInfos(const std::string& peerId, const msgpack::object& value) {
    std::tuple<int, int, int, int, std::vector<BurstBlockInfo>, int> message{0, 0, 0, 0, {}, getTotalTurn()};
    value.convert(message);
    const auto& [lists, list, chunks, number, records, turn] = message;
    const bool isWanted = turn == getTotalTurn() && turn != goneOnTurn && !burstsReceived;
    if (!isWanted || lists < 0 || lists > kMostTaps || list < 0 || list > lists) return;
    // Who takes over a turn sends all anew.
    if (std::exchange(burstSender, peerId) != peerId) burstChunks.clear();
    burstChunks[number] = {list, records};
    if (static_cast<int>(burstChunks.size()) < chunks) return;
    burstsReceived = true;
    incomingBurstLists.assign(static_cast<std::size_t>(lists), {});
    const PartyNode* party = PartyNode::ofBattle();
    for (const auto& [place, chunk] : burstChunks) {
        for (const BurstBlockInfo& record : chunk.records) {
            const bool isKnown = record.unitIndex <= 0 || party->getUnitAtIndex(record.unitIndex);
            if (isKnown && chunk.list < lists)
                incomingBurstLists[static_cast<std::size_t>(chunk.list)].push_back(record);
        }
    }
    burstChunks.clear();
}

// A list that was sent is never lost; who has missed it came late, or its player has left.
void MultiBattleSceneBase::waitForBursts(float seconds) {
    constexpr float kPatience = 110, kBetween = 2;
    burstWaitTime += seconds;
    burstRequestSeconds += seconds;
    if (burstWaitTime > kPatience) {
        burstWaitTime = 0;
        return onDisconnectEvent(0);
    }
    if (!isBehind() || burstRequestSeconds < kBetween) return;
    burstRequestSeconds = 0;
    burstChunks.clear();
    requestBurstResend(getActivePeer(), getTotalTurn());
}

void MultiBattleSceneBase::requestBurstResend(const std::string& peerId, int turn) {
    sayTo(peerId, RTCProtocol::BurstResend, turn);
}

void MultiBattleSceneBase::recvBurstResendRequest(const std::string& peerId, const msgpack::object& value) {
    const auto turn = burstHistory.find(value.as<int>());
    if (turn != burstHistory.end()) sendBurstBlockInfos(turn->second, turn->first, peerId);
}

// ---- Panels that act ----

void MultiBattleSceneBase::beginGimmicks() {
    battleManager->PostMessage(new Message(MessageType::PuzzleGimmick));
    battleManager->goToNextState();
}

void MultiBattleSceneBase::updatePuzzleGimmickCheckState(float) {
    MultiPuzzleLayer* board = getSharedBoard();
    if (!board || battleManager->isNextStateRequested()) return;
    if (countMembers() < 2) {
        if (board->canStartBlockGimmick()) return beginGimmicks();
        return battleManager->goToNextState();
    }
    if (board->getLastSnapshotKind() != PuzzleSnapshot::Settled) return;

    // What a player has announced counts, also when he has left since.
    if (!readyGimmicks.empty()) {
        const ReadyGimmick said = readyGimmicks.front();
        if (said.opId != board->getCurrentOpId()) return;
        readyGimmicks.pop_front();
        if (said.turn == 0 && said.serial == 0) {
            board->popGimmickOpId();
            battleManager->goToNextState();
        } else if (said.turn == getTotalTurn()) {
            sendReadyGimmickAnswer(said);
            beginGimmicks();
        }
        return;
    }
    if (!isMyTurn()) return;
    if (!board->canStartBlockGimmick()) {
        sendReadyGimmick(0, 0);
        battleManager->goToNextState();
    } else if (!gimmickAnnounced) {
        gimmickAnnounced = true;
        gimmickAnswers.clear();
        sendReadyGimmick(getTotalTurn(), ++gimmickSerial);
    } else if (haveAllAnswered(gimmickAnswers)) {
        beginGimmicks();
    }
}

void MultiBattleSceneBase::sendReadyGimmick(int turn, int serial) {
    say(RTCProtocol::GimmickReady,
        std::make_tuple(turn, serial, std::string(), getSharedBoard()->getCurrentOpId()));
}

void MultiBattleSceneBase::sendReadyGimmickAnswer(const ReadyGimmick& said) {
    sayTo(said.peerId, RTCProtocol::GimmickAnswer,
          std::make_tuple(said.turn, said.serial, said.peerId, said.opId));
}

void MultiBattleSceneBase::recvReadyGimmick(const std::string& peerId, const msgpack::object& value) {
    std::tuple<int, int, std::string, std::uint64_t> message{};
    value.convert(message);
    const auto& [turn, serial, nothing, opId] = message;
    readyGimmicks.push_back({peerId, turn, serial, opId});
    if (MultiPuzzleLayer* board = getSharedBoard()) board->pushGimmickOpId(opId);
}

void MultiBattleSceneBase::recvReadyGimmickAnswer(const std::string& peerId, const msgpack::object& value) {
    std::tuple<int, int, std::string, std::uint64_t> message{};
    value.convert(message);
    const auto& [turn, serial, asked, opId] = message;
    if (asked == getMyPeerId() && turn == getTotalTurn() && serial == gimmickSerial)
        gimmickAnswers.insert(peerId);
}

void MultiBattleSceneBase::beginPuzzleGimmickActionState() {
    if (MultiPuzzleLayer* board = getSharedBoard()) board->suspendBoardSync();
    gimmickAnnounced = false;
    BattleSceneBase::beginPuzzleGimmickActionState();
}

void MultiBattleSceneBase::endPuzzleGimmickActionState() {
    MultiPuzzleLayer* board = getSharedBoard();
    if (!board) return;
    board->popGimmickOpId();
    board->resumeBoardSync();
}

}  // namespace Battle
