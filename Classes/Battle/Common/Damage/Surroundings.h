#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/Battle/Node/NodeBase.h"

#include <string>
#include <vector>

// What a hit happens in the middle of: short ways to the parts of the battle that goes on.
namespace Battle {

class CharacterNode;
class EnemyNode;
class FieldNode;
class FloorNode;

FloorNode* currentFloor();                 // null outside a battle
std::vector<EnemyNode*> currentEnemies();  // of the current floor, dead ones too
EnemyNode* chosenEnemy();                  // that the player has marked, while it lives
bool isGone(CharacterNode* character);     // an enemy whose body has left the screen, too
bool isFloorCleared();                     // there is a floor, and all its enemies are dead
FieldNode* battleField();                  // the statuses that act on everybody are its children

// Whom a message names. Those who post it give a node as what it is, or as any fighter. Null when there is
// none, or when it's of another class.
NodeBase* nodeIn(const Message& message, const char* name);
template <class Node>
Node* nodeIn(const Message& message, const char* name) {
    return dynamic_cast<Node*>(nodeIn(message, name));
}

}  // namespace Battle
