#include "Classes/Battle/View/Coop/MultiBattleSceneGuest.h"

#include "Classes/Battle/Common/Factory/MakeForBattle.h"
#include "Classes/Battle/Common/Model/BattleModel.h"

namespace Battle {

MultiBattleSceneGuest* MultiBattleSceneGuest::create(BattleModel* model, BattleInformationModel* information,
                                                     const Progress& progress) {
    return makeForBattle<MultiBattleSceneGuest>(model, information, progress);
}

engine::Scene* MultiBattleSceneGuest::scene(BattleModel* model, BattleInformationModel* information,
                                            const Progress& progress) {
    return sceneOf(create(model, information, progress));
}

}  // namespace Battle
