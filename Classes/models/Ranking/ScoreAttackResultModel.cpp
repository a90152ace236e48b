/*
 * Makes an empty result that the caller fills through the setters.
 */
#include "Classes/models/Ranking/ScoreAttackResultModel.h"

ScoreAttackResultModel* ScoreAttackResultModel::create() {
    auto* model = new ScoreAttackResultModel;
    model->autorelease();
    return model;
}
