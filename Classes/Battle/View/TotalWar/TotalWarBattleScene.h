#pragma once

#include "Classes/Battle/View/Scene/SoloBattleScene.h"

class BattleInformationModel;

namespace Battle {

// The battle against the boss of a total war.
//
// Stand-in: the first team fights as in any other battle; the other teams of the corps don't follow it.
class TotalWarBattleScene : public SoloBattleScene {
public:
    static TotalWarBattleScene* create(BattleModel* model, BattleInformationModel* information);
    static engine::Scene* scene(BattleModel* model, BattleInformationModel* information) {
        return sceneOf(create(model, information));
    }

    ~TotalWarBattleScene() override;
    virtual bool init(BattleModel* model, BattleInformationModel* information);

private:
    using SoloBattleScene::init;

    RefPtr<BattleInformationModel> information;
};

}  // namespace Battle
