#pragma once

#include "Classes/Battle/View/Scene/SoloBattleScene.h"

namespace Battle {

// The battle of the lesson about weapons: there is nothing to set.
class TutorialWeaponBattleScene : public SoloBattleScene {
public:
    static TutorialWeaponBattleScene* create(BattleModel* model) {
        return makeForBattle<TutorialWeaponBattleScene>(model);
    }
    static engine::Scene* scene(BattleModel* model) { return sceneOf(create(model)); }

    void initBattleView() override;
};

}  // namespace Battle
