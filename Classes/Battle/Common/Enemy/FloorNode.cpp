/*
 * Leads the enemies of one floor through the states of a battle. The countdown fills attackQueue,
 * and each start of an attack takes one enemy from it as the attacker, for whom the attack and
 * skill states then act. First-turn skills and answers to a death have queues of their own and are
 * worked off one enemy per visit to their state. The handlers share the attacker, and those of the
 * enemies' actions move the battle on themselves, also when there is nobody to act.
 * InitWithChildren has to run first, since the rest walks over the list it fills.
 */
#include "Classes/Battle/Common/Enemy/FloorNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>

namespace Battle {
namespace {

// The cast is unchecked, so the node must belong to a BattleManager.
BattleManager* managerOf(const NodeBase* node) {
    return static_cast<BattleManager*>(node->GetManager());
}

}  // namespace

FloorNode::~FloorNode() = default;

void FloorNode::Init() {
    clearAttacker();
}

void FloorNode::InitWithChildren() {
    // The list is taken at this moment; children added later are missing from it until this runs
    // again.
    enemies = GetChildren<EnemyNode>();
}

// Looks for the enemy's own index, which need not be its place in the list. The result is null if
// nobody has it.
EnemyNode* FloorNode::getEnemyAtIndex(int index) const {
    auto found = std::find_if(enemies.begin(), enemies.end(),
                              [=](EnemyNode* enemy) { return enemy->getIndex() == index; });
    return found == enemies.end() ? nullptr : *found;
}

bool FloorNode::isEnemyAllDead() const {
    // A floor without enemies also counts as all dead.
    return std::none_of(enemies.begin(), enemies.end(), [](EnemyNode* enemy) { return enemy->isAlive(); });
}

bool FloorNode::isCurrentStateHpEmptyEnemy() const {
    return std::any_of(enemies.begin(), enemies.end(),
                       [](EnemyNode* enemy) { return enemy->isCurrentStateHpEmpty(); });
}

bool FloorNode::isExistenceDrop() const {
    return std::any_of(enemies.begin(), enemies.end(),
                       [](EnemyNode* enemy) { return enemy->isExistenceDrop(); });
}

void FloorNode::registEnemyDrop() {
    for (EnemyNode* enemy : enemies) enemy->registEnemyDrop();
}

// The boss's last stand: nobody has another form, and all are nearly down.
bool FloorNode::canPlayBossLastBattleBGM() const {
    // All dead has to be ruled out first, because the test below lets dead enemies pass and would
    // otherwise say yes.
    if (!isBossFloor() || isEnemyAllDead()) return false;
    return std::all_of(enemies.begin(), enemies.end(), [](EnemyNode* enemy) {
        if (!enemy->isAlive()) return true;
        // At 350 of 1000 points the ratio is 0.35, low enough for an enemy with several gauges but
        // not for one with a single gauge.
        const float ratio = static_cast<float>(enemy->getHp()) / static_cast<float>(enemy->getMaxHp());
        return !enemy->isRevivable() && ratio <= (enemy->hasMultipleGauge() ? 0.4f : 0.3f);
    });
}

// --- States. Only the current floor listens.

void FloorNode::setStateDelegate() {
    using Self = FloorNode;
    AddStateBeginFunc(StateId::PreemptiveEnemyAttack, &Self::onPreemptiveEnemyAttack);
    AddStateBeginFunc(StateId::EnemyStartAttack, &Self::onStartEnemyAttack);
    AddStateBeginFunc(StateId::EnemyAttack, &Self::onEnemyAttack);
    AddStateBeginFunc(StateId::EnemySkill, &Self::invokeSkill);
    AddStateBeginFunc(StateId::EnemyChangeFormSkill, &Self::onChangeFormSkill);
    AddStateBeginFunc(StateId::TotalWarEnemyChangeFormSkill, &Self::onChangeFormSkill);
    AddStateBeginFunc(StateId::PartyRotate, &Self::onTurnEnd);
    AddStateBeginFunc(StateId::Continue, &Self::onContinuePlayer);
    AddStateBeginFunc(StateId::NeighborDeadEnemySkill, &Self::onNeighborDeadEnemySkill);
    AddStateBeginFunc(StateId::NeighborDeadEnemySkillJudge, &Self::onNeighborDeadEnemySkill);
    // All three skill states end in the same way, so that statuses and answers to deaths are
    // brought up to date after any of these skills.
    for (int state :
         {StateId::EnemySkill, StateId::EnemyChangeFormSkill, StateId::TotalWarEnemyChangeFormSkill}) {
        AddStateEndFunc(state, &Self::endEnemySkill);
    }
    AddStateEndFunc(StateId::TeamRotate, &Self::clearAttacker);
}

void FloorNode::removeStateDelegate() {
    // The check covers a call at a time when no battle manager exists.
    if (BattleManager* battle = BattleManager::getInstance()) battle->removeDelegateFromAllStates(this);
}

// --- The enemies' phase

void FloorNode::onDecreaseEnemyTurn() {
    clearAttacker();
    for (EnemyNode* enemy : enemies) {
        // Every enemy's turn is updated, and the tests come afterwards so that they see the new
        // state. The order of the floor's list becomes the order of action.
        enemy->updateTurn();
        const bool acts = enemy->isAttackable() || enemy->isChangeFormAttackable();
        if (enemy->isAlive() && acts) attackQueue.push_back(enemy);
    }
    managerOf(this)->goToNextState();
}

void FloorNode::onStartEnemyAttack() {
    clearAttacker();
    while (!attacker && !attackQueue.empty()) {
        EnemyNode* enemy = attackQueue.front();
        attackQueue.pop_front();
        // An enemy may have lost its gauge since it was queued. Such enemies are dropped and the
        // next one is tried in the same visit.
        if (!enemy->isCurrentStateHpEmpty()) attacker = enemy;
    }
    if (!attacker) {
        GetManager()->PostMessage(new Message(MessageType::NoEnemyLeftToAct));
        managerOf(this)->goToNextState();
        return;
    }
    // The action is counted before the choice, so that skills with an interval are tested against
    // this action and not the last one. They also go first: the ordinary draw only happens if none
    // of them was chosen.
    attacker->updateActedTurn();
    if (!attacker->decideEveryTurnCountSkill()) attacker->decideInvokeSkill();
    managerOf(this)->goToNextStateAfter(0.1f);
}

void FloorNode::onEnemyAttack() {
    if (!attacker) return managerOf(this)->goToNextState();
    auto* message = new Message(MessageType::EnemyAttack);
    message->SetValue(MessageParameter::Attacker, attacker);
    message->SetValue(MessageParameter::Target, "unit_one");
    message->SetValue(MessageParameter::Count, 1);
    message->SetValue(MessageParameter::Damage, Arithmetic::saturate(attacker->getAttack()));
    GetManager()->PostMessage(message);
    managerOf(this)->goToNextStateAfter(0.1f);
}

void FloorNode::invokeSkill() {
    if (!attacker) return managerOf(this)->goToNextState();
    managerOf(this)->getDamageController()->invokeEnemySkill(attacker);
    managerOf(this)->goToNextStateAfter(0.1f);
}

// Serves the enemies that were only asked whether they can use a skill. Those questions store the
// skill but post nothing, unlike EnemyNode::decide.
void FloorNode::postSkillUser(EnemyNode* enemy) {
    auto* message = new Message(MessageType::EnemyInvokeSkill);
    message->SetValue(MessageParameter::SkillUser, enemy);
    GetManager()->PostMessage(message);
}

void FloorNode::onPreemptiveEnemyAttack() {
    clearAttacker();
    if (number("end_first_skill") == 1) {
        GetManager()->PostMessage(new Message(MessageType::NoEnemyLeftToAct));
        return managerOf(this)->goToNextState();
    }
    if (firstSkillQueue.empty()) {
        // copy_if asks each enemy exactly once, which matters because the question spends its
        // first turn. The queue is only filled when empty, so later visits go on with those still
        // waiting.
        std::copy_if(enemies.begin(), enemies.end(), std::back_inserter(firstSkillQueue),
                     [](EnemyNode* enemy) { return enemy->canInvokeFirstSkill(); });
    }
    if (firstSkillQueue.empty()) {
        endFirstSkill();
        return managerOf(this)->goToNextState();
    }
    attacker = firstSkillQueue.front();
    firstSkillQueue.pop_front();
    postSkillUser(attacker);
    // With two enemies in the queue, the first visit takes one, and the second takes the other and
    // ends the first skills.
    if (firstSkillQueue.empty()) endFirstSkill();
    managerOf(this)->goToNextStateAfter(0.5f);
}

// --- New forms

bool FloorNode::isInvokeChangeFormSkill() const {
    return std::any_of(enemies.begin(), enemies.end(),
                       [](EnemyNode* enemy) { return enemy->isChangeFormAttackable(); });
}

void FloorNode::setInvokeChangeFormSkillEnemy() {
    // Only the first enemy that is ready gets its decision; the others wait for a later call. If
    // nobody is ready the attacker is left as it was, so clear it beforehand.
    for (EnemyNode* enemy : enemies) {
        if (!enemy->isChangeFormAttackable()) continue;
        attacker = enemy;
        return enemy->decideInvokeChangeFormSkill();
    }
}

void FloorNode::onChangeFormSkill() {
    if (!attacker) return managerOf(this)->goToNextState();
    managerOf(this)->getDamageController()->invokeEnemySkill(attacker);
    // The enemy is set to wait before the next one is searched for, so that the search sees its
    // new state. The one found stays as attacker for the next visit to this state; with none, that
    // visit just moves on.
    if (attacker->getHp() > 0) attacker->setWaitState();
    clearAttacker();
    setInvokeChangeFormSkillEnemy();
    managerOf(this)->goToNextStateAfter(0.1f);
}

void FloorNode::endEnemySkill() {
    // Looks for new deaths only while answers are under way: some are waiting, or the last has
    // just been taken. That way an answer that brings down another enemy gets answers too.
    if (invokersExhausted || !neighborDeadInvokers.empty()) updateNeighborDeadSkillInvokerList();
    StatusConditionManager::getInstance()->onEnemySkillEnd();
    StatusConditionManager::getInstance()->onUpdateStatusNode();
}

// --- Answers to a neighbour's death

void FloorNode::updateNeighborDeadSkillInvokerList() {
    // Each death is paired with each living enemy, so two deaths and three survivors give six
    // entries. They go to the back, behind answers that are already waiting.
    for (EnemyNode* dead : enemies) {
        if (!dead->hasDiedCurrentTurn()) continue;
        for (EnemyNode* enemy : enemies) {
            if (enemy->isAlive()) neighborDeadInvokers.emplace_back(dead->getUnitId(), enemy);
        }
    }
    if (!neighborDeadInvokers.empty()) invokersExhausted = false;
}

void FloorNode::onNeighborDeadEnemySkill() {
    clearAttacker();
    // The flag says that the last pair has been taken. Without it, the empty queue would be filled
    // again from the same deaths and the answers would not end.
    if (invokersExhausted) return endNeighborDeadEnemySkill();
    if (neighborDeadInvokers.empty()) updateNeighborDeadSkillInvokerList();
    while (!neighborDeadInvokers.empty()) {
        // The pair is copied, since pop_front destroys the entry in the queue.
        const auto [deadUnitId, enemy] = neighborDeadInvokers.front();
        neighborDeadInvokers.pop_front();
        // Noted before the enemy is asked, so it is right whether this one answers or the loop
        // goes on.
        invokersExhausted = neighborDeadInvokers.empty();
        attacker = enemy;
        if (!enemy->canInvokeNeighborDeadSkill(deadUnitId)) continue;
        postSkillUser(enemy);
        return managerOf(this)->goToNextStateAfter(0.5f);
    }
    endNeighborDeadEnemySkill();
}

void FloorNode::endNeighborDeadEnemySkill() {
    // Reset so that the next death starts with a fresh queue.
    invokersExhausted = false;
    GetManager()->PostMessage(new Message(MessageType::NoEnemyLeftToAct));
    managerOf(this)->goToNextState();
}

// --- Turns and continues

void FloorNode::onTurnEnd() {
    for (EnemyNode* enemy : enemies) {
        // Only enemies whose countdown has run out start again; the others keep the turns they
        // have left.
        if (enemy->getTurn() <= 0) enemy->resetTurn(true);
    }
}

void FloorNode::onContinuePlayer() {
    // A continue drops everything still queued or half done, so no enemy acts on a decision from
    // before it. First skills are closed as well, so their queue isn't filled again.
    attackQueue.clear();
    clearAttacker();
    endFirstSkill();
    invokersExhausted = false;
    firstSkillQueue.clear();
    neighborDeadInvokers.clear();
}

}  // namespace Battle
