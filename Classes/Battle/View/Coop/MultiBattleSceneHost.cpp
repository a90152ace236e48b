#include "Classes/Battle/View/Coop/MultiBattleSceneHost.h"

#include "Classes/Battle/Common/Factory/MakeForBattle.h"
#include "Classes/Battle/Common/Model/BattleModel.h"

namespace Battle {

MultiBattleSceneHost* MultiBattleSceneHost::create(BattleModel* model, BattleInformationModel* information,
                                                   const Progress& progress) {
    return makeForBattle<MultiBattleSceneHost>(model, information, progress);
}

engine::Scene* MultiBattleSceneHost::scene(BattleModel* model, BattleInformationModel* information,
                                           const Progress& progress) {
    return sceneOf(create(model, information, progress));
}

}  // namespace Battle
