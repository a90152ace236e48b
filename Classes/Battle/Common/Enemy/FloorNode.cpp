#include "Classes/Battle/Common/Enemy/FloorNode.h"

#include <algorithm>

namespace Battle {
namespace {

bool isHpEmpty(const EnemyNode* enemy) {
    return enemy->getHp() <= 0;
}

}  // namespace

bool FloorNode::isEnemyAllDead() const {
    auto enemies = getEnemies();
    return std::all_of(enemies.begin(), enemies.end(), isHpEmpty);
}

bool FloorNode::isCurrentStateHpEmptyEnemy() const {
    auto enemies = getEnemies();
    return std::any_of(enemies.begin(), enemies.end(), isHpEmpty);
}

}  // namespace Battle
