#pragma once

#include <utility>
#include <vector>

namespace Battle {

class UnitNode;

// What one unit gains from one tap.
struct UnitAttackPointData {
    float attackPoint = 0;
    int count = 0;  // the tap's, and the number of hits
};

// A tap's panels, counted by what broke them. Coloured: of the four colours.
struct _OneTapAttackPointData {
    int totalCount = 0;  // weighted; see DamageController::getCountData
    int healCount = 0;
    int remainBurstCount = 0, remainBurstHealCount = 0;
    int chainCount = 0, chainHealCount = 0;
    int jammerCount = 0;
    int crackBombCount = 0, crackBombHealCount = 0;
    int colorBreakCount = 0, colorBreakHealCount = 0;
    int laserCount = 0, laserHealCount = 0;
    int enhancedRedCount = 0, enhancedGreenCount = 0, enhancedBlueCount = 0, enhancedYellowCount = 0;
    int enhancedChainHealCount = 0, enhancedBombHealCount = 0, enhancedLaserHealCount = 0,
        enhancedColorBreakHealCount = 0;
    int panelDamage = 0;  // that the party takes from its own tap
    int attackColor = 0;  // 1 to 4, or 0
    std::vector<std::pair<UnitNode*, UnitAttackPointData>> unitAttackPoints;
};

}  // namespace Battle
