/*
 * Loads the rules of one score attack floor and turns damage, healing and turns into points. The
 * create that takes ids returns a model only if all three loaders succeed. The curves for attack
 * and healing come through the shared loadParams, and one joined row brings the bonus, the turn
 * rule and the two limits. The compute methods rely on both parts: a curve gives the score and a
 * limit caps it.
 */
#include "Classes/models/Ranking/ScoreAttackParamsModel.h"

#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <algorithm>
#include <cstdlib>

namespace {

constexpr const char* kFloors = "mst.score_attack_expanded_floors";

}  // namespace

ScoreAttackParamsModel* ScoreAttackParamsModel::create() {
    auto* model = new ScoreAttackParamsModel;
    model->autorelease();
    return model;
}

ScoreAttackParamsModel* ScoreAttackParamsModel::create(int questId, int stageId, int floorId) {
    ScoreAttackParamsModel* model = create();
    // Stops at the first loader that fails; the caller then gets null and never a model with half
    // its rules.
    const bool isComplete = model->loadParamsForAttack(questId, stageId, floorId) &&
                            model->loadParamsForRecover(questId, stageId, floorId) &&
                            model->loadOtherParams(questId, stageId, floorId);
    return isComplete ? model : nullptr;
}

bool ScoreAttackParamsModel::loadParamsForAttack(int questId, int stageId, int floorId) {
    return loadParams(attack, "mst.score_attack_params_damage_given", kFloors, "param_code_damage_given",
                      questId, stageId, floorId);
}

bool ScoreAttackParamsModel::loadParamsForRecover(int questId, int stageId, int floorId) {
    return loadParams(recover, "mst.score_attack_params_heal", kFloors, "param_code_heal", questId, stageId,
                      floorId);
}

// The stage and the floor must both have a row, or the join is empty and loading fails. The cells
// below are read by position, so they must follow the order of the SELECT.
bool ScoreAttackParamsModel::loadOtherParams(int questId, int stageId, int floorId) {
    const auto rows = Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT a.clear_bonus, b.clear_turn_border, b.clear_turn_param, b.damage_given_upper_limit,"
        " b.heal_upper_limit FROM mst.score_attack_expanded_stages a JOIN mst.score_attack_expanded_floors b"
        " ON a.quest_id = b.quest_id AND a.stage_id = b.stage_id"
        " WHERE b.quest_id = ? AND b.stage_id = ? AND b.floor_id = ?",
        {Value(questId), Value(stageId), Value(floorId)});
    if (rows.empty()) return false;
    const auto& row = rows[0];
    clearBonus = std::atoi(row[0].c_str());
    freeTurns = std::atoi(row[1].c_str());
    scorePerTurn = std::atoi(row[2].c_str());
    // The limits are read as 64-bit numbers, so they may be larger than an int.
    attackLimit = std::atoll(row[3].c_str());
    recoverLimit = std::atoll(row[4].c_str());
    return true;
}

double ScoreAttackParamsModel::computeAttackScore(long long damageDealt) const {
    // With a limit of 5000, a curve that gives 6200 yields 5000. The cast is needed because
    // std::min takes two values of one type.
    return std::min(scoreOf(attack, damageDealt), static_cast<double>(attackLimit));
}

double ScoreAttackParamsModel::computeRecoverScore(long long healed) const {
    // Healing has a limit of its own, apart from that of attacks.
    return std::min(scoreOf(recover, healed), static_cast<double>(recoverLimit));
}

double ScoreAttackParamsModel::computeClearTurnScore(long long turns) const {
    // Only the turns beyond the free ones count, and the last free turn still gives 0. With 5 free
    // turns and -100 per turn, 8 turns give 3 * -100 = -300; the sign comes from the table.
    return turns <= freeTurns ? 0 : static_cast<double>((turns - freeTurns) * scorePerTurn);
}
