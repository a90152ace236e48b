#pragma once

#include "Classes/models/Ranking/ParticipationModel.h"

// Somebody who fights an enemy of a total war.
class TotalWarParticipationsModel : public ParticipationModel {
public:
    static TotalWarParticipationsModel* create();
};
