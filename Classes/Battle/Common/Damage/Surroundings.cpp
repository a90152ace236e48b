/*
 * Finds the parts of the running battle that damage code needs, starting from the one battle node.
 * Each step checks for null and hands it on, so outside a battle the lookups give null, false or
 * an empty list. Callers can therefore chain them without asking first whether a battle exists.
 */
#include "Classes/Battle/Common/Damage/Surroundings.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

namespace Battle {

FloorNode* currentFloor() {
    BattleNode* battle = BattleNode::getInstance();
    AreaNode* area = battle ? battle->getAreaNode() : nullptr;
    return area ? area->getCurrentFloor() : nullptr;
}

std::vector<EnemyNode*> currentEnemies() {
    FloorNode* floor = currentFloor();
    return floor ? floor->getEnemies() : std::vector<EnemyNode*>();
}

EnemyNode* chosenEnemy() {
    BattleNode* battle = BattleNode::getInstance();
    // As an unsigned number -1 becomes the largest index, so the single size check below rejects
    // both a missing mark and an index past the end.
    const auto place = static_cast<std::size_t>(battle ? battle->getTargetEnemyIndex() : -1);  // -1: none
    const auto enemies = currentEnemies();
    return place < enemies.size() && enemies[place]->isAlive() ? enemies[place] : nullptr;
}

bool isGone(CharacterNode* character) {
    // A party unit fails this cast and so doesn't count as gone.
    auto* enemy = dynamic_cast<EnemyNode*>(character);
    return enemy && !enemy->isAlive() && enemy->isSoulEnemyLayer();
}

bool isFloorCleared() {
    FloorNode* floor = currentFloor();
    return floor && floor->isEnemyAllDead();
}

FieldNode* battleField() {
    BattleNode* battle = BattleNode::getInstance();
    return battle ? battle->getFieldNode() : nullptr;
}

NodeBase* nodeIn(const Message& message, const char* name) {
    using Drelm::Framework::Battle::parameterAs;
    IParameter* found = message.GetParamaer(name);
    // The class a parameter was stored as has to match, hence one attempt per class.
    if (auto* unit = parameterAs<UnitNode*>(found)) return unit->GetValue();
    if (auto* enemy = parameterAs<EnemyNode*>(found)) return enemy->GetValue();
    if (auto* fighter = parameterAs<CharacterNode*>(found)) return fighter->GetValue();
    if (auto* node = parameterAs<NodeBase*>(found)) return node->GetValue();
    return nullptr;
}

}  // namespace Battle
