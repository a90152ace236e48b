#include "Classes/Keeper/Coop/OwnRecord.h"

#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Team/TeamModel.h"

CoopPlayerModel* makeOwnRecord(const BattleInformationModel& battle) {
    constexpr int kMultiVersion = 1;
    const PlayerModel* player = My::player();
    TeamModel* team = battle.getTeam();
    CoopPlayerModel* record = CoopPlayerModel::create();
    record->setPlayerId(player->getId());
    record->setPlayerName(player->getName());
    record->setPlayerCustomTitle(player->getCustomTitle());
    record->setPlayerRank(player->getRank());
    record->setPlayerRankingTitleId(player->getRankingTitleId());
    record->setPlayerRankingInGroup(player->getRankingInGroup());
    record->setPlayerRankingInTotal(player->getRankingInTotal());
    record->setBugmaxCount(player->getBugmaxUnitsCount());
    record->setLeader(team->getLeader());
    record->setSecond(team->getSecond());
    record->setThird(team->getThird());
    if (battle.getArea()) record->setAreaId(battle.getArea()->getAreaId());
    if (battle.getStage()) record->setStageId(battle.getStage()->getStageId());
    record->setMultiVersion(kMultiVersion);
    return record;
}
