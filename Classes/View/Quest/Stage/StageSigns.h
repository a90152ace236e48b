#pragma once

#include "Classes/View/Widget/BonusBalloon.h"
#include "Classes/models/Guide/UnlockContentsModel.h"
#include "platform/engine/Names.h"

#include <string>
#include <vector>

class AreaModel;
class GiftItemModel;
class ItemModel;
class ScoreAttackResultModel;
class StageModel;
class UnitModel;

// What the tables know of a stage's row. A list asks for it once a load, for rows that scroll in mustn't
// wait.
struct StageSigns {
    StageSigns();  // what no row has
    ~StageSigns();
    StageSigns(const StageSigns&);
    StageSigns& operator=(const StageSigns&);

    void readArea(AreaModel* area);
    void readStage(StageModel* stage);

    // ---- Of the quest, the same in all rows ----
    bool isForBeginners = false, hasBugMaxBonus = false, hasDefragBonus = false;

    // ---- Of the stage ----
    int cost = 0;
    bool hasLimitedBonus = false;
    std::vector<BonusBalloon::Bonus> bonuses;
    RefPtr<UnitModel> dweller;         // whom one meets there
    RefPtr<GiftItemModel> firstClear;  // what its first clear gives
    RefPtr<ItemModel> key;             // what opens it, and whether it does so for nothing this time
    bool isKeyFree = false;
    RefPtr<ScoreAttackResultModel> best;
    UnlockContentsModel::Function feature = UnlockContentsModel::Function::None;  // that opens its difficulty
    UnlockContentsModel::State difficulty = UnlockContentsModel::State::Unlocked;
    std::string criteria;
};
