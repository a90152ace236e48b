/*
 * Lets the enemy at "index" answer attacks, whichever owner is passed in, and takes the status
 * away once that enemy is gone. The same lookup serves both the counter and the check that runs in
 * several battle states.
 */
#include "Classes/Battle/Common/Status/Counter/EnemyCounterStatusNode.h"

#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

EnemyNode* EnemyCounterStatusNode::findInvoker() const {
    FloorNode* floor = currentFloor();
    EnemyNode* enemy = floor ? floor->getEnemyAtIndex(number("index")) : nullptr;
    // A fallen enemy is treated like a missing one, so callers need only one null test.
    return enemy && enemy->isAlive() ? enemy : nullptr;
}

void EnemyCounterStatusNode::invokeCounter(CharacterNode*, CharacterNode* attacker) {
    EnemyNode* performer = findInvoker();
    if (!performer) return;
    DamageList records = getCounterDamages(performer, attacker);
    if (records.empty()) return;
    dealToParty(records);
    show(records);
}

void EnemyCounterStatusNode::OnAddToParent(NodeBase*) {
    if (!GetManager()) return;
    // The check is registered for each of these states, so the enemy's fall is noticed in
    // whichever of them comes next.
    for (int state : {StateId::Skill, StateId::PartyAttack, StateId::FeverAttack, StateId::PlayerInput,
                      StateId::PuzzleEnd, StateId::EnemyDead}) {
        AddStateUpdateFunc(state, &EnemyCounterStatusNode::checkInvokerAlive);
    }
}

void EnemyCounterStatusNode::checkInvokerAlive(float) {
    // The flag keeps a further call from deleting the node and posting the message a second time.
    if (isLeaving || findInvoker()) return;
    isLeaving = true;
    deleteNode();
    GetManager()->PostMessage(new Message(MessageType::EnemyStatusChanged));
}

}  // namespace Battle
