#pragma once

#include "Classes/Battle/View/Enemy/EnemyLayer.h"

namespace Battle {

// An enemy whose values the debug tools may change.
class DebugEnemyLayer : public EnemyLayer {
public:
    void redraw();  // after such a change

protected:
    EnemyHpGauge* makeHpGauge(int type, int color, int further) const override;
};

}  // namespace Battle
