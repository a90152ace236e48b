#include "Classes/Keeper/Gacha/DrawResult.h"
#include "Classes/models/Unit/EggColor.h"
#include "Classes/models/Unit/UnitModel.h"

// Stand-in: each egg has its unit's colour from the first. Nothing is announced, and nothing changes on the
// way.
void GachaKeeper::decidePromotionEffect() {
    for (DrawResult* result : drawResults) {
        result->eggColor = static_cast<int>(result->giftItem->getUnit()->getEggColor());
        result->eggFinalColor = result->eggColor;
    }
}
