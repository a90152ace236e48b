#include "Classes/Battle/View/Coop/MultiBattleSceneHost.h"

#include "Classes/Battle/Common/Factory/MakeForBattle.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "platform/engine/base/Log.h"

namespace Battle {

MultiBattleSceneHost* MultiBattleSceneHost::create(BattleModel* model, BattleInformationModel* information,
                                                   const std::function<void()>& progress) {
    return makeForBattle<MultiBattleSceneHost>(model, information, progress);
}

engine::Scene* MultiBattleSceneHost::scene(BattleModel* model, BattleInformationModel* information,
                                           const std::function<void()>& progress) {
    return sceneOf(create(model, information, progress));
}

bool MultiBattleSceneHost::init(BattleModel* model, BattleInformationModel*, const std::function<void()>&) {
    delete model;
    engine::log(engine::LogPriority::error, "battle", "There are no common battles yet");
    return false;
}

}  // namespace Battle
