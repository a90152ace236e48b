#include "Classes/View/Quest/Helper/SoloScreen.h"

#include "Classes/Keeper/Quest/HelperListKeeper.h"
#include "Classes/Keeper/Quest/KeeperFor.h"
#include "Classes/Keeper/Team/TeamPickerKeeper.h"
#include "Classes/View/Quest/Helper/HelperListView.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/models/Friend/SpecialHelpers.h"
#include "Classes/models/Quest/Area/AreaModel.h"

Node* makeSoloScreen(BattleInformationModel* battle) {
    battle->setPlayMode(BattleInformationModel::PlayMode::Solo);
    const AreaModel* area = battle->getArea();
    const bool isOwn = area && area->getHelperType() == AreaModel::HelperType::Own;
    if (!area || (!area->isThreeMembers() && !isOwn))
        return HelperListView::create(keeperFor<HelperListKeeper>(battle));
    if (!area->isThreeMembers()) battle->setHelper(ownHelper());
    return TeamPickerView::create(TeamPickerKeeper::create(battle));
}
