/*
 * Goes through a corps by team, union unit and place, and notes each place whose number the folder
 * knows, together with the character that the folder names for it. A unit in several places is
 * listed once for each.
 */
#include "Classes/models/TotalWar/UsedIdInfo.h"

#include "Classes/models/TotalWar/TotalWarCorpsModel.h"

std::vector<UsedIdInfo> getUsedPlaces(const TotalWarCorpsModel& corps,
                                      const TotalWarUnionUnitModel::Folder& folder) {
    std::vector<UsedIdInfo> places;
    for (TotalWarTeamModel* team : corps.getTeams()) {
        for (TotalWarUnionUnitModel* unionUnit : team->getUnionUnits()) {
            for (int i = 0; i < static_cast<int>(TotalWarUnionSlotType::ALL); ++i) {
                const auto slot = static_cast<TotalWarUnionSlotType>(i);
                const auto unit = folder.find(unionUnit->getUnitSeqNoFromSlotType(slot));
                // Empty places hold 0 and are skipped here too.
                if (unit == folder.end()) continue;
                places.push_back({corps.corpsNo, team->teamNo, unionUnit->unionNo, unit->first, unit->second,
                                  slot, unionUnit->name});
            }
        }
    }
    return places;
}
