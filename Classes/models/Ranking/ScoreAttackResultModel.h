/*
 * Carries the points, the bonus, the rate and the mark of one run as plain values, which the
 * setters store without a check.
 */
#pragma once

#include "Classes/models/Ranking/RankingModel.h"

#include <string>

// One of the player's best runs of a scored stage.
class ScoreAttackResultModel : public RankingModel {
public:
    static ScoreAttackResultModel* create();

    int getFieldScore() const { return fieldScore; }
    void setFieldScore(int value) { fieldScore = value; }
    int getClearBonus() const { return clearBonus; }
    void setClearBonus(int value) { clearBonus = value; }
    float getUnitBonus() const { return unitBonus; }  // a rate on both
    void setUnitBonus(float value) { unitBonus = value; }
    const std::string& getEvaluation() const { return evaluation; }
    void setEvaluation(const std::string& text) { evaluation = text; }

private:
    // Until the setters are called, a result reads as no points and no mark.
    int fieldScore = 0, clearBonus = 0;
    float unitBonus = 0;
    std::string evaluation;
};
