#pragma once

#include "Classes/Battle/Mediator/BattleMediator.h"

namespace engine {
class Scene;
}

// The scene in which a battle is fought; the only place that knows them all. It takes the model. An
// interrupted battle comes without information, which is made from the model where the scene needs it.
//
// Null, with the reason in the log, when there can be no such battle.
engine::Scene* sceneFor(Battle::BattleModel* battle, BattleInformationModel* information,
                        const BattleMediator::Progress& progress);
