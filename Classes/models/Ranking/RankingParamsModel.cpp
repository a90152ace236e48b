/*
 * Loads the scoring rules of one ranking floor and turns the damage taken into points. The create
 * that takes ids runs four loaders and returns a model only if all succeed. Three of them fill
 * attack, damage and clearTurn through the shared loadParams, and the fourth reads the clear
 * bonus. Damage taken has its own formula here because it is judged as a share of the party's hit
 * points.
 */
#include "Classes/models/Ranking/RankingParamsModel.h"

#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <cmath>
#include <cstdlib>

namespace {

constexpr const char* kFloors = "mst.ranking_expanded_floors";

// Shares of the party's hit points are compared to five decimals.
double comparable(double share) {
    // Adding a half before the cut rounds to the nearest: 0.123456 becomes 12346. Whole numbers
    // also keep tiny floating-point differences from deciding which stretch applies.
    return std::trunc(share * 100000 + 0.5);
}

}  // namespace

RankingParamsModel* RankingParamsModel::create() {
    auto* model = new RankingParamsModel;
    model->autorelease();
    return model;
}

RankingParamsModel* RankingParamsModel::create(int questId, int stageId, int floorId) {
    RankingParamsModel* model = create();
    // The chain stops at the first rule that is missing, and the unfinished model is left to the
    // autorelease pool.
    const bool isComplete = model->loadParamsForAttack(questId, stageId, floorId) &&
                            model->loadParamsForDamage(questId, stageId, floorId) &&
                            model->loadParamsForClearTurn(questId, stageId, floorId) &&
                            model->loadClearBonus(questId, stageId);
    return isComplete ? model : nullptr;
}

bool RankingParamsModel::loadParamsForAttack(int questId, int stageId, int floorId) {
    return loadParams(attack, "mst.ranking_params_damage_given", kFloors, "param_code_damage_given", questId,
                      stageId, floorId);
}

bool RankingParamsModel::loadParamsForDamage(int questId, int stageId, int floorId) {
    return loadParams(damage, "mst.ranking_params_damage_received", kFloors, "param_code_damage_received",
                      questId, stageId, floorId);
}

bool RankingParamsModel::loadParamsForClearTurn(int questId, int stageId, int floorId) {
    return loadParams(clearTurn, "mst.ranking_params_clear_turn", kFloors, "param_code_clear_turn", questId,
                      stageId, floorId);
}

// The bonus belongs to the stage, so no floor is asked for. A missing row is a failure, while a
// bonus of 0 is not.
bool RankingParamsModel::loadClearBonus(int questId, int stageId) {
    const auto rows = Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT clear_bonus FROM mst.ranking_expanded_stages WHERE quest_id = ? AND stage_id = ?",
        {Value(questId), Value(stageId)});
    if (rows.empty()) return false;
    clearBonus = std::atoi(rows[0][0].c_str());
    return true;
}

double RankingParamsModel::computeDamageScore(long long damageReceived, long long partyHp) const {
    // Without hit points there is no share to compute, and the division must not be reached.
    if (partyHp <= 0) return 0;
    const double share = static_cast<double>(damageReceived) / static_cast<double>(partyHp);
    const Param* param = find(
        damage, [key = comparable(share)](const Param& stretch) { return comparable(stretch.x) <= key; });
    // A straight line, a * share + b: with a = -1000, b = 500 and a share of 0.25 it gives 250.
    // The fma rounds once, at the end, so splitting it into two steps could change the last
    // digits. Without a fitting stretch the score is 0.
    return param ? std::fma(getSignificantFigure(5, param->a), getSignificantFigure(5, share), param->b) : 0;
}
