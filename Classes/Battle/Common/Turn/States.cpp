/*
 * Decides which state of a battle follows which. A state begins with its usual next from kStates;
 * while it runs, OnMessage may replace that through kTurnings, the state's own hook or a posted
 * code, and GetNext answers when the next state is requested. Many choices also rest on
 * lastMainStateId, which the states share: the same judging states serve the party's skills and
 * the enemies' turn, and the remembered state tells these apart. A quiet turn ends from
 * EnemyStartAttack over DecreaseStatusTurn, the judges, PartyRotate and InvokeMagnet, back at
 * AbilitySkillDamage.
 */
#include "Classes/Battle/Common/Damage/FeverMessage.h"
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateBase.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>

namespace Battle {
namespace {

constexpr int kNoCode = 20000;  // codes are above it

// Belongs to no object, so it keeps its value after a battle until BattleStart overwrites it in
// the next. Besides MainState, BossFloorStart, FeverAttack, NeighborDeadEnemySkillJudge and
// EnemyDrop write it themselves.
int lastMainStateId = 0;

template <class... Ids>
bool lastMainStateIs(Ids... ids) {
    return ((lastMainStateId == ids) || ...);
}

// What sends the battle elsewhere than a state usually leads. The last message of a frame counts.
struct Turning {
    int state, message, next;
};
// State and message must both match; a message without a row leaves next as it was. PartyDead is
// therefore listed state by state, and a new state in which the party can die needs its own row.
// If PlayerInput hears Tap and then SelectTarget before the request, the battle goes to
// SelectTarget.
constexpr Turning kTurnings[] = {
    {StateId::PreemptiveEnemyAttack, MessageType::EnemyInvokeSkill, StateId::EnemyInvokeSkill},
    {StateId::AbilitySkillDamage, MessageType::ReflectSkillDamage, StateId::EnemyReflectAttack},

    {StateId::PlayerInput, MessageType::Tap, StateId::Puzzle},
    {StateId::PlayerInput, MessageType::TapInputEnd, StateId::PuzzleEnd},
    {StateId::PlayerInput, MessageType::Skip, StateId::PuzzleEnd},
    {StateId::PlayerInput, MessageType::SelectTarget, StateId::SelectTarget},
    {StateId::PlayerInput, MessageType::FeverVoting, StateId::FeverVoting},
    {StateId::PlayerInput, MessageType::FeverSwitching, StateId::FeverSwitching},
    {StateId::PlayerInput, MessageType::InvokeSkill, StateId::InvokeSkill},
    {StateId::PlayerInput, MessageType::TapHacking, StateId::InvokeSkill},

    {StateId::Skill, MessageType::ReflectSkillDamage, StateId::EnemyReflectAttack},
    {StateId::Skill, MessageType::InvokeLaser, StateId::PrepareLaser},
    {StateId::Laser, MessageType::LaserEnd, StateId::EnemyCounter},

    {StateId::Puzzle, MessageType::PuzzleEndNoTapsLeft, StateId::AbilitySkillDamage},
    {StateId::PuzzleEnd, MessageType::InvokeSkill, StateId::InvokeSkill},
    {StateId::PuzzleEnd, MessageType::TapHacking, StateId::InvokeSkill},
    {StateId::PuzzleGimmickCheck, MessageType::PuzzleGimmick, StateId::PuzzleGimmickAction},

    {StateId::FeverVoting, MessageType::FeverRejected, StateId::PlayerInput},
    {StateId::FeverVoting, MessageType::FeverSwitching, StateId::FeverSwitching},

    {StateId::EnemyStartAttack, MessageType::NoEnemyLeftToAct, StateId::DecreaseStatusTurn},
    {StateId::EnemyStartAttack, MessageType::EnemyInvokeSkill, StateId::EnemyInvokeSkill},
    {StateId::EnemyChangeFormSkill, MessageType::EnemyInvokeChangeForm, StateId::EnemyInvokeChangeFormSkill},

    {StateId::EnemyDeadJudge, MessageType::EnemyDead, StateId::NeighborDeadEnemySkillJudge},
    {StateId::EnemyCounter, MessageType::EnemyDead, StateId::NeighborDeadEnemySkill},
    {StateId::NeighborDeadEnemySkill, MessageType::EnemyInvokeSkill, StateId::EnemyInvokeSkill},
    {StateId::NeighborDeadEnemySkillJudge, MessageType::EnemyInvokeSkill, StateId::EnemyInvokeSkill},
    {StateId::EnemyAllDeadJudge, MessageType::EnemyInvokeChangeForm, StateId::EnemyInvokeChangeFormSkill},
    {StateId::TotalWarEnemyAllDeadJudge, MessageType::TotalWarEnemySurvived, StateId::SendRaidDamage},

    {StateId::FloorEnd, MessageType::LastFloor, StateId::BossFloorStart},
    {StateId::FloorEnd, MessageType::LastFloorCleared, StateId::BattleEnd},
    {StateId::Progression, MessageType::LastFloorCleared, StateId::BattleEnd},
    {StateId::PartyRotate, MessageType::LastFloorCleared, StateId::BattleEnd},
    {StateId::TeamRotate, MessageType::LastFloorCleared, StateId::BattleEnd},

    {StateId::PartyDead, MessageType::ContinueGranted, StateId::Continue},

    {StateId::Skill, MessageType::PartyDead, StateId::PartyDead},
    {StateId::Puzzle, MessageType::PartyDead, StateId::PartyDead},
    {StateId::PuzzleEnd, MessageType::PartyDead, StateId::PartyDead},
    {StateId::PuzzleGimmickAction, MessageType::PartyDead, StateId::PartyDead},
    {StateId::FeverAttack, MessageType::PartyDead, StateId::PartyDead},
    {StateId::PartyAttack, MessageType::PartyDead, StateId::PartyDead},
    {StateId::BadStatusDamage, MessageType::PartyDead, StateId::PartyDead},
    {StateId::EnemyStartAttack, MessageType::PartyDead, StateId::PartyDead},
    {StateId::EnemyAttack, MessageType::PartyDead, StateId::PartyDead},
    {StateId::EnemySkill, MessageType::PartyDead, StateId::PartyDead},
    {StateId::EnemyInvokeChangeFormSkill, MessageType::PartyDead, StateId::PartyDead},
    {StateId::EnemyChangeFormSkill, MessageType::PartyDead, StateId::PartyDead},
    {StateId::TotalWarEnemyChangeFormSkill, MessageType::PartyDead, StateId::PartyDead},
    {StateId::EnemyReflectAttack, MessageType::PartyDead, StateId::PartyDead},
    {StateId::EnemyCounter, MessageType::PartyDead, StateId::PartyDead},
    {StateId::PartyDeadJudge, MessageType::PartyDead, StateId::PartyDead},
};

// What the states ask of the battle. Without such a node: nothing special.
BattleNode* battle() {
    return BattleNode::getInstance();
}
AreaNode* area() {
    return battle() ? battle()->getAreaNode() : nullptr;
}
FloorNode* floorInPlay() {
    return area() ? area()->getCurrentFloor() : nullptr;
}
bool hasEmptyEnemy() {
    return floorInPlay() && floorInPlay()->isCurrentStateHpEmptyEnemy();
}
// Without a party node the party counts as alive, so such a battle isn't sent to the party's death
// from here.
bool isPartyAlive() {
    return !PartyNode::ofBattle() || PartyNode::ofBattle()->isAlive();
}
// The result can be negative, so callers must not take "not 0" for "some left". Without a current
// unit it is 0, which makes AbilitySkillDamage lead to PuzzleEnd instead of PlayerInput.
int tapsLeft() {  // enemies can take more than there are
    return PartyNode::currentUnit() ? PartyNode::currentUnit()->getCurrentTapCount() : 0;
}

// Where the states lead that come after an attack, whoever attacked
int nextAfterEnemySkill() {
    // The preemptive attack begins anew, looks again for fallen enemies or a dead party, and can
    // start a further skill if another EnemyInvokeSkill comes.
    if (lastMainStateIs(StateId::PreemptiveEnemyAttack)) return StateId::PreemptiveEnemyAttack;
    // An enemy's skill has interrupted what the party was doing. NeighborDeadEnemySkill reads the
    // same remembered state and leads on from it: after Skill to EnemyDeadJudge, after PartyAttack
    // to AdditionalHeal.
    if (lastMainStateIs(StateId::AbilitySkillDamage, StateId::Skill, StateId::PartyAttack,
                        StateId::FeverAttack)) {
        return StateId::NeighborDeadEnemySkill;
    }
    // The skill was started by the judge, so the battle returns there, where another
    // EnemyInvokeSkill can start the next one. EnemyBadStatusDamage stands here too because the
    // judge replaces only Skill as the remembered state.
    if (lastMainStateIs(StateId::EnemyBadStatusDamage, StateId::NeighborDeadEnemySkillJudge)) {
        return StateId::NeighborDeadEnemySkillJudge;
    }
    return StateId::EnemyStartAttack;
}

bool isPartyTurn() {  // a skill or an ability has struck, and the party may go on
    return lastMainStateIs(StateId::NeighborDeadEnemySkillJudge, StateId::Skill,
                           StateId::PreemptiveEnemyAttack, StateId::AbilitySkillDamage);
}

int nextWhileEnemiesLive() {
    // A negative tap count also leads to AbilitySkillDamage, but that state's GetNext tests for 0
    // or less: with -1 the battle passes through it and still reaches PuzzleEnd.
    if (isPartyTurn()) return tapsLeft() != 0 ? StateId::AbilitySkillDamage : StateId::PuzzleEnd;
    if (lastMainStateIs(StateId::BadStatusDamage)) return StateId::DecreaseEnemyTurn;
    // Continue leads through the three judges to here; the party then rotates without the enemies'
    // statuses losing a turn.
    if (lastMainStateIs(StateId::Continue)) return StateId::PartyRotate;
    return StateId::DecreaseEnemyStatusTurn;
}

// Those that part a turn are remembered.
template <class Base = StateBase>
class MainState : public Base {
public:
    using Base::Base;

protected:
    // Runs before State::OnBegin, so whoever reacts to the beginning already finds this state
    // remembered. The base is a template parameter, so getId is found only through this->.
    void beforeBegin() override { lastMainStateId = this->getId(); }
};

class BattleStartState : public MainState<> {
public:
    using MainState::MainState;
    // Answers from the floor alone; whatever messages have put into next has no effect here.
    int GetNext() override {
        return floorInPlay() && floorInPlay()->isBossFloor() ? StateId::BossFloorStart : StateId::Progression;
    }
};

class ProgressionState : public StateBase {
public:
    using StateBase::StateBase;

protected:
    // The first floor of a battle skips FloorStart. This also keeps BattleStart remembered, which
    // AppearEnemy needs to tell a battle's start from a later floor.
    void afterBegin() override {
        next = lastMainStateIs(StateId::BattleStart) ? StateId::AppearEnemy : StateId::FloorStart;
    }
};

class BossFloorStartState : public StateBase {
public:
    using StateBase::StateBase;

protected:
    // A battle that opens on its boss floor must keep BattleStart remembered; otherwise
    // AppearEnemy would go to PartyRotate and leave out AbilitySkill and the check for a battle
    // that is already over.
    void beforeBegin() override {
        if (!lastMainStateIs(StateId::BattleStart)) lastMainStateId = getId();
    }
};

class AppearEnemyState : public StateBase {
public:
    using StateBase::StateBase;
    int GetNext() override {
        // On a later floor the party rotates first. From PartyRotate the usual way leads over
        // DecreaseFieldStatusTurn and SendRaidDamage to InvokeMagnet, which then finds FloorStart
        // or BossFloorStart remembered and goes to AppearEnemyCompleted.
        if (!lastMainStateIs(StateId::BattleStart)) return StateId::PartyRotate;
        // A resumed battle may be over already.
        if (!isPartyAlive()) return StateId::PartyDead;
        if (floorInPlay() && floorInPlay()->isEnemyAllDead()) return StateId::BattleEnd;
        return StateId::AbilitySkill;
    }
};

class PreemptiveEnemyAttackState : public MainState<> {
public:
    using MainState::MainState;

protected:
    // The state can begin several times on one floor, as enemy skills return to it, so both checks
    // are made at each beginning. The party's death is tested last and so wins if both hold. A
    // later EnemyInvokeSkill still overrides either.
    void afterBegin() override {
        if (hasEmptyEnemy()) next = StateId::EnemyDeadJudge;
        if (!isPartyAlive()) next = StateId::PartyDeadJudge;
    }
};

class AbilitySkillDamageState : public MainState<> {
public:
    using MainState::MainState;
    // Taps are counted at the request, not at the beginning, and only when the player would be
    // next; a counter or a reflection goes ahead even with no taps left.
    int GetNext() override {
        return next == StateId::PlayerInput && tapsLeft() <= 0 ? StateId::PuzzleEnd : next;
    }

protected:
    void beforeMessage(const Message& message) override {
        bool isCounter = message.GetType() == MessageType::AttackStatusCounter;
        // Reflection wins in either order: a counter that comes second is ignored here, and a
        // reflection that comes second overwrites it through kTurnings. The counter's state isn't
        // skipped, since EnemyReflectAttack usually leads to EnemyCounter.
        if (isCounter && next != StateId::EnemyReflectAttack) next = StateId::EnemyCounter;
    }
};

// The board can hold the battle here: requests wait until its actions have ended.
class SkillState : public MainState<> {
public:
    using MainState::MainState;
    // Returning the own id means "not yet". Without this the battle would leave the state while
    // the board is still acting.
    int GetNext() override { return actions > 0 ? getId() : next; }

protected:
    void beforeBegin() override {
        MainState::beforeBegin();
        // The same object serves each skill of the battle, so a count or a request left from the
        // last one must not carry over.
        actions = 0;
        wasNextRequested = false;
    }
    void beforeMessage(const Message& message) override {
        switch (message.GetType()) {
            case MessageType::NextState:
                wasNextRequested = true;
                break;
            case MessageType::BoardSkillActionStart:
                // Only the first of overlapping actions clears the request. One made before the
                // board began to act is dropped; one made during the actions must survive the
                // start of another.
                if (actions++ == 0) wasNextRequested = false;
                break;
            case MessageType::BoardSkillActionEnd:
                // Starts and ends are counted, so actions may overlap: after start, start,
                // request, end, end the count runs 1, 2, 2, 1, 0, and the request is repeated at
                // the last end. Without a request in between, the state just waits for one. An end
                // without a start is ignored, which keeps the count from going below 0.
                if (actions > 0 && --actions == 0 && wasNextRequested) {
                    BattleManager::getInstance()->goToNextState();
                }
                break;
        }
    }

private:
    int actions = 0;
    bool wasNextRequested = false;
};

class FeverEndState : public StateBase {
public:
    using StateBase::StateBase;

protected:
    // The usual next of this state is itself, so requests lead nowhere until both the effect and
    // the puzzle have ended, in whichever order. Stale flags from an earlier fever would let the
    // battle go on too soon.
    void beforeBegin() override { hasEffectEnded = hasPuzzleEnded = false; }
    void beforeMessage(const Message& message) override {
        if (message.GetType() == MessageType::FeverEffectEnd) hasEffectEnded = true;
        if (message.GetType() == MessageType::FeverPuzzleEnd) hasPuzzleEnded = true;
        if (hasEffectEnded && hasPuzzleEnded) next = StateId::FeverAttack;
    }

private:
    bool hasEffectEnded = false, hasPuzzleEnded = false;
};

class FeverAttackState : public StateBase {
public:
    using StateBase::StateBase;
    int GetNext() override {
        // Remembered only on the way to EnemyCounter, which then goes on to AdditionalHeal as
        // after a party attack. If the party has died instead, the former main state stays
        // remembered.
        if (next == StateId::EnemyCounter) lastMainStateId = getId();
        return next;
    }
};

class EnemySkillState : public StateBase {
public:
    using StateBase::StateBase;

protected:
    // Only the starting choice: a PartyDead heard afterwards still leads to PartyDead.
    void afterBegin() override { next = nextAfterEnemySkill(); }
};

class EnemyCounterState : public StateBase {
public:
    using StateBase::StateBase;

protected:
    // Serves NeighborDeadEnemySkill as well. A skill or an ability goes straight to the judges,
    // while the party's main attack and the fever attack first pass through healing and bad status
    // damage. After other main states the usual next stays, which is EnemyDeadJudge for both.
    void afterBegin() override {
        if (lastMainStateIs(StateId::AbilitySkillDamage, StateId::Skill)) next = StateId::EnemyDeadJudge;
        if (lastMainStateIs(StateId::PartyAttack, StateId::FeverAttack)) next = StateId::AdditionalHeal;
    }
};
using NeighborDeadEnemySkillState = EnemyCounterState;

class NeighborDeadEnemySkillStateJudge : public StateBase {
public:
    using StateBase::StateBase;

protected:
    // With Skill still remembered, an enemy skill started here would return to
    // NeighborDeadEnemySkill instead of to this judge. The replacement still counts as the party's
    // turn in isPartyTurn. Other remembered states are left alone, as the judges that follow need
    // them.
    void beforeBegin() override {
        if (lastMainStateIs(StateId::Skill)) lastMainStateId = getId();
    }
};

class EnemyAllDeadJudgeState : public StateBase {
public:
    using StateBase::StateBase;

protected:
    // Assumes that enemies are left; EnemyAllDead corrects it afterwards.
    void afterBegin() override { next = nextWhileEnemiesLive(); }
    void beforeMessage(const Message& message) override {
        if (message.GetType() != MessageType::EnemyAllDead) return;
        // If the last enemy fell within the party's turn, the statuses still have to lose their
        // turn, which the enemies' part would otherwise have done. After Skill, for example, the
        // way is DecreaseStatusTurn, then EnemyDead.
        next = isPartyTurn() ? StateId::DecreaseStatusTurn : StateId::EnemyDead;
    }
};

class DecreaseStatusTurnState : public StateBase {
public:
    using StateBase::StateBase;
    // Reached both from EnemyStartAttack, when no enemy is left to act, and from
    // EnemyAllDeadJudge. The remembered state tells the two apart; next isn't consulted, so
    // messages can't redirect the battle here.
    int GetNext() override {  // the floor may have been cleared within the party's turn
        return lastMainStateIs(StateId::NeighborDeadEnemySkillJudge, StateId::Skill,
                               StateId::PreemptiveEnemyAttack)
                   ? StateId::EnemyDead
                   : StateId::EnemyAdditionalHeal;
    }
};

class EnemyDropState : public StateBase {
public:
    using StateBase::StateBase;

protected:
    void afterBegin() override {
        constexpr int kRankingQuest = 7, kScoreAttackStage = 1;
        // Later lines overwrite earlier ones: a quest of type 7 goes to FloorRankingResult even if
        // its stage type is 1. Without an area the battle goes straight to FloorEnd.
        next = StateId::FloorEnd;
        if (area() && area()->getStageType() == kScoreAttackStage) next = StateId::FloorScoreAttackResult;
        if (area() && area()->getQuestType() == kRankingQuest) next = StateId::FloorRankingResult;
        // From here on isPartyTurn is false, so the cleared floor's last skill no longer decides
        // anything.
        lastMainStateId = getId();
    }
};

class PartyRotateState : public StateBase {
public:
    using StateBase::StateBase;
    // Asking has an effect: the request that finds the team change uses it up. It also overrides
    // what messages have chosen, even the end of the battle.
    int GetNext() override {
        Model* model = battle() ? battle()->GetModel() : nullptr;
        if (model && model->GetValue<int>("total_war_id") != 0 &&
            model->GetValue<int>("total_war_change_team") != 0) {
            // Cleared so that the next PartyRotate doesn't change the team again. A repeated
            // request in this state still gets TeamRotate, because next keeps it.
            model->SetValue("total_war_change_team", 0);
            next = StateId::TeamRotate;
        }
        return next;
    }
};

class TotalWarEnemyChangeFormSkillState : public StateBase {
public:
    using StateBase::StateBase;
    // Looks at the enemies at the request, so those that lost their last HP during the state are
    // included. They go to the judges first, even if a message has chosen another way.
    int GetNext() override {
        if (hasEmptyEnemy()) next = StateId::EnemyDeadJudge;
        return next;
    }
};

class InvokeMagnetState : public StateBase {
public:
    using StateBase::StateBase;
    // A new floor passes here before its enemies have made their preemptive attack, so it must go
    // on to AppearEnemyCompleted. At the end of an ordinary turn the player's part follows.
    int GetNext() override {
        return lastMainStateIs(StateId::FloorStart, StateId::BossFloorStart) ? StateId::AppearEnemyCompleted
                                                                             : StateId::AbilitySkillDamage;
    }
};

// Gives the constructors of the different state classes one signature, so that a table row can
// hold any of them as a function pointer.
template <class T>
StateBase* make(int id, const char* name, int next) {
    return new T(id, name, next);
}

// In the order in which states may claim a code: of two with the same, the later gets it.
struct Row {
    int id;
    const char* name;
    int messageCode, next;
    StateBase* (*create)(int id, const char* name, int next) = make<StateBase>;
};
// The next given here is where a state leads if nothing intervenes. PlayerInput and Exit name
// themselves and stay; Laser and PrepareLaser alternate until LaserEnd comes. An id may stand only
// once, since createBattleStates would overwrite the first object and lose it.
constexpr Row kStates[] = {
    {StateId::Any, "BattleStateAny", 20001, StateId::Any},
    {StateId::Init, "BattleStateInit", 20002, StateId::InitializeEnd},
    {StateId::InitializeEnd, "BattleStateInitializeEnd", 20003, StateId::BattleStart},
    {StateId::BattleStart, "BattleStateBattleStart", 20004, StateId::Progression, make<BattleStartState>},
    {StateId::FloorStart, "BattleStateFloorStart", 20052, StateId::AppearEnemy, make<MainState<>>},
    {StateId::BossFloorStart, "BattleStateBossFloorStart", 20053, StateId::AppearEnemy,
     make<BossFloorStartState>},
    {StateId::AppearEnemy, "BattleStateAppearEnemy", 20005, StateId::PartyRotate, make<AppearEnemyState>},
    {StateId::AppearEnemyCompleted, "BattleStateAppearEnemyCompleted", 20006, StateId::PreemptiveEnemyAttack},
    {StateId::PreemptiveEnemyAttack, "BattleStatePreemptiveEnemyAttack", 20007, StateId::AbilitySkillDamage,
     make<PreemptiveEnemyAttackState>},
    {StateId::AbilitySkillDamage, "BattleStateAbilitySkillDamage", 20008, StateId::PlayerInput,
     make<AbilitySkillDamageState>},
    {StateId::PlayerInput, "BattleStatePlayerInput", 20009, StateId::PlayerInput, make<MainState<>>},
    {StateId::InvokeSkill, "BattleStateInvokeSkill", 20039, StateId::Skill},
    {StateId::Skill, "BattleStateSkill", 20040, StateId::EnemyCounter, make<SkillState>},
    {StateId::SelectTarget, "BattleStateSelectTarget", 20038, StateId::PlayerInput},
    {StateId::Puzzle, "BattleStatePuzzle", 20010, StateId::AbilitySkillDamage, make<MainState<>>},
    {StateId::PuzzleEnd, "BattleStatePuzzleEnd", 20011, StateId::PuzzleGimmickCheck},
    {StateId::PuzzleGimmickCheck, "BattleStatePuzzleGimmickCheck", 20012, StateId::PartyAttack},
    {StateId::PuzzleGimmickAction, "BattleStatePuzzleGimmickAction", 20013, StateId::PuzzleGimmickCheck},
    {StateId::FeverVoting, "BattleStateFeverVotingState", 20014, StateId::FeverSwitching},
    {StateId::FeverSwitching, "BattleStateFeverSwitching", 20015, StateId::FeverStart},
    {StateId::FeverStart, "BattleStateFeverStart", 20016, StateId::Fever},
    {StateId::Fever, "BattleStateFever", 20017, StateId::FeverEnd},
    {StateId::FeverEnd, "BattleStateFeverEnd", 20018, StateId::FeverEnd, make<FeverEndState>},
    {StateId::FeverResult, "BattleStateFeverResult", 20019, StateId::FeverAttack},
    {StateId::FeverAttack, "BattleStateFeverAttack", 20020, StateId::EnemyCounter, make<FeverAttackState>},
    {StateId::PartyAttack, "BattleStatePartyAttack", 20035, StateId::EnemyCounter, make<MainState<>>},
    {StateId::DecreaseEnemyTurn, "BattleStateDecreaseEnemyTurn", 20024, StateId::EnemyStartAttack},
    {StateId::EnemyStartAttack, "BattleStateEnemyStartAttack", 20025, StateId::EnemyAttack,
     make<MainState<>>},
    {StateId::EnemyAttack, "BattleStateEnemyAttack", 20026, StateId::EnemyStartAttack, make<MainState<>>},
    {StateId::EnemyInvokeSkill, "BattleStateEnemyInvokeSkill", 20055, StateId::EnemySkill},
    {StateId::EnemySkill, "BattleStateEnemySkill", 20056, StateId::EnemyStartAttack, make<EnemySkillState>},
    {StateId::EnemyInvokeChangeFormSkill, "BattleStateEnemyInvokeChangeFormSkill", 20057,
     StateId::EnemyChangeFormSkill},
    {StateId::TotalWarEnemyInvokeChangeFormSkill, "BattleStateTotalWarEnemyInvokeChangeFormSkill", 20057,
     StateId::TotalWarEnemyChangeFormSkill},
    {StateId::EnemyChangeFormSkill, "BattleStateEnemyChangeFormSkill", 20058, StateId::EnemyDeadJudge},
    {StateId::TotalWarEnemyChangeFormSkill, "BattleStateTotalWarEnemyChangeFormSkill", 20058,
     StateId::SendRaidDamage, make<TotalWarEnemyChangeFormSkillState>},
    {StateId::BadStatusDamage, "BattleStateBadStatusDamage", 20023, StateId::DecreaseEnemyTurn,
     make<MainState<>>},
    {StateId::EnemyBadStatusDamage, "BattleStateEnemyBadStatusDamage", 20028, StateId::EnemyDeadJudge,
     make<MainState<>>},
    {StateId::DecreaseStatusTurn, "BattleStateDecreaseStatusTurn", 20029, StateId::EnemyAdditionalHeal,
     make<DecreaseStatusTurnState>},
    {StateId::DecreaseEnemyStatusTurn, "BattleStateDecreaseEnemyStatusTurn", 20030, StateId::PartyRotate},
    {StateId::DecreaseFieldStatusTurn, "BattleStateDecreaseFieldStatusTurn", 20031, StateId::SendRaidDamage},
    {StateId::TotalWarDecreaseFieldStatusTurn, "BattleStateTotalWarDecreaseFieldStatusTurn", 20031,
     StateId::TotalWarEnemyActionChange},
    {StateId::PartyRotate, "BattleStatePartyRotate", 20032, StateId::DecreaseFieldStatusTurn,
     make<PartyRotateState>},
    {StateId::TeamRotate, "BattleStateTeamRotate", 20033, StateId::TotalWarDecreaseFieldStatusTurn},
    {StateId::SendRaidDamage, "BattleStateSendRaidDamage", 20036, StateId::InvokeMagnet},
    {StateId::TotalWarEnemyActionChange, "BattleStateEnemyActionChange", 20034,
     StateId::TotalWarEnemyAllDeadJudge},
    {StateId::EnemyDead, "BattleStateEnemyAllDead", 20044, StateId::EnemyDrop},
    {StateId::EnemyDrop, "BattleStateEnemyDrop", 20045, StateId::FloorEnd, make<EnemyDropState>},
    {StateId::FloorRankingResult, "BattleStateFloorRankingResult", 20046, StateId::FloorEnd},
    {StateId::FloorScoreAttackResult, "BattleStateFloorScoreAttackResult", 20047, StateId::FloorEnd},
    {StateId::Progression, "BattleStateProgression", 20051, StateId::FloorStart, make<ProgressionState>},
    {StateId::FloorEnd, "BattleStateFloorEnd", 20050, StateId::Progression},
    {StateId::AbilitySkill, "BattleStateAbilitySkill", 20043, StateId::AppearEnemyCompleted},
    {StateId::InvokeMagnet, "BattleStateInvokeMagnet", 20037, StateId::AppearEnemyCompleted,
     make<InvokeMagnetState>},
    {StateId::PrepareLaser, "BattleStatePrepareLaser", 20041, StateId::Laser},
    {StateId::Laser, "BattleStateLaser", 20042, StateId::PrepareLaser},
    {StateId::EnemyReflectAttack, "BattleStateEnemyReflectAttack", 20059, StateId::EnemyCounter},
    {StateId::EnemyCounter, "BattleStateEnemyCounter", 20060, StateId::EnemyDeadJudge,
     make<EnemyCounterState>},
    {StateId::AdditionalHeal, "BattleStateAdditionalHeal", 20022, StateId::BadStatusDamage,
     make<MainState<>>},
    {StateId::EnemyAdditionalHeal, "BattleStateEnemyAdditionalHeal", 20027, StateId::EnemyBadStatusDamage},
    {StateId::EnemyDeadJudge, "BattleStateEnemyDeadJudge", 20061, StateId::PartyDeadJudge},
    {StateId::NeighborDeadEnemySkill, "BattleStateNeighborDeadEnemySkill", 20048, StateId::EnemyDeadJudge,
     make<NeighborDeadEnemySkillState>},
    {StateId::NeighborDeadEnemySkillJudge, "BattleStateNeighborDeadEnemySkillJudge", 20049,
     StateId::PartyDeadJudge, make<NeighborDeadEnemySkillStateJudge>},
    {StateId::PartyDeadJudge, "BattleStatePartyDeadJudge", 20062, StateId::EnemyAllDeadJudge},
    {StateId::EnemyAllDeadJudge, "BattleStateEnemyAllDeadJudge", 20063, StateId::DecreaseEnemyStatusTurn,
     make<EnemyAllDeadJudgeState>},
    {StateId::EnemyEscaped, "BattleStateEnemyEscaped", 20067, StateId::TryAgain},
    {StateId::TryAgain, "BattleStateTryAgain", 20068, StateId::Exit},
    {StateId::PartyDead, "BattleStatePartyDead", 20064, StateId::Gameover},
    {StateId::Continue, "BattleStateContinue", 20065, StateId::EnemyDeadJudge, make<MainState<>>},
    {StateId::Gameover, "BattleStateGameover", 20066, StateId::GameoverTips},
    {StateId::GameoverTips, "BattleStateGameoverTips", 20069, StateId::Exit},
    {StateId::BattleEnd, "BattleStateBattleEnd", 20054, StateId::Exit},
    {StateId::Exit, "BattleStateExit", 20070, StateId::Exit},
    {StateId::DebugEnemyDamage, "BattleStateDebugEnemy", 20071, StateId::EnemyDeadJudge},
    {StateId::TotalWarEnemyAllDeadJudge, "BattleStateTotalWarEnemyAllDeadJudge", 20063,
     StateId::TotalWarEnemyInvokeChangeFormSkill},
};

}  // namespace

StateBase::StateBase(int id, const char* stateName, int usualNext)
    : next(usualNext), id(id), usualNext(usualNext) {
    name = stateName;
}

void StateBase::OnBegin() {
    // A state object is entered again and again, so the choice of its last visit has to go before
    // anything else can set a new one.
    next = usualNext;
    beforeBegin();
    State::OnBegin();
    afterBegin();
}

void StateBase::OnMessage(Message* message) {
    // Three sources in rising rank: the table, the state's own hook, then a posted code. The hook
    // can thus read what the table has just chosen, as AbilitySkillDamage does, and a code
    // overrides both.
    for (const Turning& turning : kTurnings) {
        if (turning.state == id && turning.message == message->GetType()) next = turning.next;
    }
    beforeMessage(*message);
    selectNextByMessageCode(message->GetType());
    State::OnMessage(message);
}

void StateBase::OnEnd() {
    State::OnEnd();
    // Conditions can depend on the state, so they are brought up to date once the base class has
    // dealt with the end; OnExit does the same.
    StatusConditionManager::getInstance()->updateStatusConditions();
}

void StateBase::OnExit() {
    State::OnExit();
    StatusConditionManager::getInstance()->updateStatusConditions();
}

int StateBase::getMessageCode(int stateId) {
    const Row* row = std::find_if(std::begin(kStates), std::end(kStates),
                                  [stateId](const Row& state) { return state.id == stateId; });
    return row == std::end(kStates) ? kNoCode : row->messageCode;
}

bool StateBase::selectNextByMessageCode(int messageType) {
    // Ordinary messages end here without a search, as their types lie below the codes.
    if (messageType <= kNoCode) return false;
    bool isCode = false;
    for (const Row& row : kStates) {
        if (row.messageCode != messageType) continue;
        // No break, so that the later row wins: 20057 first matches EnemyInvokeChangeFormSkill,
        // then TotalWarEnemyInvokeChangeFormSkill, and the latter stays. Reordering the table
        // would change where such a code leads.
        next = row.id;
        isCode = true;
    }
    return isCode;
}

std::map<int, State*> createBattleStates() {
    std::map<int, State*> states;
    for (const Row& row : kStates) states[row.id] = row.create(row.id, row.name, row.next);
    return states;
}

int getLastMainStateId() {
    return lastMainStateId;
}

}  // namespace Battle
