#pragma once

#include "Classes/Battle/View/Coop/ChatMultiBattleSceneBase.h"

namespace Battle {

// A common battle on the device of the player who has opened the room.
//
// Stand-in: begin, end and what the players decide together are missing.
class MultiBattleSceneHost : public ChatMultiBattleSceneBase {
public:
    static MultiBattleSceneHost* create(BattleModel* model, BattleInformationModel* information,
                                        const Progress& progress);
    static engine::Scene* scene(BattleModel* model, BattleInformationModel* information,
                                const Progress& progress);  // null without a battle

    bool isCurrentUnitMine() const override { return false; }
    bool isHost() const override { return true; }
};

}  // namespace Battle
