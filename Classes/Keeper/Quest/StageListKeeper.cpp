/*
 * Checks whether the player may enter a stage and puts the chosen one into the battle information
 * that the next screens share. An ordinary stage is judged on the device alone, while a raid stage
 * that passes the first checks also goes to the server, whose answer brings the boss. Both ways
 * end in report, which turns a code into success or failure for the delegate. goBattleDirect
 * bypasses this and leaves the whole request to DirectBattle.
 */
#include "Classes/Keeper/Quest/StageListKeeper.h"

#include "Classes/Keeper/Answer/RaidRecord.h"
#include "Classes/Keeper/Quest/DirectBattle.h"
#include "Classes/models/Enemy/EnemyModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/RaidAreaModel.h"
#include "Classes/models/Quest/Stage/RaidStageModel.h"
#include "platform/engine/base/Make.h"

namespace {

// 2000 means that energy is short now but the player's maximum would do; 2001 means that the cost
// is above even the maximum.
constexpr int kTooLittleEnergy = 2000, kNeverEnoughEnergy = 2001, kRaidNeverEnoughEnergy = 2002;
constexpr int kRankTooLow = 2908, kNoPlayLeft = 2925, kClosed = 2971;

}  // namespace

StageListKeeper* StageListKeeper::create(BattleInformationModel* information) {
    return engine::make<StageListKeeper>(information);
}

// Takes the information when the object is made; the init without arguments comes later, once a
// delegate is set, and needs the information from here.
bool StageListKeeper::init(BattleInformationModel* given) {
    information = given;
    return true;
}

void StageListKeeper::init() {
    // Read anew with the player's progress of now.
    if (AreaModel* area = getSelectedArea()) {
        area->setStages({});
        area->getAvailableStages().clear();
    }
    if (delegate) delegate->showOnInit();
}

// Gives the area's own list, not a copy, and needs a selected area.
Vector<StageModel*>& StageListKeeper::getStages() {
    return getSelectedArea()->getStages();
}

// The first reason found wins, in the order rank, energy, then the rest. With cost 30 and energy
// 20, a maximum of 25 gives 2001 and a maximum of 50 gives 2000.
int StageListKeeper::canSelect(StageModel* stage) {
    PlayerModel* player = My::player();
    const int cost = stage->getCost();
    if (stage->getNeedRank() > player->getRank()) return kRankTooLow;
    if (cost > player->getEnergy())
        return cost > player->getEnergyMax() ? kNeverEnoughEnergy : kTooLittleEnergy;
    if (AreaModel::getTutorialVersion(true) > 4) {
        if (stage->isStageClosed()) return kClosed;
        // A limit of 0 means that the number of plays is not limited.
        return stage->getLimitCount() > 0 && stage->isReachLimit() ? kNoPlayLeft : 0;
    }
    // A stage without an area is treated as a normal one.
    const QuestType kind = stage->getArea() ? stage->getArea()->getType() : QuestType::Normal;
    const bool dropsWeapons =
        kind == QuestType::Accessor || kind == QuestType::DailyAccessor || kind == QuestType::WeeklyAccessor;
    return dropsWeapons && player->getRank() <= 0 ? kRankTooLow : 0;
}

void StageListKeeper::select(StageModel* stage) {
    // What an earlier choice has left there belongs to another battle.
    information->setHelper(nullptr);
    // Cleared together with the helper, before the new stage is set.
    information->floorEnemies.clear();
    // Set before any check, since successScan finds area and stage through the information. A
    // refused stage therefore stays there until the next choice.
    information->setStage(stage);
    if (stage->getArea() && stage->getArea()->getType() == QuestType::Raid)
        scan(stage);
    else
        report(canSelect(stage));
}

void StageListKeeper::report(int code) {
    if (!delegate) return;
    if (code == 0)
        delegate->successSelect();
    else
        delegate->failSelect(code);
}

// Tickets pay for a boss that others have found, so too little energy is no reason to stay out.
void StageListKeeper::scan(StageModel* stage) {
    PlayerModel* player = My::player();
    // Compared with the maximum first, so that a raid gets its own code; after this line canSelect
    // can no longer return 2001.
    if (stage->getCost() > player->getEnergyMax()) return report(kRaidNeverEnoughEnergy);
    const int code = canSelect(stage);
    if (code != 0 && code != kTooLittleEnergy) return report(code);
    ask(
        "quest/solo/scan",
        {{"quest_id", stage->getAreaId()},
         {"stage_id", stage->getStageId()},
         {"current_stamina", player->getEnergy()},
         {"raid_discovery_id", 0},
         {"raid_host_id", player->getId()},
         {"totalwar_discovery_id", 0},
         {"totalwar_host_id", player->getId()}},
        [this](const Fields& answer) { successScan(answer); }, [this](int refusal) { report(refusal); });
}

// The enemies are the team picker's, which scans again.
void StageListKeeper::successScan(const Fields& answer) {
    // If the types do not fit or the answer has no raid data, the stage keeps the boss it had and
    // the choice still succeeds.
    auto* area = dynamic_cast<RaidAreaModel*>(information->getArea());
    auto* stage = dynamic_cast<RaidStageModel*>(information->getStage());
    if (area && stage && answer.isMap("raid_data"))
        stage->setRaidModel(readRaid(area->getRaidId(), answer.part("raid_data")));
    report(0);
}

void StageListKeeper::goBattleDirect(int questId, int stageId, int previousQuestId, int previousStageId) {
    // DirectBattle works apart from this object, so each callback holds a counted pointer that
    // keeps it alive until the outcome. The delegate is looked up at that time, as the screen may
    // have gone by then.
    auto done = [self = RefPtr<StageListKeeper>(this)] {
        if (self->delegate) self->delegate->successGoBattleDirect();
    };
    auto failed = [self = RefPtr<StageListKeeper>(this)](int code) {
        if (self->delegate) self->delegate->failGoBattleDirect(code);
    };
    DirectBattle::request(information, {questId, stageId, previousQuestId, previousStageId}, done, failed);
}
