#include "Classes/View/Gacha/SingleGachaAnimationView.h"

#include "Classes/Keeper/Gacha/DrawResult.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Unit/NewUnitLayout.h"
#include "Classes/models/Gacha/GachaElement.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "libs/framework/UI/UILayer.h"

using View = GachaView::SingleGachaAnimationView;

bool View::init(GachaKeeper* drawn) {
    if (!GachaShow::init(drawn)) return false;
    unit = keeper->getDrawResults().front()->giftItem->getUnit();
    const int rarity = unit->getEggRarity();
    const GachaKeeper::Element* element = keeper->getSelectedElement();
    const bool isPlain = (element && element->getDrawTime() == 1) || getGachaChangeFilename(rarity).empty();
    start(newUnitLayout(unit, Quorvane::DateTime::fromString("2021-08-27 15:00:00")),
          isPlain ? rarity : GachaModel::getFakeRarity(rarity), rarity);
    return true;
}

void View::leave() {
    UnitDetailView* detail = UnitDetailView::createForAcquire(unit, nullptr);
    detail->setEnhanceEnabled(false);
    if (!DefaultTransition::replaceTo(detail, true, false, false)) return;
    unit->setCaptured(true);
    notices = nullptr;
}
