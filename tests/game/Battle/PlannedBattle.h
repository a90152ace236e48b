#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Enemy/EnemyModel.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"

// A battle as it has been planned when the player taps Start: the first team, one enemy of the sample world
// on each of so many floors.
inline BattleInformationModel* planBattle(int quest, int stage, int floors = 1) {
    BattleInformationModel* plan = BattleInformationModel::create();
    plan->setArea(AreaModel::create(quest));
    plan->setStage(StageModel::createForce(quest, stage, nullptr));
    plan->setTeam(My::teams().front());
    for (int i = 0; i < floors; ++i) {
        plan->floorEnemies.emplace_back();
        plan->floorEnemies.back().pushBack(EnemyModel::create(101));
    }
    return plan;
}

inline FriendModel* helperOf(int player, UnitModel* unit) {
    FriendModel* helper = FriendModel::create();
    helper->setPlayer(PlayerModel::create());
    helper->getPlayer()->setId(player);
    helper->setHelper(unit);
    return helper;
}
