#pragma once

#include "Classes/Battle/View/Scene/BattleSceneBase.h"

#include <functional>

namespace Battle {

class BattleModel;

// A common battle on the device of a player who has come into another one's room.
//
// Stand-in: there are no common battles yet, so `init` fails.
class MultiBattleSceneGuest : public BattleSceneBase {
public:
    // They take the model. `progress` is called now and then: the room wants to be kept alive. May be empty.
    static MultiBattleSceneGuest* create(BattleModel* model, BattleInformationModel* information,
                                         const std::function<void()>& progress);
    static engine::Scene* scene(BattleModel* model, BattleInformationModel* information,
                                const std::function<void()>& progress);  // null without a battle

    virtual bool init(BattleModel* model, BattleInformationModel* information,
                      const std::function<void()>& progress);

private:
    using Layer::init;
};

}  // namespace Battle
