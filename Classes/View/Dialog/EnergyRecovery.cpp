#include "Classes/View/Dialog/EnergyRecovery.h"

#include "Classes/View/Dialog/ChargeEnergyDialogLayer.h"
#include "Classes/View/Dialog/ChargeEnergyItemDialogLayer.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"

DialogLayer* showEnergyRecovery(StageModel* stage, const std::function<void()>& charged) {
    const auto now = Quorvane::DateTime::now(true);
    for (const ItemModel* item : My::itemsOf(ItemModel::AbilityType::HealEnergy)) {
        if (item->getStart() <= now && now <= item->getEnd() && item->getCount() > 0)
            return ChargeEnergyItemDialogLayer::showDialog(stage != nullptr, charged);
    }
    return ChargeEnergyDialogLayer::showDialog(stage, charged);
}
