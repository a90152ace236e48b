#include "Classes/Keeper/Quest/DirectBattle.h"

#include "Classes/Keeper/Answer/ScanRecord.h"
#include "Classes/Keeper/Answer/UnitRecord.h"
#include "Classes/Keeper/Team/LastSelectedMembers.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "platform/engine/base/Make.h"

#include <algorithm>

using Quorvane::Fields;

namespace {

// Another player's unit helps, else the player's own at the end.
void readParty(const std::vector<Fields>& records, BattleInformationModel* information) {
    const int player = My::player()->getId();
    TeamModel* team = TeamModel::create();
    team->setSeq(My::player()->getCurrentTeamSeq());
    FriendModel* helper = nullptr;
    int place = 0;
    for (std::size_t i = 0; i < records.size(); ++i) {
        const int owner = records[i].number("owner");
        UnitModel* unit = readUnit(records[i], owner == player);
        if (!unit) continue;
        const bool isLast = i + 1 == records.size();
        if (owner == player && (!isLast || helper)) {
            team->setUnit(place++, unit);
            continue;
        }
        helper = FriendModel::create();
        helper->setPlayer(PlayerModel::create());
        helper->getPlayer()->setId(owner);
        helper->setHelper(unit);
    }
    information->setTeam(team);
    information->setHelper(helper);
}

}  // namespace

void DirectBattle::request(BattleInformationModel* information, const Way& way, std::function<void()> done,
                           std::function<void(int code)> failed) {
    RefPtr<BattleInformationModel> battle = information;
    RefPtr<AreaModel> formerArea = battle->getArea();
    RefPtr<StageModel> formerStage = battle->getStage();
    if (!formerArea || formerArea->getAreaId() != way.questId)
        battle->setArea(AreaModel::create(way.questId));
    battle->setStage(StageModel::create(way.questId, way.stageId, nullptr));

    auto succeeded = [battle, done = std::move(done)](const Fields& answer) {
        PlayerModel* player = My::player();
        player->setEnergy(std::max(0, player->getEnergy() - battle->getStage()->getCost()));
        readScan(answer, battle);
        readParty(answer.list("party"), battle);
        LastSelectedMembers::remember(battle);
        done();
    };
    auto refused = [battle, formerArea, formerStage, failed = std::move(failed)](int code) {
        battle->setArea(formerArea);
        battle->setStage(formerStage);
        failed(code);
    };
    engine::make<DirectBattle>()->send("quest/solo/direct",
                                       {{"quest_id", way.questId},
                                        {"stage_id", way.stageId},
                                        {"current_stamina", My::player()->getEnergy()},
                                        {"prev_quest_id", way.previousQuestId},
                                        {"prev_stage_id", way.previousStageId}},
                                       succeeded, refused);
}
