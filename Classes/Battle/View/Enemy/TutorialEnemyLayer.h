#pragma once

#include "Classes/Battle/View/Enemy/EnemyLayer.h"

namespace Battle {

// An enemy of the guided battle: it takes no touches, and what it calls out can't be cut short.
class TutorialEnemyLayer : public EnemyLayer {
public:
    bool init(EnemyNode* enemy, int index, FloorLayer* floor, bool isRaidBoss) override;
    bool onTouchBegan(Touch*, Event*) override { return false; }
};

}  // namespace Battle
