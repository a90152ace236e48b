#pragma once

#include "Classes/models/Mission/MissionModel.h"
#include "libs/Quorvane/Network/Fields.h"

// What the server's list of missions has made of the stored ones.
struct MissionMerge {
    engine::Vector<MissionModel*> missions;  // all there are now
    // What the player is told.
    engine::Vector<MissionModel*> completed, advancedGuideMissions;
};

// Stores the list, and takes out what it no longer has of the kinds that it names. Any thread.
MissionMerge mergeMissions(const Quorvane::Fields& answer, bool canReview);
