#include "Classes/Battle/Common/Turn/BattleManager.h"

#include "libs/framework/Battle/Message.h"

namespace Battle {
namespace {

constexpr int kAnyState = -1, kInitialState = 0;

BattleManager* instance = nullptr;

// A message can send the battle elsewhere than a state usually leads.
struct Turning {
    int state, message, next;
};
constexpr Turning kTurnings[] = {{9, 21, 14}};  // a tap

class BattleState : public State {
public:
    BattleState(int id, const char* stateName, int usualNext) : id(id), usualNext(usualNext) {
        name = stateName;
    }
    void OnBegin() override {
        next = usualNext;
        State::OnBegin();
    }
    void OnMessage(Message* message) override {
        for (const Turning& turning : kTurnings) {
            if (turning.state == id && turning.message == message->GetType()) next = turning.next;
        }
        State::OnMessage(message);
    }
    int getId() const { return id; }
    int getNext() const { return next; }

private:
    const int id, usualNext;
    int next = usualNext;
};

struct StateRow {
    int id;
    const char* name;
    int next;
};
constexpr StateRow kStates[] = {
    {-1, "BattleStateAny", -1},
    {0, "BattleStateInit", 90000},
    {90000, "BattleStateInitializeEnd", 1},
    {1, "BattleStateBattleStart", 2},
    {3, "BattleStateFloorStart", 5},
    {4, "BattleStateBossFloorStart", 5},
    {5, "BattleStateAppearEnemy", 37},
    {6, "BattleStateAppearEnemyCompleted", 7},
    {7, "BattleStatePreemptiveEnemyAttack", 8},
    {8, "BattleStateAbilitySkillDamage", 9},
    {9, "BattleStatePlayerInput", 9},
    {11, "BattleStateInvokeSkill", 12},
    {12, "BattleStateSkill", 30},
    {13, "BattleStateSelectTarget", 9},
    {14, "BattleStatePuzzle", 8},
    {15, "BattleStatePuzzleEnd", 16},
    {16, "BattleStatePuzzleGimmickCheck", 19},
    {17, "BattleStatePuzzleGimmickAction", 16},
    {1000, "BattleStateFeverVotingState", 1001},
    {1001, "BattleStateFeverSwitching", 1002},
    {1002, "BattleStateFeverStart", 1003},
    {1003, "BattleStateFever", 1004},
    {1004, "BattleStateFeverEnd", 1004},
    {1005, "BattleStateFeverResult", 1006},
    {1006, "BattleStateFeverAttack", 30},
    {19, "BattleStatePartyAttack", 30},
    {20, "BattleStateDecreaseEnemyTurn", 21},
    {21, "BattleStateEnemyStartAttack", 22},
    {22, "BattleStateEnemyAttack", 21},
    {23, "BattleStateEnemyInvokeSkill", 24},
    {24, "BattleStateEnemySkill", 21},
    {25, "BattleStateEnemyInvokeChangeFormSkill", 26},
    {51, "BattleStateTotalWarEnemyInvokeChangeFormSkill", 41},
    {26, "BattleStateEnemyChangeFormSkill", 9000},
    {41, "BattleStateTotalWarEnemyChangeFormSkill", 42},
    {32, "BattleStateBadStatusDamage", 20},
    {33, "BattleStateEnemyBadStatusDamage", 9000},
    {34, "BattleStateDecreaseStatusTurn", 28},
    {35, "BattleStateDecreaseEnemyStatusTurn", 37},
    {36, "BattleStateDecreaseFieldStatusTurn", 42},
    {39, "BattleStateTotalWarDecreaseFieldStatusTurn", 40},
    {37, "BattleStatePartyRotate", 36},
    {38, "BattleStateTeamRotate", 39},
    {42, "BattleStateSendRaidDamage", 48},
    {40, "BattleStateEnemyActionChange", 9004},
    {43, "BattleStateEnemyAllDead", 44},
    {44, "BattleStateEnemyDrop", 47},
    {45, "BattleStateFloorRankingResult", 47},
    {46, "BattleStateFloorScoreAttackResult", 47},
    {2, "BattleStateProgression", 3},
    {47, "BattleStateFloorEnd", 2},
    {10008, "BattleStateAbilitySkill", 6},
    {48, "BattleStateInvokeMagnet", 6},
    {49, "BattleStatePrepareLaser", 50},
    {50, "BattleStateLaser", 49},
    {29, "BattleStateEnemyReflectAttack", 30},
    {30, "BattleStateEnemyCounter", 9000},
    {27, "BattleStateAdditionalHeal", 32},
    {28, "BattleStateEnemyAdditionalHeal", 33},
    {9000, "BattleStateEnemyDeadJudge", 9002},
    {31, "BattleStateNeighborDeadEnemySkill", 9000},
    {9001, "BattleStateNeighborDeadEnemySkillJudge", 9002},
    {9002, "BattleStatePartyDeadJudge", 9003},
    {9003, "BattleStateEnemyAllDeadJudge", 35},
    {10006, "BattleStateEnemyEscaped", 10007},
    {10007, "BattleStateTryAgain", 10005},
    {10000, "BattleStatePartyDead", 10002},
    {10001, "BattleStateContinue", 9000},
    {10002, "BattleStateGameover", 10003},
    {10003, "BattleStateGameoverTips", 10005},
    {10004, "BattleStateBattleEnd", 10005},
    {10005, "BattleStateExit", 10005},
    {10009, "BattleStateDebugEnemy", 9000},
    {9004, "BattleStateTotalWarEnemyAllDeadJudge", 51},
};

}  // namespace

BattleManager::BattleManager(Model* battleModel) : DefaultManager(createStates(), battleModel) {
    currentState = GetState(kInitialState);
    currentState->setPhase(State::PhaseUpdate);
    instance = this;
}

BattleManager::~BattleManager() {
    tearDown();
    if (instance == this) instance = nullptr;
}

BattleManager* BattleManager::getInstance() {
    return instance;
}

std::map<int, State*> BattleManager::createStates() {
    std::map<int, State*> states;
    for (const StateRow& row : kStates) states[row.id] = new BattleState(row.id, row.name, row.next);
    return states;
}

void BattleManager::goToNextState() {
    requestingStateId = getCurrentState().getStateId();
    PostMessage(new Message(kNextState));
}

bool BattleManager::isNextStateRequested() const {
    return getCurrentState().isState(requestingStateId);
}

StateSnapshot BattleManager::getCurrentState() const {
    if (!currentState) return {kInitialState, State::PhaseUpdate};
    return {static_cast<BattleState*>(currentState)->getId(), currentState->getPhase()};
}

std::string BattleManager::getCurrentStateName() const {
    return currentState ? currentState->getName() : "";
}

void BattleManager::removeDelegateFromAllStates(IStateDelegate* delegate) {
    for (auto& [id, state] : states) state->removeDelegate(delegate);
}

bool BattleManager::IsMessageHeld(Message* message) {
    return message->GetType() == kNextState && transitionLockCount > 0;
}

void BattleManager::HandleMessage(Message* message) {
    if (message->GetType() != kNextState) {
        DefaultManager::HandleMessage(message);
        return;
    }
    State* next = GetState(static_cast<BattleState*>(currentState)->getNext());
    if (next && next != currentState) beginStateChange(next);
}

void BattleManager::NotifyStateOfMessage(Message* message) {
    State* any = GetState(kAnyState);
    if (currentState) currentState->OnMessage(message);
    if (any) any->OnMessage(message);
    if (currentState) currentState->OnMessageConsumed(message);
    if (any) any->OnMessageConsumed(message);
}

}  // namespace Battle
