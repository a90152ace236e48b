/*
 * Helpers for the awakening screens. Whether a unit is meant for an EX form is read from the class
 * of the controller's base unit, and the lock, the tips and the caption all follow from that one
 * answer.
 */
#include "Classes/View/Unit/Awakening/AwakeWays.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Awakening/AwakeUnits.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "libs/Quorvane/Text/Localized.h"

#include <algorithm>

void countStacks(const engine::Vector<UnitModel::Awakeness*>& ways) {
    for (UnitModel::Awakeness* way : ways) {
        for (UnitModel::Material* material : way->materials) {
            const UnitModel* unit = UnitModel::createFromId(material->characterId);
            // Ordinary units, and ids that give no unit, keep count and bugs apart.
            if (!unit || !(unit->isEnhanceMaterial() || unit->isAwakeMaterial())) continue;
            // Example: 3 with 5 bugs become 15 with 1, and a bug value of 0 counts as 1. A second
            // pass multiplies by 1, so repeated calls change nothing more.
            material->count *= std::max(material->bug, 1);
            material->bug = 1;
        }
    }
}

bool leadsToEx(const UnitAwakeningKeeper* keeper) {
    return dynamic_cast<UnitExAwakeningView::ExUnitModel*>(keeper->getBaseUnit());
}

UnlockContentsModel::Function unlockOf(const UnitAwakeningKeeper* keeper) {
    return leadsToEx(keeper) ? UnlockContentsModel::Function::UnitExAwake
                             : UnlockContentsModel::Function::UnitAwake;
}

void showAwakeningBars(const UnitAwakeningKeeper* keeper, const std::string& tips,
                       const std::string& caption) {
    const bool isEx = leadsToEx(keeper);
    // For an EX form "AWAKE_UNIT_SELECT" becomes "EX_AWAKE_UNIT_SELECT", while "SELECT_CAPTION"
    // becomes "SELECT_CAPTION_EX": one key is extended in front, the other behind.
    Bars{Footer::Unit, (isEx ? "EX_" : "") + tips,
         Quorvane::Localized::textOf("UnitAwakeningView", caption + (isEx ? "_EX" : ""))}
        .show();
}

void lookAtUnit(UnitModel* unit) {
    UnitDetailView* detail = unit ? UnitDetailView::create(unit) : nullptr;
    if (detail) detail->setEnhanceEnabled(false);
    DefaultTransition::pushTo(detail, true);
}
