#include "Classes/Battle/View/Coop/MultiBattleSceneGuest.h"

#include "Classes/Battle/Common/Factory/MakeForBattle.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "platform/engine/base/Log.h"

namespace Battle {

MultiBattleSceneGuest* MultiBattleSceneGuest::create(BattleModel* model, BattleInformationModel* information,
                                                     const std::function<void()>& progress) {
    return makeForBattle<MultiBattleSceneGuest>(model, information, progress);
}

engine::Scene* MultiBattleSceneGuest::scene(BattleModel* model, BattleInformationModel* information,
                                            const std::function<void()>& progress) {
    return sceneOf(create(model, information, progress));
}

bool MultiBattleSceneGuest::init(BattleModel* model, BattleInformationModel*, const std::function<void()>&) {
    delete model;
    engine::log(engine::LogPriority::error, "battle", "There are no common battles yet");
    return false;
}

}  // namespace Battle
