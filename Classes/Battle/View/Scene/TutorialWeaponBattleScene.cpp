/*
 * Sets up the solo battle's view first, then disables its settings.
 */
#include "Classes/Battle/View/Scene/TutorialWeaponBattleScene.h"

namespace Battle {

void TutorialWeaponBattleScene::initBattleView() {
    SoloBattleScene::initBattleView();
    disableSettings();
}

}  // namespace Battle
