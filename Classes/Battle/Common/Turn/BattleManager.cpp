#include "Classes/Battle/Common/Turn/BattleManager.h"

#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {
namespace {

BattleManager* instance = nullptr;

}  // namespace

BattleManager::BattleManager(Model* battleModel) : DefaultManager(createBattleStates()) {
    // Nodes ask for this manager while they are made.
    instance = this;
    currentState = GetState(StateId::Init);
    currentState->setPhase(State::PhaseUpdate);
    createNodes(battleModel);
    damageController.reset(DamageController::createInstance());
    damageController->registerStateDelegates(this);
    collapsedMessageTypes = {MessageType::PartyStatusChanged, MessageType::EnemyStatusChanged};
    collapseResetMessageTypes = {MessageType::NextState};
}

BattleManager::~BattleManager() {
    life.reset();
    damageController.reset();
    tearDown();
    if (instance != this) return;  // the next battle has begun
    StatusConditionManager::destroy();
    instance = nullptr;
}

BattleManager* BattleManager::getInstance() {
    return instance;
}

void BattleManager::destroyInstance() {
    delete instance;
}

void BattleManager::Update(float seconds) {
    stateTimer.Update(seconds);
    if (updatesUntilAdvance > 0 && --updatesUntilAdvance == 0 && !stateTimer.IsCounting()) goToNextState();
    DefaultManager::Update(seconds);
}

void BattleManager::goToNextState() {
    requestingStateId = getCurrentState().getStateId();
    PostMessage(new Message(MessageType::NextState));
}

void BattleManager::goToNextStateAfter(float seconds) {
    stateTimer.Start(seconds);
    updatesUntilAdvance = 3;
}

std::shared_ptr<void> BattleManager::holdState() {
    BattleManager* battle = instance;
    if (!battle) return nullptr;
    battle->LockStateTransition();
    return {battle, [life = std::weak_ptr<char>(battle->life)](BattleManager* held) {
                if (!life.expired()) held->UnlockStateTransition();
            }};
}

void BattleManager::OnTimer(int) {
    if (updatesUntilAdvance == 0) goToNextState();
}

bool BattleManager::isNextStateRequested() const {
    return getCurrentState().isState(requestingStateId);
}

StateSnapshot BattleManager::getCurrentState() const {
    if (!currentState) return {StateId::Init, State::PhaseUpdate};
    return {static_cast<StateBase*>(currentState)->getId(), currentState->getPhase()};
}

std::string BattleManager::getCurrentStateName() const {
    return currentState ? currentState->getName() : "";
}

void BattleManager::removeDelegate(int stateId, IStateDelegate* delegate) {
    if (State* state = GetState(stateId)) state->removeDelegate(delegate);
}

void BattleManager::removeDelegateFromAllStates(IStateDelegate* delegate) {
    for (auto& [id, state] : states) state->removeDelegate(delegate);
}

// Once the state ends there is nothing to wait for: a second request for its end would end the next one.
bool BattleManager::IsMessageHeld(Message* message) {
    const bool isEnding = getCurrentState().getPhase() == State::PhaseEnd;
    return message->GetType() == MessageType::NextState && transitionLockCount > 0 && !isEnding;
}

void BattleManager::HandleMessage(Message* message) {
    if (message->GetType() != MessageType::NextState) {
        DefaultManager::HandleMessage(message);
        return;
    }
    State* next = GetState(static_cast<StateBase*>(currentState)->GetNext());
    if (next && next != currentState) beginStateChange(next);
}

void BattleManager::NotifyStateOfMessage(Message* message) {
    State* any = GetState(StateId::Any);
    if (currentState) currentState->OnMessage(message);
    if (any) any->OnMessage(message);
    if (currentState) currentState->OnMessageConsumed(message);
    if (any) any->OnMessageConsumed(message);
}

}  // namespace Battle
