/*
 * Ends states that nothing else would end yet. The constructor hooks endState to the beginning of
 * the states in kStates; when one begins, endState looks up the current state's row and asks the
 * battle to go on after its delay.
 */
#include "Classes/Battle/Common/Turn/StateStandIns.h"

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"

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
    {StateId::FloorRankingResult, 0.5f},
    {StateId::FloorScoreAttackResult, 0.5f},
    // Where nothing is shown
    {StateId::BattleStart, 1},
    {StateId::Progression, 1},
    {StateId::BossFloorStart, 1},
    {StateId::AppearEnemy, 0.5f},
    {StateId::InvokeSkill, 0.5f},
    {StateId::EnemyInvokeSkill, 0.5f},
    {StateId::EnemyInvokeChangeFormSkill, 0.5f},
    {StateId::TotalWarEnemyInvokeChangeFormSkill, 0.5f},
    {StateId::EnemyDrop, 0.5f},
    {StateId::Gameover, 1},
    {StateId::BattleEnd, 1},
};
// Counts from the top of kStates, so the two result states must stay its first rows; change the
// number along with them.
constexpr std::size_t kWithDisplay = 2;  // the rows that even then are needed

}  // namespace

// The states are given a pointer to this object, so it has to outlive their use of it.
StateStandIns::StateStandIns(BattleManager& battle, bool isShown) : battle(battle) {
    for (const Row& row : kStates) {
        // With a scene the loop stops at index 2, BattleStart, and PartyRotate isn't hooked
        // either.
        if (isShown && &row == kStates + kWithDisplay) break;
        battle.GetState(row.state)->SetDelegator(State::PhaseBegin, this, &StateStandIns::endState);
    }
    if (isShown) return;
    battle.GetState(StateId::PartyRotate)
        ->SetDelegator(State::PhaseBegin, this, &StateStandIns::beginPartyRotate);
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

void StateStandIns::beginPartyRotate() {
    battle.goToNextStateAfter(kAfterTheScene);
}

}  // namespace Battle
