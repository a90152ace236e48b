#pragma once

#include "Classes/Battle/Common/Status/Counter/NewCounterStatusNode.h"

namespace Battle {

class EnemyNode;

// "enemy_counter": the same for the enemies. The enemy "index" strikes back; it lasts no longer than that
// one.
class EnemyCounterStatusNode : public NewCounterStatusNode {
public:
    EnemyCounterStatusNode() : NewCounterStatusNode("EnemyCounterStatusNode") {}

    void OnAddToParent(NodeBase* newParent) override;
    void invokeCounter(CharacterNode* owner, CharacterNode* attacker) override;

private:
    EnemyNode* findInvoker() const;  // null when it has fallen
    void checkInvokerAlive(float seconds);

    bool isLeaving = false;
};

}  // namespace Battle
