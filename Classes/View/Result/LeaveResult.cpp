#include "Classes/View/Result/LeaveResult.h"

#include "Classes/View/Dialog/FolderOverlimitDialogLayer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"

void showIfFolderIsFull() {
    if (static_cast<int>(My::folder().size()) <= My::player()->getFolderSize()) return;
    if (auto* dialog = FolderOverlimitDialogLayer::showDialog(nullptr, false))
        dialog->setCloseButtonVisible(true);
}

bool leaveResult(const BattleInformationModel* battle) {
    const bool wasAlone = battle && battle->getPlayMode() == BattleInformationModel::PlayMode::Solo;
    return DefaultTransition::popToPrevious(true, [wasAlone] {
        if (wasAlone) showIfFolderIsFull();
    });
}
