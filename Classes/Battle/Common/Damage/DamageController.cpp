/*
 * Drives the damage side of a battle from its state machine. registerStateDelegates ties the
 * methods to the states, and from then on the states call them when they begin or end, or when a
 * message arrives. A message reserves the user of a skill, and the Skill state later lets that
 * user act. Other states heal, run down statuses and judge who is dead; the judges post messages
 * for others to act on. The records of the turn's taps are shared by these steps and emptied when
 * a new count must start.
 */
#include "Classes/Battle/Common/Damage/DamageController.h"

#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/models/TotalWar/TotalWarSettingModel.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>

namespace Battle {

DamageController* DamageController::createInstance() {
    return new DamageController;
}

// The states hold handlers that point to this object, so they must let go of it before it is gone.
// The battle may have ended first, hence the test for null.
DamageController::~DamageController() {
    deleteInfoLists();
    if (BattleManager* battle = BattleManager::getInstance()) battle->removeDelegateFromAllStates(this);
}

// Must run before any handler or isFeverState, since they use the manager stored here. It also
// starts the counts for one player.
void DamageController::registerStateDelegates(BattleManager* battle) {
    manager = battle;
    playerCount = 1;
    currentHealPoint = currentDamagePoint = appliedDamage = 0;

    using Self = DamageController;
    auto begin = [=](int state, void (Self::*handler)()) {
        battle->GetState(state)->SetDelegator(State::PhaseBegin, this, handler);
    };
    // A handler set this way gets the state's messages of whatever type, so each one has to test
    // the type itself.
    auto hear = [=](int state, void (Self::*handler)(Message*)) {
        battle->GetState(state)->SetDelegatorM(State::PhaseMessage, this, handler);
    };
    begin(StateId::PartyAttack, &Self::beginPartyAttack);
    hear(StateId::PartyAttack, &Self::onPartyAttack);
    battle->GetState(StateId::PartyAttack)->SetDelegator(State::PhaseExit, this, &Self::onExitPartyAttack);
    hear(StateId::PlayerInput, &Self::onSkillReserve);
    hear(StateId::PuzzleEnd, &Self::onSkillReserve);
    begin(StateId::Skill, &Self::onSkillBegin);
    begin(StateId::AdditionalHeal, &Self::onAdditionalHeal);
    begin(StateId::BadStatusDamage, &Self::onBadStatusDamage);
    hear(StateId::BattleStart, &Self::onPartySkillStatusUpdate);
    begin(StateId::DecreaseStatusTurn, &Self::onDecreaseStatusTurn);
    // The fever's attack has its own beginning but shares the tap records, which FeverStart
    // empties beforehand.
    begin(StateId::FeverAttack, &Self::beginFeverAttack);
    begin(StateId::FeverStart, &Self::resetTapInfo);
    hear(StateId::EnemyAttack, &Self::onEnemyAttack);
    hear(StateId::EnemySkill, &Self::onEnemyAttack);
    begin(StateId::EnemyAdditionalHeal, &Self::onEnemyAdditionalHeal);
    begin(StateId::EnemyBadStatusDamage, &Self::onEnemyBadStatusDamage);
    // The three states for enemies and fields use the same handler as the party's, as it names
    // neither side.
    begin(StateId::DecreaseEnemyStatusTurn, &Self::onDecreaseStatusTurn);
    begin(StateId::DecreaseFieldStatusTurn, &Self::onDecreaseStatusTurn);
    begin(StateId::TotalWarDecreaseFieldStatusTurn, &Self::onDecreaseStatusTurn);
    begin(StateId::EnemyDead, &Self::onEnemyAllDeadState);
    begin(StateId::EnemyCounter, &Self::onEnemyCounter);
    begin(StateId::EnemyReflectAttack, &Self::onEnemyReflectAttack);
    begin(StateId::EnemyDeadJudge, &Self::onEnemyDeadJudgeState);
    begin(StateId::PartyDeadJudge, &Self::onPartyDeadJudgeState);
    begin(StateId::EnemyAllDeadJudge, &Self::onEnemyAllDeadJudgeState);
    begin(StateId::TotalWarEnemyAllDeadJudge, &Self::onEnemyAllDeadJudgeState);
    begin(StateId::PartyRotate, &Self::resetTapInfo);
    // Skill has two message handlers, for the party's and the enemies' changes. They look for
    // different types, so one message is acted on by one of them at most.
    hear(StateId::Skill, &Self::onPartyEnhance);
    hear(StateId::Skill, &Self::onEnemyToUnitEnhance);
    hear(StateId::EnemySkill, &Self::onEnemyToUnitEnhance);
    hear(StateId::EnemyChangeFormSkill, &Self::onEnemyToUnitEnhance);
    hear(StateId::TotalWarEnemyChangeFormSkill, &Self::onEnemyToUnitEnhance);
    // Panels can be broken by skills in more than one state, so this handler is tied to Any.
    hear(StateId::Any, &Self::onPanelBreakSkill);
    begin(StateId::Continue, &Self::onContinueState);
    begin(StateId::PuzzleEnd, &Self::onEnemyColorGain);
    // Colour gains are handled when the fever ends, and otherwise when PuzzleEnd begins.
    battle->GetState(StateId::FeverEnd)->SetDelegator(State::PhaseEnd, this, &Self::onEnemyColorGain);
}

// FeverStart and FeverEnd don't count as fever here.
bool DamageController::isFeverState() const {
    static constexpr int kStates[] = {StateId::Fever, StateId::FeverAttack};
    return manager->getCurrentState().isAnyState(kStates, 2);
}

// Empties the records together with the totals taken from them; clearing one without the other
// would let them disagree. playerCount stays.
void DamageController::resetTapInfo() {
    breakInfoGroup.clear();
    tapRecords.clear();
    currentHealPoint = currentDamagePoint = appliedDamage = 0;
}

// Drops the party's hits and the units' counters; those of the enemies are kept apart and stay.
void DamageController::deletePartyAttackInfoList() {
    partyAttackDamages.clear();
    unitCounters.clear();
}

// --- Skills

void DamageController::onSkillReserve(Message* message) {
    // Other messages must leave the reserved user alone, since it is needed until the Skill state
    // begins.
    if (message->GetType() != MessageType::InvokeSkill && message->GetType() != MessageType::TapHacking)
        return;
    // Both are cleared first, so the user of an earlier skill can't act again. TapHacking stops
    // there and leaves nobody reserved.
    skillUserUnit = nullptr;
    skillUserEnemy = nullptr;
    if (message->GetType() == MessageType::TapHacking) return;
    // Either side can be the user, so the same parameter is read once as a unit and once as an
    // enemy.
    skillUserUnit = nodeIn<UnitNode>(*message, MessageParameter::SkillUser);
    skillUserEnemy = nodeIn<EnemyNode>(*message, MessageParameter::SkillUser);
}

void DamageController::onSkillBegin() {
    // Emptied before the skill runs, so that nothing the skill itself records is lost.
    deleteInfoLists();
    if (skillUserUnit) {
        skillUserUnit->invokeSkill();
        auto* conditions = StatusConditionManager::getInstance();
        // The conditions hear of the skill after it has been invoked, and the status nodes are
        // brought up to date last, when both have had their effect.
        conditions->onSkillInvoke(skillUserUnit);
        conditions->onUpdateStatusNode();
    } else if (skillUserEnemy) {
        skillUserEnemy->invokeChargePanelSkill();
    }
    // Reached without a user as well, so the battle doesn't stay in this state.
    manager->goToNextStateAfter(0.1f);
}

// Skills of both sides change what the turn's taps are worth.
void DamageController::onPartyEnhance(Message* message) {
    if (message->GetType() == MessageType::SkillPointCharge) recalculateDamageAndHeal();
}

void DamageController::onEnemyToUnitEnhance(Message* message) {
    if (message->GetType() == MessageType::EnemyToUnitEnhance) recalculateDamageAndHeal();
}

void DamageController::onPanelBreakSkill(Message* message) {
    if (message->GetType() == MessageType::PanelBreak) recalculateDamageAndHeal();
}

// --- The turn's course

void DamageController::onPartySkillStatusUpdate(Message* message) {
    if (message->GetType() != MessageType::PartyStatusChanged) return;
    // A resumed battle goes on with the hit points it had.
    PartyNode* party = PartyNode::ofBattle();
    if (party && !BattleNode::getInstance()->isFirstTurnUpdated()) party->initHp();
}

void DamageController::onExitPartyAttack() {
    StatusConditionManager::getInstance()->onUnitAttackExit();
}

void DamageController::onAdditionalHeal() {
    if (PartyNode* party = PartyNode::ofBattle()) {
        party->regenerate();
        party->additionalSpBoost();
    }
    // Stands outside the test for a party, so the turn goes on without one.
    manager->goToNextState();
}

void DamageController::onEnemyAdditionalHeal() {
    for (EnemyNode* enemy : currentEnemies()) enemy->regenerate();
    manager->goToNextState();
}

void DamageController::onDecreaseStatusTurn() {
    StatusConditionManager::getInstance()->onUpdateStatusNode();
    manager->goToNextState();
}

// Counters and reflected hits still waiting from before the defeat are dropped along with the tap
// records. This handler leaves moving on to others.
void DamageController::onContinueState() {
    enemyCounters.clear();
    reflects.clear();
    resetTapInfo();
}

// --- Who is dead

bool DamageController::existsEnemyDeadBody() const {
    // Without enemies the answer is false.
    const auto enemies = currentEnemies();
    return std::any_of(enemies.begin(), enemies.end(),
                       [](const EnemyNode* enemy) { return enemy->hasDiedCurrentTurn(); });
}

// More than a question: when it answers true, the change of team is already under way. It is false
// outside a total war, where the id is 0, and for the last team. With three teams, index 1 still
// rotates and index 2 doesn't.
bool DamageController::isTeamRotateSendMessageForTotalWar() {
    Model* battle = manager->getRootModel();
    const int team = TotalWarBattleLogic::getTeamIndex();
    const int lastTeam = TotalWarSettingModel::getInstance()->getMaxTeamCount() - 1;
    if (battle->GetValue<int>("total_war_id") == 0 || team >= lastTeam) return false;
    // Set before the message is posted, so that whoever receives it finds the value in place.
    battle->SetValue("total_war_change_team", 1);
    manager->PostMessage(new Message(MessageType::ToTeamRotate));
    return true;
}

void DamageController::judgeParty() {
    PartyNode* party = PartyNode::ofBattle();
    // The order matters, because the last test posts a message itself. It may run only for a party
    // that exists and is dead. If another team takes over, PartyDead isn't sent.
    if (!party || party->isAlive() || isTeamRotateSendMessageForTotalWar()) return;
    manager->PostMessage(new Message(MessageType::PartyDead));
}

void DamageController::onEnemyDeadJudgeState() {
    // Posts one message for each body, and below one more if an enemy has died in this turn.
    // Receivers must cope with several in a row.
    for (EnemyNode* enemy : currentEnemies()) {
        if (enemy->isDeadBodyState()) manager->PostMessage(new Message(MessageType::EnemyDead));
    }
    if (existsEnemyDeadBody()) manager->PostMessage(new Message(MessageType::EnemyDead));
    manager->goToNextState();
}

void DamageController::onPartyDeadJudgeState() {
    judgeParty();
    manager->goToNextState();
}

// A cleared floor comes first, then an enemy about to change its form, then the survivors of a
// total war. One of these at most is handled, and the state moves on in each case.
void DamageController::onEnemyAllDeadJudgeState() {
    FloorNode* floor = currentFloor();
    if (isFloorCleared()) {
        // -1 stands for no target; the enemy chosen before is no longer there to be aimed at.
        BattleNode::getInstance()->setTargetEnemyIndex(-1);
        manager->PostMessage(new Message(MessageType::EnemyAllDead));
    } else if (floor && floor->isInvokeChangeFormSkill()) {
        floor->setInvokeChangeFormSkillEnemy();
    } else if (TotalWarBattleLogic::isTotalWarBattle() &&
               manager->getCurrentState().isState(StateId::TotalWarEnemyAllDeadJudge)) {
        manager->PostMessage(new Message(MessageType::TotalWarEnemySurvived));
    }
    manager->goToNextState();
}

// Nothing aimed at the fallen enemies may reach the next ones: taps, hits, unit counters and crash
// invokers all go before the state moves on.
void DamageController::onEnemyAllDeadState() {
    resetTapInfo();
    deletePartyAttackInfoList();
    crashInvokers.clear();
    manager->goToNextState();
}

}  // namespace Battle
