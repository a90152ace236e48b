#include "Classes/View/Dialog/EnergyRecovery.h"

#include "Classes/View/Dialog/ChargeEnergyDialogLayer.h"
#include "Classes/View/Dialog/ChargeEnergyItemDialogLayer.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"

#include <algorithm>

bool hasEnergyItem() {
    const auto now = Quorvane::DateTime::now(true);
    const auto items = My::itemsOf(ItemModel::AbilityType::HealEnergy);
    return std::any_of(items.begin(), items.end(), [&now](const ItemModel* item) {
        return item->getStart() <= now && now <= item->getEnd() && item->getCount() > 0;
    });
}

DialogLayer* showEnergyRecovery(StageModel* stage, const std::function<void()>& charged) {
    if (hasEnergyItem()) return ChargeEnergyItemDialogLayer::showDialog(stage != nullptr, charged);
    return ChargeEnergyDialogLayer::showDialog(stage, charged);
}
