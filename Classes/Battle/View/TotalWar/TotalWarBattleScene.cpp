#include "Classes/Battle/View/TotalWar/TotalWarBattleScene.h"

#include "Classes/Battle/Common/Factory/MakeForBattle.h"
#include "Classes/models/Coop/BattleInformationModel.h"

namespace Battle {

TotalWarBattleScene* TotalWarBattleScene::create(BattleModel* model, BattleInformationModel* information) {
    return makeForBattle<TotalWarBattleScene>(model, information);
}

TotalWarBattleScene::~TotalWarBattleScene() = default;

bool TotalWarBattleScene::init(BattleModel* model, BattleInformationModel* ofBattle) {
    information = ofBattle;
    return SoloBattleScene::init(model);
}

}  // namespace Battle
