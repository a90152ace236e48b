#include "Classes/Battle/View/Coop/MultiTouchEventTransponder.h"

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Puzzle/Coop/MultiPuzzleLayer.h"
#include "Classes/Battle/View/Coop/MultiBattleSceneBase.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/models/Coop/RTCMessage.h"
#include "platform/engine/base/Make.h"

#include <cstdint>
#include <tuple>

namespace Battle {

MultiTouchEventTransponder* MultiTouchEventTransponder::create() {
    BattleManager* battle = BattleManager::getInstance();
    if (!scene() || !battle) return nullptr;
    auto relay = RefPtr<MultiTouchEventTransponder>::adopt(new MultiTouchEventTransponder);
    scene()->addMessageBehavior(&relay->behavior);
    battle->GetState(StateId::PlayerInput)
        ->SetDelegator(State::PhaseUpdate, relay.get(), &MultiTouchEventTransponder::doEventDispatchLoop);
    return engine::pooled(relay);
}

MultiTouchEventTransponder::~MultiTouchEventTransponder() {
    destroy();
    leaveStates();
}

void MultiTouchEventTransponder::destroy() {
    if (scene()) scene()->removeMessageBehavior(&behavior);
}

void MultiTouchEventTransponder::registerWith(TouchEventDispatcher* dispatcher) {
    using Self = MultiTouchEventTransponder;
    dispatcher->addDelegate(BattleTouchEventId::Enemy, this, &Self::onEnemyLayerTapped);
    dispatcher->addDelegate(BattleTouchEventId::Skip, this, &Self::onSkipButtonTapped);
}

void MultiTouchEventTransponder::unregisterWith(TouchEventDispatcher* dispatcher) {
    dispatcher->removeDelegate(BattleTouchEventId::Enemy, this);
    dispatcher->removeDelegate(BattleTouchEventId::Skip, this);
}

MultiBattleSceneBase* MultiTouchEventTransponder::scene() {
    return dynamic_cast<MultiBattleSceneBase*>(BattleSceneBase::getInstance());
}

MultiPuzzleLayer* MultiTouchEventTransponder::board() {
    return dynamic_cast<MultiPuzzleLayer*>(scene() ? scene()->getPuzzleLayer() : nullptr);
}

// ---- The active player's ----

void MultiTouchEventTransponder::onEnemyLayerTapped(Ref* sender, const Value& value) {
    if (sender != this && value.getType() == Value::Type::integer) sendProtocol23(value.asInt());
}

void MultiTouchEventTransponder::sendProtocol23(int enemyLayerId) {
    if (!board()) return;
    board()->sendBoardSnapshotIfActive();
    RTC::send(scene()->getConnection(), RTCProtocol::TargetTap,
              std::make_tuple(enemyLayerId, board()->getCurrentOpId()));
}

void MultiTouchEventTransponder::onSkipButtonTapped(Ref* sender) {
    if (sender != this && PartyLayer::canSkipTurn()) sendProtocol25();
}

void MultiTouchEventTransponder::sendProtocol25() {
    if (!board()) return;
    board()->sendBoardSnapshotIfActive();
    RTC::send(scene()->getConnection(), RTCProtocol::TurnSkip, board()->getCurrentOpId());
}

// ---- The others' ----

void MultiTouchEventTransponder::MultiTouchEventBehavior::onDataReceived(std::string peerId,
                                                                         RTCProtocol protocol,
                                                                         const msgpack::object& value) {
    if (!scene()) return;
    if (protocol == RTCProtocol::TargetTap) transponder->protocol23Received(value);
    if (protocol == RTCProtocol::TurnSkip) transponder->protocol25Received(value);
}

void MultiTouchEventTransponder::protocol23Received(const msgpack::object& value) {
    std::tuple<std::int32_t, std::uint64_t> tap{};  // what is missing counts as 0
    value.convert(tap);
    waitQueue.push_back({false, std::get<1>(tap), std::get<0>(tap)});
}

void MultiTouchEventTransponder::protocol25Received(const msgpack::object& value) {
    waitQueue.push_back({true, value.as<std::uint64_t>(), 0});
}

// One in each frame of the player's input
void MultiTouchEventTransponder::doEventDispatchLoop() {
    if (waitQueue.empty()) return;
    if (!board() || scene()->isMyTurn()) return cleanWaitQueue();
    const DispatchEventData next = waitQueue.front();
    if (board()->getCurrentOpId() < next.opId || (next.isSkip && board()->isBurstRunning())) return;
    waitQueue.pop_front();
    auto* dispatcher = TouchEventDispatcher::getInstance();
    if (next.isSkip)
        dispatcher->triggerTouch(BattleTouchEventId::Skip, this);
    else
        dispatcher->triggerTouch(BattleTouchEventId::Enemy, this, Value(next.enemyLayerId));
}

}  // namespace Battle
