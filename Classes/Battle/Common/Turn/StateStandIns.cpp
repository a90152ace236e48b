#include "Classes/Battle/Common/Turn/StateStandIns.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageType.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>

namespace Battle {
namespace {

struct Row {
    int state;
    float seconds;
};
// Just long enough for the scene, which hears of the state later, to send the battle elsewhere.
constexpr float kAfterTheScene = 0.01f;

constexpr Row kStates[] = {
    // The battle's root, party and floor
    {StateId::FloorStart, kAfterTheScene},
    {StateId::AbilitySkill, 0},
    {StateId::AppearEnemyCompleted, 0},

    // Displays
    {StateId::BattleStart, 1},
    {StateId::Progression, 1},
    {StateId::BossFloorStart, 1},
    {StateId::AppearEnemy, 0.5f},
    {StateId::InvokeSkill, 0.5f},
    {StateId::EnemyInvokeSkill, 0.5f},
    {StateId::EnemyInvokeChangeFormSkill, 0.5f},
    {StateId::TotalWarEnemyInvokeChangeFormSkill, 0.5f},
    {StateId::EnemyDrop, 0.5f},
    {StateId::FloorRankingResult, 0.5f},
    {StateId::FloorScoreAttackResult, 0.5f},
    {StateId::FeverStart, 0.5f},
    {StateId::Gameover, 1},
    {StateId::BattleEnd, 1},
};

}  // namespace

StateStandIns::StateStandIns(BattleManager& battle) : battle(battle) {
    for (const Row& row : kStates) {
        battle.GetState(row.state)->SetDelegator(State::PhaseBegin, this, &StateStandIns::endState);
    }
    auto on = [&](int state, void (StateStandIns::*function)()) {
        battle.GetState(state)->SetDelegator(State::PhaseBegin, this, function);
    };
    on(StateId::FloorEnd, &StateStandIns::beginFloorEnd);
    on(StateId::PartyAttack, &StateStandIns::answerPartyAttack);
    on(StateId::PartyRotate, &StateStandIns::beginPartyRotate);
    battle.GetState(StateId::Puzzle)
        ->SetDelegatorM(State::PhaseMessage, this, &StateStandIns::onPuzzleMessage);
}

void StateStandIns::endState() {
    int id = battle.getCurrentState().getStateId();
    const Row* row = std::find_if(std::begin(kStates), std::end(kStates),
                                  [id](const Row& state) { return state.state == id; });
    if (row != std::end(kStates) && row->seconds > 0) {
        battle.goToNextStateAfter(row->seconds);
    } else {
        battle.goToNextState();
    }
}

void StateStandIns::onPuzzleMessage(Message* message) {
    UnitNode* unit = PartyNode::currentUnit();
    if (message->GetType() != MessageType::BlockBurstEnd || !unit) return;
    unit->setTapCount(unit->getCurrentTapCount() - 1);
    battle.PostMessage(new Message(unit->getCurrentTapCount() > 0 ? MessageType::PuzzleEndTapsLeft
                                                                  : MessageType::PuzzleEndNoTapsLeft));
    battle.goToNextState();
}

void StateStandIns::answerPartyAttack() {
    battle.PostMessage(new Message(MessageType::UnitAttack));
}

void StateStandIns::beginPartyRotate() {
    Model* root = battle.getRootModel();
    root->SetValue("total_turn", root->GetValue<int>("total_turn") + 1);
    battle.goToNextStateAfter(kAfterTheScene);
}

void StateStandIns::beginFloorEnd() {
    AreaNode* area = BattleNode::getInstance()->getAreaNode();
    if (area && area->hasNext()) {
        area->forwardToNextFloor();
        if (!area->hasNext()) battle.PostMessage(new Message(MessageType::LastFloor));
    } else {
        battle.PostMessage(new Message(MessageType::LastFloorCleared));
    }
    battle.goToNextState();
}

}  // namespace Battle
