#pragma once

#include "Classes/models/Ranking/ParticipationModel.h"

// Somebody who fights a raid's boss.
class RaidParticipationsModel : public ParticipationModel {
public:
    static RaidParticipationsModel* create();
};
