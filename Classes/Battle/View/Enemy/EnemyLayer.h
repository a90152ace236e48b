#pragma once

#include "Classes/Battle/View/Enemy/EnemyHpGauge.h"

namespace Battle {

class EnemyNode;

// One enemy on the screen.
class EnemyLayer : public engine::Layer {
public:
    static EnemyLayer* create(EnemyNode* enemy);

    EnemyNode* getEnemyNode() const { return enemyNode; }
    EnemyHpGauge* getEnemyHpGauge() const { return hpGauge; }
    virtual void addDamageHpGauge(long long damage) {}
    virtual void suddenDeath() {}  // without an attack

private:
    EnemyNode* enemyNode = nullptr;
    EnemyHpGauge* hpGauge = nullptr;
};

}  // namespace Battle
