/*
 * Applies a change to the shown unit and to the player's own, saves the latter and announces the
 * change.
 */
#include "Classes/Keeper/Unit/ChangeUnit.h"

#include "Classes/Keeper/Unit/OwnUnits.h"
#include "Classes/models/Unit/UnitModel.h"

void changeUnit(UnitModel* shown, const std::function<void(UnitModel*)>& apply) {
    UnitModel* owned = findInFolder(shown->getSeq());
    if (!owned) owned = shown;
    apply(shown);
    if (owned != shown) apply(owned);
    owned->save();
    announceChangedUnits();
}
