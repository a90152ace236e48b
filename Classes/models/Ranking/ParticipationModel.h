#pragma once

#include "Classes/models/Ranking/RankingModel.h"

// Somebody's part in a fight of many players against one enemy: the score is the damage.
class ParticipationModel : public RankingModel {
public:
    int getAttacks() const { return attacks; }
    void setAttacks(int value) { attacks = value; }

private:
    int attacks = 0;
};
