#pragma once

#include "Classes/models/TotalWar/TotalWarUnionUnitModel.h"

#include <string>
#include <vector>

class TotalWarCorpsModel;

// The place of a unit in a corps. As it stands here: none.
struct UsedIdInfo {
    int corpsNo = 0, teamNo = 0, unionNo = 0;
    int unitSeq = 0, unitId = 0;
    TotalWarUnionSlotType slotType = TotalWarUnionSlotType::SKILL;
    std::string unionName;
};

// All places that are taken: by teams, union units and kinds. Who has left the folder is left out.
std::vector<UsedIdInfo> getUsedPlaces(const TotalWarCorpsModel& corps,
                                      const TotalWarUnionUnitModel::Folder& folder);
