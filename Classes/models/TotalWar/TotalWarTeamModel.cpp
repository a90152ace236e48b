/*
 * Builds a team with its full number of union units and answers for them as a whole. Numbers run
 * on through the corps, so `init` derives them from the team's number, and `swapUnionUnit` takes
 * care that they stay with the places when the units move.
 */
#include "Classes/models/TotalWar/TotalWarTeamModel.h"

#include "Classes/models/TotalWar/ListLookup.h"
#include "Classes/models/TotalWar/TotalWarSettingModel.h"
#include "libs/Quorvane/Text/Number.h"

#include <algorithm>

TotalWarTeamModel* TotalWarTeamModel::create(int teamNo) {
    auto* model = new TotalWarTeamModel(teamNo);
    model->init();
    model->autorelease();
    return model;
}

void TotalWarTeamModel::init() {
    auto* settings = TotalWarSettingModel::getInstance();
    // With 4 per team, team 2 starts at 4 * (2 - 1) + 1 = 5 and gets 5 to 8.
    const int count = settings->getMaxUnionCount(), first = count * (teamNo - 1) + 1;
    for (int number = first; number < first + count; ++number) {
        TotalWarUnionUnitModel* unit = TotalWarUnionUnitModel::create();
        unit->unionNo = number;
        unit->name = Quorvane::Number::format(number, settings->getDefaultUnionUnitName());
        unionUnits.pushBack(unit);
    }
}

TotalWarUnionUnitModel* TotalWarTeamModel::getUnionUnitFromIndex(int index) const {
    return elementAt(unionUnits, index);
}

TotalWarUnionUnitModel* TotalWarTeamModel::getUnionUnitFromUnionNo(int unionNo) const {
    return elementWith(unionUnits, &TotalWarUnionUnitModel::unionNo, unionNo);
}

std::int64_t TotalWarTeamModel::sum(std::int64_t (TotalWarUnionUnitModel::*figure)()) const {
    std::int64_t total = 0;
    for (TotalWarUnionUnitModel* unit : unionUnits) total += (unit->*figure)();
    return total;
}

bool TotalWarTeamModel::isValid(const TotalWarUnionUnitModel::Folder& folder) const {
    // Each union unit is checked by itself, so a character in two of them passes here.
    return std::all_of(unionUnits.begin(), unionUnits.end(),
                       [&](TotalWarUnionUnitModel* unit) { return unit->isValid(folder) == 0; });
}

void TotalWarTeamModel::swapUnionUnit(int a, int b) {
    // Held here, since `replace` releases the unit that it puts out, perhaps its last reference.
    const engine::RefPtr<TotalWarUnionUnitModel> first = getUnionUnitFromIndex(a),
                                                 second = getUnionUnitFromIndex(b);
    if (!first || !second) return;
    unionUnits.replace(static_cast<std::size_t>(a), second);
    unionUnits.replace(static_cast<std::size_t>(b), first);
    // The units took their numbers along; this gives them back to the places.
    std::swap(first->unionNo, second->unionNo);
}
