#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Gift/GiftItemModel.h"

// A mark that the score has reached, or the next one, with its gifts.
class BattleInformationModel::EvaluationBonus : public engine::Ref {
public:
    EvaluationBonus();
    ~EvaluationBonus() override;

    engine::RefPtr<StageEvaluationModel> evaluation;  // null when the master data lack it
    Gifts gifts;
};

// A gift, and the player whose unit has earned it.
class BattleInformationModel::MultiGiftItemModel : public Quorvane::ModelBase {
public:
    engine::RefPtr<GiftItemModel> gift;
    int playerId = 0;
};

class BattleInformationModel::DefragGiftItemModel : public GiftItemModel {
public:
    bool isShortGoal = false;
    int rewardId = 0;
};
