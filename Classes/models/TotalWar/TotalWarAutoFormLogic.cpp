#include "Classes/models/TotalWar/TotalWarAutoFormLogic.h"

#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/SortByKey.h"

using Quorvane::Localized;

void TotalWarAutoFormLogic::sortByCostDesc(Units& units) {
    engine::sortByKey(units, [](const UnitModel* unit) { return -unit->getCost(); });
}

void TotalWarAutoFormLogic::sortByCostAsc(Units& units) {
    engine::sortByKey(units, [](const UnitModel* unit) { return unit->getCost(); });
}

void TotalWarAutoFormLogic::setUnitListByAttribute(const Units& units, UnitsByColor& sameColor,
                                                   UnitsByColor& otherColors) {
    constexpr UnitColor kColors[] = {UnitColor::Red, UnitColor::Green, UnitColor::Blue, UnitColor::Yellow};
    for (UnitColor color : kColors) {
        sameColor[color];
        otherColors[color];
    }
    for (UnitModel* unit : units) {
        const UnitColor own = unit->getColor();
        sameColor[own].push_back(unit);
        if (own == UnitColor::Colorless) continue;
        for (UnitColor color : kColors) {
            if (color != own) otherColors[color].push_back(unit);
        }
    }
}

std::array<std::string, 7> TotalWarAutoFormLogic::getCategories() {
    return {Localized::textOf("StatusDescription", "PROTECT_BREAK"),
            Localized::textOf("StatusDescription", "DAMAGE_PANEL_BREAK"),
            Localized::textOf("StatusDescription", "JAMMER_BREAK"),
            Localized::textOf("StatusDescription", "TOLERANCE_POISON_INVALID"),
            Localized::textOf("RecommendEditDialogLayer", "BUTTON_WORM_BREAK"),
            Localized::textOf("StatusDescription", "TOLERANCE_HACKING_INVALID"),
            Localized::textOf("StatusDescription", "TOLERANCE_VIRUS_INVALID")};
}
