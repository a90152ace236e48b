#include "Classes/Keeper/Quest/StageListKeeper.h"

#include "Classes/Keeper/Answer/StandInAnswer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "platform/engine/base/Make.h"

StageListKeeper* StageListKeeper::create(BattleInformationModel* information) {
    return engine::make<StageListKeeper>(information);
}

bool StageListKeeper::init(BattleInformationModel* given) {
    information = given;
    return true;
}

void StageListKeeper::init() {
    // Read anew with the player's progress of now.
    if (AreaModel* area = getSelectedArea()) {
        area->getStages().clear();
        area->getAvailableStages().clear();
    }
    if (delegate) delegate->showOnInit();
}

Vector<StageModel*>& StageListKeeper::getStages() {
    return getSelectedArea()->getStages();
}

int StageListKeeper::canSelect(StageModel* stage) {
    constexpr int kRankTooLow = 2908, kNeverEnoughEnergy = 2001, kTooLittleEnergy = 2000, kClosed = 2971,
                  kNoPlayLeft = 2925;
    PlayerModel* player = My::player();
    const int cost = stage->getCost();
    if (stage->getNeedRank() > player->getRank()) return kRankTooLow;
    if (cost > player->getEnergy())
        return cost > player->getEnergyMax() ? kNeverEnoughEnergy : kTooLittleEnergy;
    if (AreaModel::getTutorialVersion(true) > 4) {
        if (stage->isStageClosed()) return kClosed;
        return stage->getLimitCount() > 0 && stage->isReachLimit() ? kNoPlayLeft : 0;
    }
    const QuestType kind = stage->getArea() ? stage->getArea()->getType() : QuestType::Normal;
    const bool dropsWeapons =
        kind == QuestType::Accessor || kind == QuestType::DailyAccessor || kind == QuestType::WeeklyAccessor;
    return dropsWeapons && player->getRank() <= 0 ? kRankTooLow : 0;
}

void StageListKeeper::select(StageModel* stage) {
    information->setStage(stage);
    const int code = canSelect(stage);
    if (!delegate) return;
    if (code == 0)
        delegate->successSelect();
    else
        delegate->failSelect(code);
}

void StageListKeeper::goBattleDirect(int questId, int stageId, int, int) {
    information->setStage(StageModel::create(questId, stageId, nullptr));
    answerDone(delegate, &Delegate::successGoBattleDirect);
}
