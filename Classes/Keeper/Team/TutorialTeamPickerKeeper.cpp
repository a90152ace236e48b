#include "Classes/Keeper/Team/TutorialTeamPickerKeeper.h"

#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "platform/engine/base/Make.h"

TutorialTeamPickerKeeper* TutorialTeamPickerKeeper::create(BattleInformationModel* information) {
    return engine::make<TutorialTeamPickerKeeper>(information);
}

ItemModel* TutorialTeamPickerKeeper::getItemForTutorial() {
    const auto [count, id] = TutorialModel::getMaterial(TutorialModel::Function::LockQuest, 1);
    ItemModel* item = ItemModel::createFromId(id, false);
    if (item) item->setCount(count);
    return item;
}

void TutorialTeamPickerKeeper::prepare1st() {
    ItemModel* item = getItemForTutorial();
    if (!item) return;
    item->setRarity(-1);
    My::items().pushBack(item);
}

void TutorialTeamPickerKeeper::cleanup() {
    engine::Vector<ItemModel*> own;
    for (ItemModel* item : My::items()) {
        if (item->getRarity() >= 0) own.pushBack(item);
    }
    My::items() = own;
}

TutorialTeamPickerKeeper::TutorialSoloPrepareTask* TutorialTeamPickerKeeper::TutorialSoloPrepareTask::create(
    TeamPickerKeeper* keeper) {
    return engine::make<TutorialSoloPrepareTask>(keeper);
}

void TutorialTeamPickerKeeper::TutorialSoloPrepareTask::executeNormal() {
    ask("quest/solo/tutorial_scan", getParameters());
}
