#pragma once

#include "Classes/Keeper/Gacha/GachaKeeper.h"
#include "Classes/models/Gift/GiftItemModel.h"

#include <map>
#include <vector>

// What more some units of a gacha bring home now: rewards, if they fight in these quests.
class GachaKeeper::FormationBonusModel : public Quorvane::ModelBase {
public:
    static FormationBonusModel* create();

    engine::Vector<GiftItemModel*> bonusItems;
    std::map<int, int> unitBonusFrameCounts;  // how many rewards each unit brings
    std::vector<int> questIds;                // each once
};
