#pragma once

#include "Classes/Battle/View/Scene/SoloBattleScene.h"

namespace Battle {

// The exam after the guided battle: nobody helps any more, there is nothing to set, and who falls takes the
// turn back or gives up.
class TutorialExamBattleScene : public SoloBattleScene {
public:
    static TutorialExamBattleScene* create(BattleModel* model) {
        return makeForBattle<TutorialExamBattleScene>(model);
    }
    static engine::Scene* scene(BattleModel* model) { return sceneOf(create(model)); }

    bool init(BattleModel* model) override;
    void initBattleView() override;
    void moveToMain() override;
    void openSelectGameOverLayer() override;
};

}  // namespace Battle
