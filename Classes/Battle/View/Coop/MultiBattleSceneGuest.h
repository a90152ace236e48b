#pragma once

#include "Classes/Battle/View/Coop/ChatMultiBattleSceneBase.h"

namespace Battle {

// A common battle on the device of a player who has come into another one's room.
//
// Stand-in: begin, end and what the players decide together are missing.
class MultiBattleSceneGuest : public ChatMultiBattleSceneBase {
public:
    static MultiBattleSceneGuest* create(BattleModel* model, BattleInformationModel* information,
                                         const Progress& progress);
    static engine::Scene* scene(BattleModel* model, BattleInformationModel* information,
                                const Progress& progress);  // null without a battle

    bool isCurrentUnitMine() const override { return false; }
    bool isHost() const override { return false; }
};

}  // namespace Battle
