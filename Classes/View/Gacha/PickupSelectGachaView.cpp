#include "Classes/View/Gacha/PickupSelectGachaView.h"

#include "Classes/Keeper/Gacha/RareGachaKeeper.h"
#include "Classes/View/Gacha/GachaView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/Gacha/GachaElement.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SortByKey.h"

PickupSelectGachaView* PickupSelectGachaView::create(GachaModel* gacha, std::function<void()>) {
    return engine::make<PickupSelectGachaView>(gacha);
}

// Links don't draw for chosen ones.
bool PickupSelectGachaView::init(GachaModel* model) {
    const GachaModel::Element* first = model->getFirstElement();
    if (!first || first->getType() == GachaType::Link) return false;
    if (!SelectGachaView::init(model, RareGachaKeeper::create(model), model->getPickupSelectCount()))
        return false;
    keeper->inquirePickupSelectList();
    return true;
}

void PickupSelectGachaView::decided() {
    engine::sortByKey(chosen, [](const UnitModel* unit) { return unit->getId(); });
    gacha->getPickupUnits() = chosen;
    DefaultTransition::replaceTo(GachaView::create(gacha, nullptr), true, false, false);
}
