#include "Classes/Keeper/Quest/QuestKeeper.h"

#include "Classes/Keeper/Answer/StandInAnswer.h"

bool QuestKeeper::init() {
    information = BattleInformationModel::create();
    if (delegate) delegate->showOnInit();
    return true;
}

void QuestKeeper::select(BattleInformationModel::PlayMode mode) {
    information->setPlayMode(mode);
}

void QuestKeeper::requestQuestList() {
    answerDone(delegate, &Delegate::questListUpdated);
}
