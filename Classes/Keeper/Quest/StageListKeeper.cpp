#include "Classes/Keeper/Quest/StageListKeeper.h"

#include "Classes/Keeper/Answer/StandInAnswer.h"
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
    if (delegate) delegate->showOnInit();
}

Vector<StageModel*>& StageListKeeper::getStages() {
    return getSelectedArea()->getStages();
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
