/*
 * Sets up an enemy as the base does, then makes the skip icon of its skill message fully
 * transparent, if there is one.
 */
#include "Classes/Battle/View/Enemy/TutorialEnemyLayer.h"

#include "libs/framework/UI/UILayer.h"

namespace Battle {

bool TutorialEnemyLayer::init(EnemyNode* enemy, int index, FloorLayer* floor, bool isRaidBoss) {
    if (!EnemyLayer::init(enemy, index, floor, isRaidBoss)) return false;
    if (Node* icon = skillMessageLayout ? skillMessageLayout->GetUIComponentAtAll("skip_icon") : nullptr)
        icon->setOpacity(0);
    return true;
}

}  // namespace Battle
